import CircleX from 'lucide-react-native/icons/circle-x';
import Clock from 'lucide-react-native/icons/clock';
import FileClock from 'lucide-react-native/icons/file-clock';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { host } from '../trelliskit/host';
import { busy } from '../trelliskit/overlay';
import { call, tell } from '../trelliskit/request';
import { textOf } from '../trelliskit/rules/json';
import { sexText } from '../trelliskit/rules/text';
import { useHeader } from '../trelliskit/screens/header';
import { useSubmit } from '../trelliskit/screens/hooks';
import { type ScreenProps, useFirst, useOpen } from '../trelliskit/screens/navigation';
import { Button, Card, Foot, type Icon, ScrollPage } from '../trelliskit/views';
import { BarCode } from '../trelliskit/views/barCode';
import { Fact, Heading } from '../trelliskit/views/facts';
import { EmptyView, Loaded } from '../trelliskit/views/states';
import { Text } from '../trelliskit/views/text';
import { colors, usePalette } from '../trelliskit/views/theme';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';
import { formRoute } from './forms/items';
import { PhotoSlots } from './PhotoSlots';
import { certificateName, ID_CARD, type RegistrationConfig, registrations } from './registration';
import { type StoredRegistration, useStored, useStoredPhotos } from './stored';

/** States of a registration. */
const FormStatus = { Done: '2', Waiting: '5', Passed: '6', Refused: '7' } as const;
const isDone = ({ status }: StoredRegistration) => status === FormStatus.Done || status === FormStatus.Passed;

/** What the hospital has to say to somebody in this state. */
function guideOf(config: RegistrationConfig, detail: StoredRegistration): string {
  const { status } = detail;
  const guides = isDone(detail)
    ? [config.finishedGuidShowFlag && config.finishedGuidShow]
    : status === FormStatus.Waiting
      ? [config.checkedGuidShowFlag && config.checkedGuidShow]
      : status === FormStatus.Refused
        ? [config.rejectGuidShowFlag && config.rejectGuidShow]
        : undefined;
  if (!guides || config.guideFlag === '0') return '';
  return (config.guideFlag === '1' ? config.guidShow : guides[0]) || '';
}

/** How far the hospital is with a registration, and the patient's number once there is one. */
export function RegistrationResultPage({ route }: ScreenProps<'RegistrationInfomation_VEKOR'>) {
  const { registration, firstVisitId } = route.params;
  const { config } = registration;
  const showFirst = useFirst();
  const open = useOpen();
  const detail = useStored(firstVisitId);
  useHeader({
    title: '患者信息',
    back() {
      showFirst();
      host.emit('emitterMemberList');
      host.emit('emitterMemberDetail');
      host.send('addOrDeleteCard', '增加医疗卡');
    },
  });
  return (
    <Loaded load={detail} empty={<EmptyView />}>
      {data => {
        const certificate = certificateName(config, data.certificateType);
        const guide = guideOf(config, data);
        const address = `${data.provinceAreaName}${data.cityAreaName}${data.districtAreaName}${data.familyAddress}`;
        return (
          <>
            <ScrollPage load={detail}>
              <Card style={styles.state}>
                <State detail={data} />
                {!!guide && <AutoHeightHtmlView htmlString={guide} style={styles.guide} />}
              </Card>
              <Card>
                <Fact label="证件类型">{certificate}</Fact>
                <Fact label="患者姓名">{data.patientName}</Fact>
                <Fact label="性别">{sexText(data.sex) || '未知'}</Fact>
                <Fact label={certificate === ID_CARD ? '身份证号' : '证件号码'}>{data.identityCard}</Fact>
                <Fact label="出生日期">{data.birthday}</Fact>
                <Fact label="家庭地址">{address}</Fact>
              </Card>
              <Photos detail={data} name={certificate} />
            </ScrollPage>
            <Foot>
              <Button
                text="查看首诊建档登记表"
                kind="main"
                wide
                press={() => open(formRoute(), { firstVisitId })}
              />
            </Foot>
          </>
        );
      }}
    </Loaded>
  );
}

function Photos({ detail, name }: { detail: StoredRegistration; name: string }) {
  const photos = useStoredPhotos(detail);
  if (!photos.length) return null;
  return (
    <Card>
      <Heading text={name === ID_CARD ? '身份证照' : '证件照'} />
      <PhotoSlots name={name} sides={photos.length} photos={photos} />
    </Card>
  );
}

function State({ detail }: { detail: StoredRegistration }) {
  const { firstVisitId, status, rejectReason } = detail;
  const [issued, setIssued] = useState('');
  const patientId = issued || detail.patientId;
  const ask = useSubmit(async () => {
    const answer = await busy(call(registrations.getpatientId, { firstVisitId }, { read: textOf }));
    if (answer.ok) setIssued(answer.data ?? '');
    else tell(answer);
  });
  if (status === FormStatus.Waiting)
    return <Words icon={FileClock} title="待审核" text="建档信息待审核，审核通过后生成ID" />;
  if (status === FormStatus.Refused) return <Words icon={CircleX} title="未通过" text={rejectReason} isBad />;
  if (!isDone(detail)) return null;
  if (patientId) return <BarCode text={patientId} height={51} caption={`患者ID  ${patientId}`} />;
  return (
    <>
      <Words icon={Clock} title="患者ID生成中，请稍后获取" />
      <Button text="获取ID" kind="chosen" press={ask} />
    </>
  );
}

function Words({
  icon: Sign,
  title,
  text,
  isBad,
}: {
  icon: Icon;
  title: string;
  text?: string;
  isBad?: boolean;
}) {
  const { ink } = usePalette();
  return (
    <View style={styles.words}>
      <Sign size={48} color={isBad ? colors.error : ink} strokeWidth={1.5} />
      <Text style={styles.title}>{title}</Text>
      {!!text && <Text style={styles.text}>{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  state: { alignItems: 'center', gap: 12 },
  words: { alignItems: 'center', gap: 8 },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '600' },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.second },
  guide: { alignSelf: 'stretch', padding: 12, borderRadius: 7, backgroundColor: '#FAF6EE' },
});
