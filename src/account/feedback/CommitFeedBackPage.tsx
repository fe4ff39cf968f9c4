import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { MessageView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useHasElapsed } from '../../trelliskit/service/hooks';
import { Button, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { isFormFirstScreen } from '../rules';

/**
 * Confirms that a question or reply was submitted. If the service started with the feedback form, going back closes the
 * service. Otherwise, going back returns to an earlier feedback screen.
 */
export function CommitFeedBackPage({ route }: ScreenProps<'CommitFeedBackPage'>) {
  const service = useService();
  const { orderNo } = route.params.commitdata;
  const closeScreen = useCloseScreen();
  const goBack = () => {
    if (isFormFirstScreen(service)) closeService(service);
    else if (!closeScreen('CreateProblemPage')) closeScreen('HistoryProblemPage');
  };
  // A late back press meant for the previous screen could close the service before the user sees this confirmation. So
  // if going back closes the service, the header ignores back presses for the first second.
  const canGoBack = useHasElapsed(1000) || !isFormFirstScreen(service);
  useHeader({ title: '提示', onBack: () => canGoBack && goBack() });
  return (
    <ScrollPage>
      <MessageView
        icon={CircleCheck}
        title="提交成功"
        text={[orderNo && `工单号 ${orderNo}`, '您的反馈我们已经收到，会尽快给您回复']
          .filter(Boolean)
          .join('\n')}
        action={<Button text="返回" kind="outlined" onPress={goBack} />}
      />
      <View style={styles.workingHours}>
        <Text style={styles.label}>工作时间</Text>
        <Text style={styles.text}>周一至周五 9:30-17:00</Text>
      </View>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  workingHours: { marginTop: 'auto', paddingTop: 12, gap: 4, borderTopWidth: 1, borderColor: colors.border },
  label: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText, textAlign: 'center' },
  text: { lineHeight: 22, color: colors.secondaryText, textAlign: 'center' },
});
