import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { ListSheet } from '../../trelliskit/overlay/pickers';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { Button, Card, Tag } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { feedbackOperations } from '../operations';

const parseBoundCards = listParser(
  recordParser({ name: textOf, cardTypeName: textOf, cardNo: textOf, hospitalName: textOf }),
);
export type BoundCard = ReturnType<typeof parseBoundCards>[number];

/** Returns the masked card number, which is both displayed and sent with the feedback. */
export const maskedCardNoOf = ({ cardNo }: BoundCard) => `${cardNo.slice(0, 3)}****${cardNo.slice(7)}`;

/** Loads the cards that are bound to the account's members. */
export function loadBoundCards({ launch, call }: Service) {
  const { hospitalNo, userId } = launch;
  return call(feedbackOperations.GetBackMemberList, { hospitalNo, userId }, { parse: parseBoundCards });
}

/** Loads the account's bound cards and lets the user pick one. */
export async function pickBoundCard({
  service,
  showError,
  showDialog,
  busy,
  show,
}: Service): Promise<BoundCard | undefined> {
  Keyboard.dismiss();
  const result = await busy(loadBoundCards(service));
  if (!result.ok) {
    showError(result);
    return undefined;
  }
  const { data: cards = [] } = result;
  if (!cards.length) {
    await showDialog({ text: '暂无患者数据', buttons: ['确定'] });
    return undefined;
  }
  return show<BoundCard>(close => <CardSheet cards={cards} onClose={close} />, { animation: 'bottom' });
}

const CardSheet = ({ cards, onClose }: { cards: BoundCard[]; onClose(card?: BoundCard): void }) => (
  <ListSheet title="请选择您的卡号" closeText="取消" onClose={onClose}>
    <ScrollView style={styles.sheet} contentContainerStyle={styles.cards}>
      {cards.map((card, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
        <Card key={index} style={styles.card}>
          <View style={styles.texts}>
            <View style={styles.nameRow}>
              <Text style={styles.name}>{card.name}</Text>
              <Tag text={card.cardTypeName} />
            </View>
            <Text style={styles.cardNo}>{maskedCardNoOf(card)}</Text>
            <Text style={styles.hospital}>{card.hospitalName}</Text>
          </View>
          <Button text="选择" kind="outlined" onPress={() => onClose(card)} />
        </Card>
      ))}
    </ScrollView>
  </ListSheet>
);

const styles = StyleSheet.create({
  sheet: { backgroundColor: colors.page },
  cards: { padding: 16, paddingTop: 12, gap: 10 },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 1 },
  nameRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600', flexShrink: 1 },
  cardNo: { lineHeight: 22, color: colors.secondaryText },
  hospital: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
