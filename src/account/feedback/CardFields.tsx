import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { StyleSheet, View } from 'react-native';
import type { HospitalInfo } from '../../patients';
import { Choices } from '../../trelliskit/form/choices';
import { CharacterCount, limitLength } from '../../trelliskit/form/textBox';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const MAX_CARD_NO_LENGTH = 50;

interface CardFieldsProps {
  cardNo: string;
  onChangeCardNo(cardNo: string): void;
  /** Opens the picker that lists the account's bound cards. */
  onOpenCardPicker(): void;
  onClear(): void;
  /** The hospital whose card types are offered. */
  hospital?: HospitalInfo;
  cardType: string;
  onSelectCardType(cardType: string): void;
}

/** Optional fields for the number and type of the card that the feedback is about. */
export function CardFields({
  cardNo,
  onChangeCardNo,
  onOpenCardPicker,
  onClear,
  hospital,
  cardType,
  onSelectCardType,
}: CardFieldsProps) {
  const service = useService();
  const cardTypeOptions = hospital?.suportCardTypes.map(({ cardType, cardName }) => ({
    value: cardType,
    label: cardName,
  }));
  return (
    <Card style={styles.card}>
      <Text style={styles.label}>医疗卡(选填):</Text>
      <Text style={styles.hint}>为方便排查问题，请选择或填写您出现问题的医疗卡号，如没有则不用填写。</Text>
      <View style={styles.header}>
        <Text style={styles.label}>卡号</Text>
        <Pressable style={styles.clearButton} onPress={onClear} accessibilityRole="button">
          <Text style={styles.label}>清除</Text>
        </Pressable>
      </View>
      <View style={styles.cardNoRow}>
        <TextInput
          style={styles.input}
          value={cardNo}
          onChangeText={limitLength(service, MAX_CARD_NO_LENGTH, '卡号50个字符！', onChangeCardNo)}
          placeholder="请选择卡号"
          accessibilityLabel="卡号"
          autoCorrect={false}
        />
        <Pressable
          style={styles.pickButton}
          onPress={onOpenCardPicker}
          accessibilityRole="button"
          accessibilityLabel={`选择卡号 ${cardNo.length}/${MAX_CARD_NO_LENGTH}`}
        >
          <CharacterCount text={cardNo} max={MAX_CARD_NO_LENGTH} />
          <ChevronDown size={18} color={colors.tertiaryText} />
        </Pressable>
      </View>
      {!!cardTypeOptions?.length && (
        <View style={styles.cardTypeRow}>
          <Text style={styles.label}>卡类型</Text>
          <Choices
            label="卡类型"
            options={cardTypeOptions}
            selected={cardType}
            onSelect={selected => onSelectCardType(selected === cardType ? '' : selected)}
          />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 12, gap: 2 },
  label: { lineHeight: 22, color: colors.secondaryText },
  hint: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  cardTypeRow: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  cardNoRow: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 10,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  input: { flex: 1, minWidth: 0, height: 44 },
  pickButton: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
  },
  clearButton: { height: 44, paddingLeft: 16, justifyContent: 'center' },
});
