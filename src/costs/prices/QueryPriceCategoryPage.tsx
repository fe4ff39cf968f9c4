import { StyleSheet, View } from 'react-native';
import { textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { SearchButton } from '../../trelliskit/screens/search';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { priceOperations } from '../operations';
import { pricesTitle } from '../rules';
import { SEARCH_PLACEHOLDER } from './parts';

const parseCategories = (raw: unknown) => (Array.isArray(raw) ? raw.map(textOf).filter(Boolean) : []);

/** Shows the categories of the hospital's price list. */
export function QueryPriceCategoryPage() {
  const { service, launch, call } = useService();
  const navigate = useNavigate();
  useHeader({ title: pricesTitle(service) });
  const categories = useLoad(
    () => call(priceOperations.QueryItemClass, { hospitalNo: launch.hospitalNo }, { parse: parseCategories }),
    [],
  );
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchButton placeholder={SEARCH_PLACEHOLDER} onPress={() => navigate('SearchPage')} />
      </View>
      <Loaded load={categories}>
        {categoryNames => (
          <ScrollPage>
            {!categoryNames.length && <EmptyView />}
            <View style={styles.grid}>
              {categoryNames.map(categoryName => (
                <Card
                  key={categoryName}
                  style={styles.cell}
                  onPress={() => navigate('CategoryDetailListPage', { itemClass: categoryName })}
                >
                  <Text style={styles.name}>{categoryName}</Text>
                </Card>
              ))}
            </View>
          </ScrollPage>
        )}
      </Loaded>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingTop: 12, paddingHorizontal: 16 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  cell: { width: '48%', minHeight: 56, padding: 12, alignItems: 'center', justifyContent: 'center' },
  name: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
});
