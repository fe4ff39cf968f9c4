import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { priceOperations } from '../operations';
import { parsePriceItem } from './item';
import { renderPriceItem, SEARCH_PLACEHOLDER } from './parts';

/** The end-of-list marker appears only if there are at least this many results. It would clutter a shorter list. */
const MIN_ROWS_FOR_END_MARKER = 10;

/** A submitted search. Each submission is a new object, so repeating the same keywords reloads the results. */
interface SearchQuery {
  itemName: string;
}

/** Searches the price list by item name. */
export function SearchPage() {
  const { toast } = useService();
  const [query, setQuery] = useState<SearchQuery>();
  const search = (itemName: string) => {
    if (itemName) setQuery({ itemName });
    else toast('请输入关键词进行搜索');
  };
  return (
    <View style={styles.page}>
      <SearchHeader placeholder={SEARCH_PLACEHOLDER} emojiMessage="" ignoresReturnKey onSearch={search} />
      {query && <SearchResults query={query} />}
    </View>
  );
}

function SearchResults({ query }: { query: SearchQuery }) {
  const { launch, call } = useService();
  const items = usePages(
    pageNum => {
      const { hospitalNo } = launch;
      const fields = { hospitalNo, ...query, pageNum, pageSize: 20 };
      return call(priceOperations.QueryItemCode, fields, { parse: pageParser(parsePriceItem) });
    },
    [query],
  );
  return (
    <PageList
      pages={items}
      renderRow={renderPriceItem}
      emptyView={<EmptyView icon={Search} title="暂无搜索结果" />}
      showsEndMarker={(items.rows?.length ?? 0) >= MIN_ROWS_FOR_END_MARKER}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
