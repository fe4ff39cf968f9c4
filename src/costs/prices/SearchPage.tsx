import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { prices } from '../operations';
import { readItem } from './item';
import { drawPrice, SEARCH_HINT } from './parts';

/** The end-of-list marker appears only if there are at least this many results. It would clutter a shorter list. */
const FEW = 10;

/** A submitted search. Each submission is a new object, so repeating the same keywords reloads the results. */
interface Asked {
  itemName: string;
}

/** Searches the price list by item name. */
export function SearchPage() {
  const { toast } = useService();
  const [asked, setAsked] = useState<Asked>();
  const search = (itemName: string) => (itemName ? setAsked({ itemName }) : toast('请输入关键词进行搜索'));
  return (
    <View style={styles.page}>
      <SearchHeader placeholder={SEARCH_HINT} onSearch={search} />
      {asked && <Results asked={asked} />}
    </View>
  );
}

function Results({ asked }: { asked: Asked }) {
  const { launch, call } = useService();
  const items = usePages(
    pageNum => {
      const { hospitalNo } = launch;
      const fields = { hospitalNo, ...asked, pageNum, pageSize: 20 };
      return call(prices.QueryItemCode, fields, { parse: pageParser(readItem) });
    },
    [asked],
  );
  return (
    <PageList
      pages={items}
      renderRow={drawPrice}
      empty={<EmptyView icon={Search} title="暂无搜索结果" />}
      showsEnd={(items.rows?.length ?? 0) >= FEW}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
