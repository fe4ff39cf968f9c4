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

/** Each search is one of its own, also for the same text. */
interface DrugSearch {
  criteria: string;
}

/** Finds the guidance of any medicine of the hospital. */
export function SearchMedication() {
  const [search, setSearch] = useState<DrugSearch>();
  return (
    <View style={styles.page}>
      <SearchHeader
        hint="请输入您要搜索的药品名称"
        refusal="请不要输入表情符！"
        search={criteria => (criteria ? setSearch({ criteria }) : toast(ASK))}
      />
      {search ? <Results search={search} /> : <Nothing title={ASK} />}
    </View>
  );
}

const Nothing = ({ title }: { title: string }) => (
  <EmptyView icon={Search} title={title} text="部分药品无用药指导" />
);

function Results({ search }: { search: DrugSearch }) {
  const drugs = usePages(
    page => {
      const hospitalNo = launchText('hospitalNo');
      const fields = { ...search, pageNo: String(page), hospitalNo, pageSize: '150' };
      return call(guides.kSerachspecialdrug, fields, { read: pageOf(readDrug) });
    },
    [search],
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
