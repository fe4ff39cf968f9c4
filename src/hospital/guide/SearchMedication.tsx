import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toast } from '../../trelliskit/overlay';
import { call } from '../../trelliskit/request';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { launchText } from '../../trelliskit/session';
import { colors } from '../../trelliskit/views/theme';
import { guides } from '../operations';
import { DrugRow } from './DrugRow';
import { readDrug } from './drug';

const ASK = '请输入搜索条件';

/** Finds the guidance of any medicine of the hospital. */
export function SearchMedication() {
  const [criteria, setCriteria] = useState('');
  const search = (text: string) => (text ? setCriteria(text) : toast(ASK));
  return (
    <View style={styles.page}>
      <SearchHeader hint="请输入您要搜索的药品名称" refusal="请不要输入表情符！" search={search} />
      {criteria ? <Results criteria={criteria} /> : <Nothing title={ASK} />}
    </View>
  );
}

const Nothing = ({ title }: { title: string }) => (
  <EmptyView icon={Search} title={title} text="部分药品无用药指导" />
);

function Results({ criteria }: { criteria: string }) {
  const drugs = usePages(
    page => {
      const hospitalNo = launchText('hospitalNo');
      const fields = { criteria, pageNo: String(page), hospitalNo, pageSize: '150' };
      return call(guides.kSerachspecialdrug, fields, { read: pageOf(readDrug) });
    },
    [criteria],
  );
  return (
    <PageList
      pages={drugs}
      ground="sheet"
      row={drug => <DrugRow drug={drug} />}
      empty={<Nothing title="无搜索结果" />}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.card } });
