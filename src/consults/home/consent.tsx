import { ScrollView, StyleSheet, View } from 'react-native';
import { keyboardScrollProps } from '../../trelliskit/device/focus';
import { matchesCode } from '../../trelliskit/rules/json';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import type { Service } from '../../trelliskit/service';
import { pause } from '../../trelliskit/service/hooks';
import { JsonStorage } from '../../trelliskit/storage';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

/** The storage key that holds 1 once a user has consented on this phone. */
const CONSENT_KEY = 'isShowTipsKey';

/**
 * Asks for consent to the terms of online consultations, unless a user has already consented on this phone. Stores the
 * consent if the user agrees, and closes the service if the user declines.
 */
export async function askForRevisitConsent({ service, show }: Service) {
  const consent = await JsonStorage.get(CONSENT_KEY).catch(() => undefined);
  if (matchesCode(consent, '1')) return;
  await pause(300); // lets the user see the screen before the dialog covers it
  const agreed = await show<boolean>(close => <RevisitConsentDialog onAnswer={close} />, {
    mustAnswer: true,
  });
  if (agreed) JsonStorage.save(CONSENT_KEY, 1).catch(() => {});
  else closeOrReturnToPush(service);
}

const clauses = [
  '一、复诊咨询费按照本省价格规定收取，药品、检查、检验费用另行计算；',
  '二、所有费用由患者自行承担，医保及公费医疗不予报销；',
  '三、本服务仅面向复诊患者，初诊患者不能使用；医生认为病情不适合线上复诊时，可以取消本次就诊并退费；',
  '四、仅提供部分常见病、慢性病的复诊服务，处方、检查和检验仅限常用药品和项目；',
  '五、预约成功后，请提前在APP上报到并等候；过号未就诊不予退费，在规定时间内取消可以退费；',
  '六、医生将在您预约的时段内接诊，每次就诊一般不超过20分钟；医生当日未完成的就诊，将于次日自动取消并退费；',
  '七、预约即表示您授权接诊医生查看您既往的就诊记录；',
  '八、点击下方“同意以上内容”，即表示您完全接受本同意书及就诊须知的内容。',
];

function RevisitConsentDialog({ onAnswer }: { onAnswer(agreed: boolean): void }) {
  return (
    <View style={styles.card} role="dialog" accessibilityLabel="知情同意书">
      <View style={styles.scroll}>
        <ScrollView {...keyboardScrollProps} contentContainerStyle={styles.content}>
          <Text style={styles.title} accessibilityRole="header">
            知情同意书
          </Text>
          <Text style={styles.text}>
            尊敬的患者，您好！在您使用线上复诊服务前，请仔细阅读以下九条重要事项：
          </Text>
          {clauses.map(clause => (
            <Text key={clause} style={styles.text}>
              {clause}
            </Text>
          ))}
          <Text style={[styles.text, styles.strong]}>
            九、6岁以下儿童进行互联网问诊或开具互联网儿童用药处方时，应当有监护人或相关专业医师陪伴。
          </Text>
        </ScrollView>
        {/* Fades out the last visible line, which shows that the text goes on below. */}
        <View style={styles.fade} pointerEvents="none" />
      </View>
      <ButtonRow>
        <Button text="我要离开" wide onPress={() => onAnswer(false)} />
        <Button text="同意以上内容" kind="main" wide onPress={() => onAnswer(true)} />
      </ButtonRow>
    </View>
  );
}

const FADE_HEIGHT = 40;

const styles = StyleSheet.create({
  card: {
    maxWidth: 420,
    maxHeight: '80%',
    marginHorizontal: 24,
    padding: 16,
    gap: 12,
    borderRadius: 14,
    backgroundColor: colors.card,
  },
  scroll: { flexShrink: 1 },
  content: { gap: 8, paddingBottom: FADE_HEIGHT },
  fade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: FADE_HEIGHT,
    backgroundImage: `linear-gradient(${colors.card}00, ${colors.card})`,
  },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
  text: { fontSize: 15, lineHeight: 23, color: colors.secondaryText },
  strong: { color: colors.error },
});
