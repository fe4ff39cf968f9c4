import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchEntry } from '../../trelliskit/screens/search';
import { useService } from '../../trelliskit/service';
import { prices } from '../operations';
import { readItem } from './item';
import { drawPrice, SEARCH_HINT } from './parts';

const ALL = '全部类目';

/** Lists the items of the selected category with their prices. The category `ALL` lists the items of every category. */
export function CategoryDetailListPage({ route }: ScreenProps<'CategoryDetailListPage'>) {
  const { launch, call } = useService();
  const title = route.params.itemClass;
  const itemClass = title === ALL ? '' : title;
  const open = useOpen();
  useHeader({ title });
  const items = usePages(
    pageNum => {
      const { hospitalNo } = launch;
      const fields = { hospitalNo, itemClass, pageNum, pageSize: 20 };
      return call(prices.QueryItemCode, fields, { read: pageOf(readItem) });
    },
    [itemClass],
  );
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchEntry hint={SEARCH_HINT} press={() => open('SearchPage')} />
      </View>
      <PageList pages={items} row={drawPrice} end />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingTop: 12, paddingHorizontal: 16 },
});
