import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toast } from '../../trelliskit/overlay';
import { call } from '../../trelliskit/request';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { PageList } from '../../trelliskit/views/pageList';
import { SearchHeader } from '../../trelliskit/views/search';
import { EmptyView } from '../../trelliskit/views/states';
import { prices } from '../operations';
import { readItem } from './item';
import { PriceItemCell, SEARCH_HINT } from './parts';

/** An end that is told under a handful of results would only look like more. */
const FEW = 10;

/** Finds items by their name. */
export function SearchPage() {
  const [itemName, setItemName] = useState('');
  const search = (text: string) => (text ? setItemName(text) : toast('请输入关键词进行搜索'));
  return (
    <View style={styles.page}>
      <SearchHeader hint={SEARCH_HINT} search={search} />
      {!!itemName && <Results itemName={itemName} />}
    </View>
  );
}

function Results({ itemName }: { itemName: string }) {
  const open = useOpen();
  const items = usePages(
    pageNum => {
      const { hospitalNo } = variables;
      const fields = { hospitalNo, itemName, pageNum, pageSize: 20 };
      return call(prices.QueryItemCode, fields, { read: pageOf(readItem) });
    },
    [itemName],
  );
  return (
    <PageList
      pages={items}
      row={item => <PriceItemCell item={item} press={() => open('ItemDetailPage', { item })} />}
      empty={<EmptyView icon={Search} title="暂无搜索结果" />}
      end={(items.rows?.length ?? 0) >= FEW}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
