import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchButton } from '../../trelliskit/screens/search';
import { useService } from '../../trelliskit/service';
import { priceOperations } from '../operations';
import { parsePriceItem } from './item';
import { renderPriceItem, SEARCH_PLACEHOLDER } from './parts';

const ALL_CATEGORIES = '全部类目';

/**
 * Lists the items of the selected category with their prices. The category `ALL_CATEGORIES` lists the items of every
 * category.
 */
export function CategoryDetailListPage({ route }: ScreenProps<'CategoryDetailListPage'>) {
  const { launch, call } = useService();
  const title = route.params.itemClass;
  const itemClass = title === ALL_CATEGORIES ? '' : title;
  const navigate = useNavigate();
  useHeader({ title });
  const items = usePages(
    pageNum => {
      const { hospitalNo } = launch;
      const fields = { hospitalNo, itemClass, pageNum, pageSize: 20 };
      return call(priceOperations.QueryItemCode, fields, { parse: pageParser(parsePriceItem) });
    },
    [itemClass],
  );
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchButton placeholder={SEARCH_PLACEHOLDER} onPress={() => navigate('SearchPage')} />
      </View>
      <PageList pages={items} renderRow={renderPriceItem} showsEndMarker />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingTop: 12, paddingHorizontal: 16 },
});
