import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../trelliskit/rules/dates';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Card, ScrollPage, Tag, type TagColor } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import {
  type HistoryRow,
  loadHistory,
  loadStoredRegistration,
  RegistrationStatus,
} from './storedRegistration';

const statusTags: Record<string, readonly [text: string, color: TagColor]> = {
  [RegistrationStatus.Draft]: ['暂存', 'purple'],
  [RegistrationStatus.Done]: ['已完成', 'theme'],
  [RegistrationStatus.Cancelled]: ['已取消', 'grey'],
  [RegistrationStatus.Deleted]: ['已删除', 'grey'],
  [RegistrationStatus.UnderReview]: ['待审核', 'theme'],
  [RegistrationStatus.Approved]: ['已完成', 'theme'],
  [RegistrationStatus.Rejected]: ['未通过', 'theme'],
};

/**
 * Lists the account's registrations at the hospital. Tapping a draft resumes it; tapping any other entry shows its
 * status.
 */
export function RegistrationHistory({ route }: ScreenProps<'RegistrationHistory'>) {
  const { service, showError, busy, toast } = useService();
  const { registration, closesStepsOnBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const closeRegistrationSteps = () => {
    const hasClosedSteps =
      closeScreen('UploadingCertificate_VEKOR') || closeScreen('FirstVisitRegistration_VEKOR');
    if (!hasClosedSteps) closeScreen();
  };
  useHeader({ title: '填报记录', onBack: closesStepsOnBack ? closeRegistrationSteps : undefined });
  const history = useLoad(() => loadHistory(service, registration), []);
  const openRow = useSubmit(async ({ firstVisitId, status }: HistoryRow) => {
    const openResult = () =>
      navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId, isFromHistory: true });
    if (status !== RegistrationStatus.Draft) return openResult();
    const result = await busy(loadStoredRegistration(service, firstVisitId));
    if (!result.ok) return showError(result);
    const storedRegistration = result.data;
    if (!storedRegistration) return toast('未找到该登记');
    if (storedRegistration.status !== RegistrationStatus.Draft) return openResult(); // the status changed after the list loaded
    const draftRegistration = { ...registration, patientType: storedRegistration.recordPatternType };
    navigate('FirstVisitRegistration_VEKOR', {
      registration: draftRegistration,
      photos: [],
      draft: storedRegistration,
    });
  });
  return (
    <Loaded load={history} emptyView={<EmptyView title="暂无填报记录" />}>
      {rows => (
        <ScrollPage load={history}>
          {rows.map(row => {
            const { firstVisitId, patientName, status, lastEditTime } = row;
            const [text, color] = statusTags[status] ?? [];
            return (
              <Card key={firstVisitId} onPress={() => openRow(row)}>
                <View style={styles.header}>
                  <Text style={styles.name}>{patientName}</Text>
                  {text && <Tag text={text} color={color} />}
                </View>
                <Text style={styles.time}>{`最后操作时间   ${withoutSeconds(lastEditTime)}`}</Text>
              </Card>
            );
          })}
        </ScrollPage>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 },
  name: { flex: 1, fontSize: 17, lineHeight: 24, fontWeight: '600' },
  time: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
});
