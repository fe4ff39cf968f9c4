import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import FileClock from 'lucide-react-native/icons/file-clock';
import FileWarning from 'lucide-react-native/icons/file-warning';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorMessageOf } from '../trelliskit/request';
import { textOf } from '../trelliskit/rules/json';
import { sexText } from '../trelliskit/rules/person';
import { closeService } from '../trelliskit/screens/closeService';
import { useHeader } from '../trelliskit/screens/header';
import { useCloseScreen, useNavigate, usePopToTop } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded, MessageView } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Button, Card, Footer, type Icon, ScrollPage } from '../trelliskit/views';
import { BarCode } from '../trelliskit/views/barCode';
import { Fact } from '../trelliskit/views/facts';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import type { StepProps } from '.';
import { HospitalText } from './HospitalText';
import { CertificatePhotoCard } from './PhotoSlots';
import {
  certificateNameOf,
  ID_CARD_NAME,
  isFromBreastConsult,
  Origin,
  type RegistrationConfig,
  registrationOperations,
} from './registration';
import { formRouteOf } from './rules';
import {
  addressOf,
  RegistrationStatus,
  type StoredRegistration,
  useStoredPhotos,
  useStoredRegistration,
} from './storedRegistration';

const ID_PENDING_TEXT = '患者ID生成中，请稍后获取';

const isCompleted = ({ status }: StoredRegistration) =>
  status === RegistrationStatus.Done || status === RegistrationStatus.Approved;

/** Returns the hospital's guidance text for the registration's status, or an empty string. */
export function guidanceOf(config: RegistrationConfig, storedRegistration: StoredRegistration): string {
  const { status } = storedRegistration;
  const finishedGuidance = { isShown: config.finishedGuidShowFlag, text: config.finishedGuidShow };
  const guidanceByStatus: Record<string, { isShown: boolean; text: string }> = {
    [RegistrationStatus.Done]: finishedGuidance,
    [RegistrationStatus.Approved]: finishedGuidance,
    [RegistrationStatus.UnderReview]: { isShown: config.checkedGuidShowFlag, text: config.checkedGuidShow },
    [RegistrationStatus.Rejected]: { isShown: config.rejectGuidShowFlag, text: config.rejectGuidShow },
  };
  const statusGuidance = guidanceByStatus[status];
  if (!statusGuidance || config.guideFlag === '0') return '';
  if (config.guideFlag === '1') return config.guidShow;
  return statusGuidance.isShown ? statusGuidance.text : '';
}

/** Shows the status of a registration, and the patient ID once the hospital has assigned one. */
export function RegistrationResultPage({ route }: StepProps<'RegistrationInfomation_VEKOR'>) {
  const { service, host } = useService();
  const { registration, firstVisitId, isFromHistory } = route.params;
  const { config, origin } = registration;
  const popToTop = usePopToTop();
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const storedRegistration = useStoredRegistration(firstVisitId);
  const onBack = () => {
    if (isFromHistory) {
      closeScreen();
    } else if (isFromBreastConsult(registration)) {
      closeService(service);
    } else if (origin === Origin.FirstVisitRegistration) {
      navigate('RegistrationHistory', { registration, closesStepsOnBack: true }, { replace: true });
    } else {
      popToTop();
      if (origin === Origin.BindCard) host.send('addOrDeleteCard', '增加医疗卡');
    }
  };
  useHeader({ title: '患者信息', onBack });
  if (!isFromHistory && !storedRegistration.data && !storedRegistration.loading)
    return (
      <MessageView
        icon={CircleCheck}
        title="已提交"
        text={`暂时无法显示建档信息：${storedRegistration.failure ? errorMessageOf(storedRegistration.failure) : '请稍后再试'}`}
        action={<Button text="重新加载" onPress={storedRegistration.reload} />}
      />
    );
  return (
    <Loaded load={storedRegistration} emptyView={<EmptyView />}>
      {loadedRegistration => (
        <>
          <ScrollPage load={storedRegistration}>
            <StatusCard
              key={loadedRegistration.patientId}
              storedRegistration={loadedRegistration}
              guidance={guidanceOf(config, loadedRegistration)}
            />
            <PatientDetails
              storedRegistration={loadedRegistration}
              certificateLabel={certificateNameOf(config, loadedRegistration.certificateType)}
            />
          </ScrollPage>
          <Footer>
            <Button
              text="查看首诊建档登记表"
              kind="main"
              wide
              onPress={() => navigate(formRouteOf(service), { firstVisitId })}
            />
          </Footer>
        </>
      )}
    </Loaded>
  );
}

function PatientDetails({
  storedRegistration,
  certificateLabel,
}: {
  storedRegistration: StoredRegistration;
  certificateLabel: string;
}) {
  const photos = useStoredPhotos(storedRegistration);
  return (
    <>
      <Card>
        {!!certificateLabel && <Fact label="证件类型">{certificateLabel}</Fact>}
        <Fact label="患者姓名">{storedRegistration.patientName}</Fact>
        <Fact label="性别">{sexText(storedRegistration.sex) || '未知'}</Fact>
        {!!storedRegistration.identityCard && (
          <Fact label={certificateLabel === ID_CARD_NAME ? '身份证号' : '证件号码'}>
            {storedRegistration.identityCard}
          </Fact>
        )}
        <Fact label="出生日期">{storedRegistration.birthday}</Fact>
        <Fact label="家庭地址">{addressOf(storedRegistration)}</Fact>
      </Card>
      <CertificatePhotoCard certificateLabel={certificateLabel} photos={photos} />
    </>
  );
}

function StatusCard({
  storedRegistration,
  guidance,
}: {
  storedRegistration: StoredRegistration;
  guidance: string;
}) {
  const { call, showError, busy, toast } = useService();
  const { firstVisitId, status, rejectReason } = storedRegistration;
  const [patientId, setPatientId] = useState(storedRegistration.patientId);
  const fetchPatientId = useSubmit(async () => {
    const result = await busy(call(registrationOperations.getpatientId, { firstVisitId }, { parse: textOf }));
    if (!result.ok) return showError(result);
    if (!result.data) return toast(ID_PENDING_TEXT);
    setPatientId(result.data);
  });
  const isUnderReview = status === RegistrationStatus.UnderReview;
  const isRejected = status === RegistrationStatus.Rejected;
  if (!isUnderReview && !isRejected && !isCompleted(storedRegistration)) return null;
  return (
    <Card style={styles.statusCard}>
      {isUnderReview && (
        <StatusMessage icon={FileClock} title="待审核" text="建档信息待审核，审核通过后生成ID" />
      )}
      {isRejected && <StatusMessage icon={FileWarning} title="未通过" text={rejectReason} isError />}
      {isCompleted(storedRegistration) &&
        (patientId ? (
          <BarCode text={patientId} height={51} caption={`患者ID  ${patientId}`} />
        ) : (
          <>
            <StatusMessage icon={Clock} title={ID_PENDING_TEXT} />
            <Button text="获取ID" kind="outlined" onPress={fetchPatientId} />
          </>
        ))}
      {!!guidance && <HospitalText html={guidance} />}
    </Card>
  );
}

interface StatusMessageProps {
  icon: Icon;
  title: string;
  text?: string;
  isError?: boolean;
}

function StatusMessage({ icon: IconComponent, title, text, isError }: StatusMessageProps) {
  return (
    <View style={styles.message}>
      <View style={[styles.iconCircle, isError && styles.errorIconCircle]}>
        <IconComponent size={36} color={isError ? colors.error : colors.warning} strokeWidth={1.6} />
      </View>
      <Text style={[styles.title, isError && styles.errorText]}>{title}</Text>
      {!!text && <Text style={styles.text}>{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  statusCard: { alignItems: 'center', gap: 14, paddingTop: 20 },
  message: { alignItems: 'center', gap: 6 },
  iconCircle: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
    borderRadius: 36,
    backgroundColor: '#FEF3E6',
  },
  errorIconCircle: { backgroundColor: '#FDECEC' },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  errorText: { color: colors.error },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center' },
});
