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
import { medicationGuideOperations } from '../operations';
import { DrugRow } from './DrugRow';
import { parseDrug, type SpecialDrug } from './drug';

const SEARCH_PROMPT = '请输入搜索条件';

interface SearchResults {
  criteria: string;
  drugs: readonly SpecialDrug[];
}

/** Searches the hospital's medicine guides by name. The results stay on screen until the next search succeeds. */
export function SearchMedication() {
  const { launchText, call, showError, busy, toast } = useService();
  const [results, setResults] = useState<SearchResults>();
  const bottomInset = useBottomInset();
  const search = useSubmit(async (criteria: string) => {
    if (!criteria) return toast(SEARCH_PROMPT);
    const query = { criteria, pageNo: '1', hospitalNo: launchText('hospitalNo'), pageSize: '150' };
    const result = await busy(
      call(medicationGuideOperations.kSerachspecialdrug, query, { parse: pageParser(parseDrug) }),
    );
    if (result.ok) setResults({ criteria, drugs: result.data?.rows ?? [] });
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
        key={results?.criteria}
        data={results?.drugs}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item, index }) => (
          <View style={[styles.drug, index > 0 && styles.withDivider]}>
            <DrugRow drug={item} />
          </View>
        )}
        ListEmptyComponent={
          <EmptyView icon={Search} title={results ? '无搜索结果' : SEARCH_PROMPT} text="部分药品无用药指导" />
        }
        contentContainerStyle={{ paddingBottom: bottomInset }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  drug: { marginHorizontal: 16, paddingVertical: 14 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
});
