import { ScrollView, View } from 'react-native';
import { Button } from '../../../trelliskit/views';
import { Text } from '../../../trelliskit/views/text';
import { colors, themedStyles } from '../../../trelliskit/views/theme';

const causes = [
  '1、请核对您的姓名、身份证号码、卡号是否正确。',
  '2、请确认您是否在医院预留了身份证号码，如果没有预留，请到医院挂号窗口补录后重试。',
  '3、请确保您使用该卡在医院挂号就诊过。如果您使用该卡第1次在医院就诊，数据处理需要一定的时间，请在1小时后再进行绑卡验证。',
  '4、如果以上条件都满足，但是无法绑卡成功，请在意见反馈中联系客服处理。',
];

/** The dialog that lists things to check when the hospital can't find the patient. */
export function BindFailDialog({ onClose }: { onClose(): void }) {
  const themed = useDialogStyles();
  return (
    <View style={themed.panel}>
      <Text style={themed.title}>绑卡失败</Text>
      <ScrollView contentContainerStyle={themed.causes}>
        {causes.map(cause => (
          <Text key={cause} style={themed.cause}>
            {cause}
          </Text>
        ))}
      </ScrollView>
      <Button text="确定" kind="main" wide onPress={onClose} />
    </View>
  );
}

const useDialogStyles = themedStyles(() => ({
  panel: {
    width: '77.6%',
    maxHeight: 482,
    padding: 20,
    gap: 16,
    borderRadius: 14,
    backgroundColor: colors.card,
  },
  title: { fontSize: 18, fontWeight: 'bold', textAlign: 'center' },
  causes: { gap: 12 },
  cause: { lineHeight: 24, color: colors.secondaryText },
}));
