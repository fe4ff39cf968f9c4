import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { type Service, useService } from '../../../trelliskit/service';
import { Button, ButtonRow } from '../../../trelliskit/views';
import { Text } from '../../../trelliskit/views/text';
import { colors, usePalette } from '../../../trelliskit/views/theme';
import { memberTerm } from '../../rules';

function BindCardPrompt({
  memberName,
  onAnswer,
}: {
  memberName: string;
  onAnswer(isAccepted: boolean): void;
}) {
  const service = useService();
  const { primary, tint } = usePalette();
  return (
    <View style={styles.card} accessibilityRole="alert">
      <View style={[styles.successHeader, { backgroundColor: tint }]}>
        <CircleCheck size={70} color={primary} strokeWidth={1.5} />
        <Text style={styles.title}>{`- ${memberTerm(service)}创建成功 -`}</Text>
      </View>
      <Text style={styles.question}>{`现在为该${memberTerm(service)}(${memberName})绑定医疗卡吗?`}</Text>
      <View style={styles.buttons}>
        <ButtonRow>
          <Button text="稍后" onPress={() => onAnswer(false)} />
          <Button text="立即绑卡" kind="main" onPress={() => onAnswer(true)} />
        </ButtonRow>
      </View>
    </View>
  );
}

/** Confirms that a member was created and prompts the user to bind a card now. */
export const showBindCardPrompt = ({ show }: Service, memberName: string): Promise<boolean | undefined> =>
  show<boolean>(close => <BindCardPrompt memberName={memberName} onAnswer={close} />, {
    dim: 0.3,
    onPressOutside: close => close(false),
  });

const styles = StyleSheet.create({
  card: { width: 295, borderRadius: 14, backgroundColor: colors.card, overflow: 'hidden' },
  successHeader: { height: 160, paddingTop: 32, alignItems: 'center', gap: 14 },
  title: { fontSize: 16, fontWeight: '600' },
  question: {
    paddingHorizontal: 20,
    paddingTop: 16,
    lineHeight: 22,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  buttons: { padding: 16 },
});
