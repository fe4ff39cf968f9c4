import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useNavigate } from '../../../trelliskit/screens/navigation';
import { type Service, useService } from '../../../trelliskit/service';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors, usePalette } from '../../../trelliskit/views/theme';
import { canChooseIdTypeForCard, showsSampleCards } from '../../rules';
import { type CardOption, HEALTH_CODE_TYPE, ID_CARD_TYPE } from '../cardHospitals';

const NEXT_DAY_HINT = '如果您是第一次在医院就诊，数据处理需要一定的时间，请在第二日再进行绑卡验证。';

function hintsFor(service: Service, cardOption: CardOption): readonly string[] {
  if (cardOption.cardType === ID_CARD_TYPE) {
    return [
      '请检查您填写的成员姓名、身份证号，确保信息填写正确；',
      '请确保您在该医院就诊过，医院有您的就诊记录；',
      NEXT_DAY_HINT,
    ];
  }
  if (cardOption.cardType === HEALTH_CODE_TYPE) {
    return [
      '请检查您填写的成员姓名、身份证号码、健康码，确保信息填写正确；',
      '请确保您使用该卡在医院就诊过，医院有您的就诊记录；',
      NEXT_DAY_HINT,
    ];
  }
  return [
    canChooseIdTypeForCard(service, cardOption)
      ? '请检查您填写的成员姓名、身份证号、就诊卡号，确保信息填写正确；'
      : '请检查您填写的成员姓名、身份证号、医保卡号(或区域就诊卡号、就诊卡号），确保信息填写正确；',
    '请确保您在绑卡医院就诊过，医院有您的就诊记录；',
    NEXT_DAY_HINT,
    '如您的证件号码有括号，首次未匹配成功，请尝试切换中英文括号，重新输入',
  ];
}

/**
 * Shows troubleshooting hints on the card binding form. They help when the hospital can't find the patient's record.
 */
export function BindingHints({ cardOption }: { cardOption: CardOption }) {
  const service = useService();
  const navigate = useNavigate();
  const { primary } = usePalette();
  return (
    <>
      {!!cardOption.cardSample && showsSampleCards(service) && (
        <SampleCard name={cardOption.cardName} pictureUrl={cardOption.cardSample} />
      )}
      <View style={styles.hints}>
        {hintsFor(service, cardOption).map((hint, index) => (
          <View key={hint} style={styles.hint}>
            <Text style={styles.hintText}>{index + 1}.</Text>
            <Text style={[styles.hintText, styles.grows]}>{hint}</Text>
          </View>
        ))}
      </View>
      <Pressable style={styles.helpLink} onPress={() => navigate('HelpToCard')} accessibilityRole="button">
        <CircleHelp size={18} color={primary} />
        <Text style={{ color: primary }}>问题反馈</Text>
      </Pressable>
    </>
  );
}

function SampleCard({ name, pictureUrl }: { name: string; pictureUrl: string }) {
  const [aspectRatio, setAspectRatio] = useState(0);
  useEffect(() => {
    Image.getSize(
      pictureUrl,
      (width, height) => setAspectRatio(width / height),
      () => {},
    );
  }, [pictureUrl]);
  if (!aspectRatio) return null;
  return (
    <View style={styles.sample}>
      <Text style={styles.hintText}>{name}示例</Text>
      <Image source={{ uri: pictureUrl }} style={[styles.picture, { aspectRatio }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  sample: { gap: 8, paddingHorizontal: 4 },
  picture: { width: '100%', borderRadius: 12 },
  helpLink: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    minHeight: 44,
    padding: 4,
  },
  hints: { gap: 6, paddingHorizontal: 4 },
  hint: { flexDirection: 'row', gap: 6 },
  hintText: { fontSize: 14, lineHeight: 21, color: colors.tertiaryText },
  grows: { flex: 1 },
});
