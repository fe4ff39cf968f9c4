import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { pageParser } from '../../trelliskit/screens/load';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { useBottomInset } from '../../trelliskit/views';
import { colors } from '../../trelliskit/views/theme';
import { guides } from '../operations';
import { DrugRow } from './DrugRow';
import { readDrug, type SpecialDrug } from './drug';

const ASK = '请输入搜索条件';

interface Found {
  criteria: string;
  drugs: readonly SpecialDrug[];
}

/** Searches the hospital's medicine guides by name. The results stay on screen until the next search succeeds. */
export function SearchMedication() {
  const { launchText, call, showError, busy, toast } = useService();
  const [found, setFound] = useState<Found>();
  const room = useBottomInset();
  const search = useSubmit(async (criteria: string) => {
    if (!criteria) return toast(ASK);
    const asked = { criteria, pageNo: '1', hospitalNo: launchText('hospitalNo'), pageSize: '150' };
    const result = await busy(call(guides.kSerachspecialdrug, asked, { parse: pageParser(readDrug) }));
    if (result.ok) setFound({ criteria, drugs: result.data?.rows ?? [] });
    else showError(result);
  });
  return (
    <View style={styles.page}>
      <SearchHeader
        placeholder="请输入您要搜索的药品名称"
        emojiMessage="请不要输入表情符！"
        onSearch={search}
      />
      <FlatList
        key={found?.criteria}
        data={found?.drugs}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item, index }) => (
          <View style={[styles.drug, index > 0 && styles.next]}>
            <DrugRow drug={item} />
          </View>
        )}
        ListEmptyComponent={
          <EmptyView icon={Search} title={found ? '无搜索结果' : ASK} text="部分药品无用药指导" />
        }
        contentContainerStyle={{ paddingBottom: room }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  drug: { marginHorizontal: 16, paddingVertical: 14 },
  next: { borderTopWidth: 1, borderColor: colors.line },
});
