import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { chatOfOrder, enterRoom, openEvaluation } from '../../trelliskit/host/chat';
import { call } from '../../trelliskit/request';
import { numberOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { personText } from '../../trelliskit/rules/text';
import { useHostEvent } from '../../trelliskit/screens/hooks';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Button, CardFoot, OpenCard, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Fact } from '../../trelliskit/views/facts';
import { PageList } from '../../trelliskit/views/pageList';
import { EmptyView } from '../../trelliskit/views/states';
import { SwitchTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { consults } from '../operations';
import { useCheckIn, useOrderNews } from './checkIn';
import { ConsultOrderStatus, consultOrderFields, isKnownState, serviceText, stateOf } from './order';
import { paymentOf } from './pay';

const readVisit = recordOf({
  ...consultOrderFields,
  age: numberOf,
  scheduleStr: textOf,
  recipeFlag: textOf,
  medicalRecordFlag: textOf,
  evaluateFlag: textOf,
  dUserId: textOf,
  payAmount: textOf,
  payOutTimeTotal: numberOf,
  consultType: textOf,
});
type Visit = ReturnType<typeof readVisit>;

/** The patient's consultations, those to come and those that have been. */
export function MyRevisitPage() {
  const [tab, setTab] = useState(0);
  return (
    <View style={styles.page}>
      <SwitchTabs names={['待就诊', '历史就诊']} chosen={tab} choose={setTab} />
      <Visits key={tab} past={tab === 1} />
    </View>
  );
}

function Visits({ past }: { past: boolean }) {
  const open = useOpen();
  const visits = usePages(
    pageNo => {
      const { userId, hospitalNo } = variables;
      const operation = past ? consults.Gethistroyvisit : consults.Getwaitvisit;
      const fields = { pageNo, pageSize: '20', pUserId: userId, hospitalNo };
      return call(operation, fields, { read: pageOf(readVisit) });
    },
    [],
    { first: 0, least: 19 },
  );
  useOrderNews(visits.reload);
  useHostEvent('evaluateRefreshConsultList', visits.reload);
  return (
    <PageList
      pages={visits}
      row={visit => <VisitCard visit={visit} />}
      empty={
        <EmptyView
          icon={CalendarCheck}
          title="您当前没有待处理的就诊，赶快去预约吧"
          action={<Button text="立即预约" kind="chosen" press={() => open('DoctorListPage')} />}
        />
      }
    />
  );
}

function VisitCard({ visit }: { visit: Visit }) {
  const open = useOpen();
  const [state, color] = stateOf(visit.status);
  const { doctorUserName, profession, hospitalNameCn, deptName, headIcon, patientName, sex, age } = visit;
  return (
    <OpenCard
      press={() => open('VisitInfoDetailPage', { infoDetail: chatOfOrder(visit) })}
      foot={<Steps visit={visit} />}
    >
      <DoctorHead
        avatar={<RoundAvatar source={headIcon} />}
        name={doctorUserName}
        lines={[
          [profession, [hospitalNameCn, deptName].filter(Boolean).join(' | ')].filter(Boolean).join('  '),
        ]}
      >
        <Tag text={state} color={color} />
      </DoctorHead>
      <View style={styles.facts}>
        <Fact label="就诊时间" kind="brief">
          <Text style={styles.time}>{visit.scheduleStr}</Text>
        </Fact>
        <Fact label="就诊人" kind="brief">
          {personText(patientName, sex, age)}
        </Fact>
        <Fact label="服务类型" kind="brief">
          {serviceText(visit.sourceTypeStr)}
        </Fact>
        <Fact label="病情描述" kind="brief">
          {visit.illnessDesc}
        </Fact>
      </View>
    </OpenCard>
  );
}

/** What can be done with a consultation in its state. */
function Steps({ visit }: { visit: Visit }) {
  const open = useOpen();
  const checkIn = useCheckIn();
  const { status, recipeFlag, medicalRecordFlag, evaluateFlag, furthConsultOrderId } = visit;
  if (!isKnownState(status)) return null;
  const chat = chatOfOrder(visit);
  const isUnpaid = status === ConsultOrderStatus.Unpaid;
  const isDone = status === ConsultOrderStatus.Done;
  return (
    <CardFoot>
      {isUnpaid ? (
        <Button
          text="立即支付"
          kind="main"
          press={() => open('PaymentAppointmentPage', paymentOf(visit, visit.scheduleStr, chat))}
        />
      ) : (
        <Button text="进入诊室" tight={isDone} press={() => enterRoom(chat)} />
      )}
      {status === ConsultOrderStatus.Booked && (
        <Button text="报到" kind="chosen" press={() => checkIn(furthConsultOrderId)} />
      )}
      {isDone && recipeFlag === '1' && (
        <Button text="查看处方" tight press={() => open('PrescriptionDetailPage', { visitItem: chat })} />
      )}
      {isDone && medicalRecordFlag === '1' && (
        <Button text="查看病历" tight press={() => open('MedicineRecordPage', { visitItem: chat })} />
      )}
      {isDone && evaluateFlag === '0' && (
        <Button text="去评价" kind="chosen" tight press={() => openEvaluation(chat)} />
      )}
    </CardFoot>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  facts: { marginTop: 10 },
  time: { flexShrink: 1, lineHeight: 22 },
});
