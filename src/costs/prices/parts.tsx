import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { textOf } from '../../trelliskit/rules/json';
import { withCents } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { PriceItem } from './item';

export const SEARCH_PLACEHOLDER = '输入关键词进行搜索';

/** Renders a row with an item's name and price. Pressing the row opens the item's details. */
export const renderPriceItem = (item: PriceItem) => <PriceItemRow item={item} />;

function PriceItemRow({ item }: { item: PriceItem }) {
  const navigate = useNavigate();
  const amount = withCents(item.itemPrice);
  const price = amount || textOf(item.itemPrice);
  const unit = price && textOf(item.itemUnit);
  return (
    <Card style={styles.card} onPress={() => navigate('ItemDetailPage', { item })}>
      <View style={styles.texts}>
        <Text style={styles.name}>{textOf(item.itemName)}</Text>
        <View style={styles.detailRow}>
          <Text style={styles.kind}>{`【${textOf(item.itemClass)}】`}</Text>
          <Text style={styles.price}>
            <Text style={styles.amount}>{price}</Text>
            {amount ? '元 ' : ' '}
            {textOf(item.itemStandard) + unit}
          </Text>
        </View>
      </View>
      <ChevronRight size={18} color={colors.arrow} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 12, paddingRight: 12 },
  texts: { flex: 1, gap: 4 },
  name: { fontSize: 16, lineHeight: 23 },
  detailRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
  },
  kind: { marginLeft: -7, fontSize: 14, lineHeight: 22, color: colors.tertiaryText },
  price: { flexShrink: 1, marginLeft: 'auto', fontSize: 14, lineHeight: 24, color: colors.secondaryText },
  amount: { fontSize: 18, fontWeight: '600' },
});
