import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import FileClock from 'lucide-react-native/icons/file-clock';
import FileWarning from 'lucide-react-native/icons/file-warning';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorMessageOf } from '../trelliskit/request';
import { textOf } from '../trelliskit/rules/json';
import { sexText } from '../trelliskit/rules/person';
import { closeOrReturnToPush, closeService } from '../trelliskit/screens/closeService';
import { useHeader } from '../trelliskit/screens/header';
import { useCloseScreen, useNavigate, usePopToTop } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded, StateView } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Button, Card, Footer, type Icon, ScrollPage } from '../trelliskit/views';
import { BarCode } from '../trelliskit/views/barCode';
import { Fact } from '../trelliskit/views/facts';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import type { StepProps } from '.';
import { HospitalText } from './HospitalText';
import { CertificateCard } from './PhotoSlots';
import {
  certificateName,
  ID_CARD_NAME,
  isHostsOwn,
  OriginalPage,
  type RegistrationConfig,
  registrations,
} from './registration';
import { formRoute } from './rules';
import { addressOf, FormStatus, type StoredRegistration, useStored, useStoredPhotos } from './stored';

const NO_ID_YET = '患者ID生成中，请稍后获取';

const isDone = ({ status }: StoredRegistration) => status === FormStatus.Done || status === FormStatus.Passed;

/** Returns the hospital's guidance text for the registration's status, or an empty string. */
export function guideOf(config: RegistrationConfig, detail: StoredRegistration): string {
  const { status } = detail;
  const guides: Record<string, readonly [isShown: boolean, guide: string]> = {
    [FormStatus.Done]: [config.finishedGuidShowFlag, config.finishedGuidShow],
    [FormStatus.Passed]: [config.finishedGuidShowFlag, config.finishedGuidShow],
    [FormStatus.Waiting]: [config.checkedGuidShowFlag, config.checkedGuidShow],
    [FormStatus.Refused]: [config.rejectGuidShowFlag, config.rejectGuidShow],
  };
  const own = guides[status];
  if (!own || config.guideFlag === '0') return '';
  if (config.guideFlag === '1') return config.guidShow;
  return own[0] ? own[1] : '';
}

/** Shows the status of a registration, and the patient ID once the hospital has assigned one. */
export function RegistrationResultPage({ route }: StepProps<'RegistrationInfomation_VEKOR'>) {
  const { service, host } = useService();
  const { registration, firstVisitId, isFromHistory } = route.params;
  const { config, origin } = registration;
  const showFirst = usePopToTop();
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const detail = useStored(firstVisitId);
  const onBack = () => {
    if (isFromHistory) return void (closeScreen() || closeOrReturnToPush(service));
    if (isHostsOwn(registration)) return closeService(service);
    if (origin === OriginalPage.FirstVisitRegistration)
      return navigate('RegistrationHistory', { registration, endsSteps: true }, { replace: true });
    showFirst();
    if (origin === OriginalPage.BindCard) host.send('addOrDeleteCard', '增加医疗卡');
  };
  useHeader({ title: '患者信息', onBack });
  if (!isFromHistory && !detail.data && !detail.loading)
    return (
      <StateView
        icon={CircleCheck}
        title="已提交"
        text={`暂时无法显示建档信息：${detail.failure ? errorMessageOf(detail.failure) : '请稍后再试'}`}
        action={<Button text="重新加载" onPress={detail.reload} />}
      />
    );
  return (
    <Loaded load={detail} empty={<EmptyView />}>
      {data => (
        <>
          <ScrollPage load={detail}>
            <State key={data.patientId} detail={data} guide={guideOf(config, data)} />
            <Person detail={data} certificate={certificateName(config, data.certificateType)} />
          </ScrollPage>
          <Footer>
            <Button
              text="查看首诊建档登记表"
              kind="main"
              wide
              onPress={() => navigate(formRoute(service), { firstVisitId })}
            />
          </Footer>
        </>
      )}
    </Loaded>
  );
}

function Person({ detail, certificate }: { detail: StoredRegistration; certificate: string }) {
  const photos = useStoredPhotos(detail);
  return (
    <>
      <Card>
        {!!certificate && <Fact label="证件类型">{certificate}</Fact>}
        <Fact label="患者姓名">{detail.patientName}</Fact>
        <Fact label="性别">{sexText(detail.sex) || '未知'}</Fact>
        {!!detail.identityCard && (
          <Fact label={certificate && certificate !== ID_CARD_NAME ? '证件号码' : '身份证号'}>
            {detail.identityCard}
          </Fact>
        )}
        <Fact label="出生日期">{detail.birthday}</Fact>
        <Fact label="家庭地址">{addressOf(detail)}</Fact>
      </Card>
      <CertificateCard name={certificate} photos={photos} />
    </>
  );
}

function State({ detail, guide }: { detail: StoredRegistration; guide: string }) {
  const { call, showError, busy, toast } = useService();
  const { firstVisitId, status, rejectReason } = detail;
  const [patientId, setPatientId] = useState(detail.patientId);
  const ask = useSubmit(async () => {
    const result = await busy(call(registrations.getpatientId, { firstVisitId }, { parse: textOf }));
    if (!result.ok) return showError(result);
    if (!result.data) return toast(NO_ID_YET);
    setPatientId(result.data);
  });
  const isWaiting = status === FormStatus.Waiting;
  const isRefused = status === FormStatus.Refused;
  if (!isWaiting && !isRefused && !isDone(detail)) return null;
  return (
    <Card style={styles.state}>
      {isWaiting && <Words icon={FileClock} title="待审核" text="建档信息待审核，审核通过后生成ID" />}
      {isRefused && <Words icon={FileWarning} title="未通过" text={rejectReason} isBad />}
      {isDone(detail) &&
        (patientId ? (
          <BarCode text={patientId} height={51} caption={`患者ID  ${patientId}`} />
        ) : (
          <>
            <Words icon={Clock} title={NO_ID_YET} />
            <Button text="获取ID" kind="chosen" onPress={ask} />
          </>
        ))}
      {!!guide && <HospitalText html={guide} />}
    </Card>
  );
}

interface WordsProps {
  icon: Icon;
  title: string;
  text?: string;
  isBad?: boolean;
}

function Words({ icon: Sign, title, text, isBad }: WordsProps) {
  return (
    <View style={styles.words}>
      <View style={[styles.sign, isBad && styles.badSign]}>
        <Sign size={36} color={isBad ? colors.error : colors.warning} strokeWidth={1.6} />
      </View>
      <Text style={[styles.title, isBad && styles.bad]}>{title}</Text>
      {!!text && <Text style={styles.text}>{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  state: { alignItems: 'center', gap: 14, paddingTop: 20 },
  words: { alignItems: 'center', gap: 6 },
  sign: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
    borderRadius: 36,
    backgroundColor: '#FEF3E6',
  },
  badSign: { backgroundColor: '#FDECEC' },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  bad: { color: colors.error },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center' },
});
