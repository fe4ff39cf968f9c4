import { StyleSheet, View } from 'react-native';
import { textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { showsAllPriceFields } from '../rules';
import { detailsOf } from './item';

export function ItemDetailPage({ route }: ScreenProps<'ItemDetailPage'>) {
  const service = useService();
  const { item } = route.params;
  useHeader({ title: '详情' });
  return (
    <ScrollPage>
      <Card>
        <View style={styles.header}>
          <Text style={styles.kind}>{`【${textOf(item.itemClass)}】`}</Text>
          <Text style={styles.name}>{textOf(item.itemName)}</Text>
        </View>
        {detailsOf(item, showsAllPriceFields(service)).map(({ label, detail }) => (
          <Fact key={label} label={label}>
            {detail}
          </Fact>
        ))}
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: 'center',
    gap: 4,
    marginBottom: 10,
    paddingBottom: 14,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  kind: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  name: { fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
});
