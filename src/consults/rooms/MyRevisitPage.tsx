import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ConfirmingNotice } from '../../trelliskit/payment/notices';
import { fieldsOf, numberOf, textOf } from '../../trelliskit/rules/json';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, CardFooter, PressableCard, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Fact } from '../../trelliskit/views/facts';
import { SegmentedPage } from '../../trelliskit/views/tabs';
import { chatFromOrder, enterRoom, openEvaluation } from '../../trelliskit/with-host/chat';
import { useTabPress } from '../home/homeTabStore';
import { consultOperations } from '../operations';
import { useCheckIn } from './checkIn';
import {
  ConsultOrderStatus,
  consultationTypeText,
  consultOrderFields,
  deadlineFromSeconds,
  isKnownStatus,
  orderParser,
  statusTagOf,
  useWithPaymentStatus,
} from './order';
import { paymentParamsOf } from './orderData';
import { VisitTime } from './VisitTime';

const parseVisitFields = orderParser({
  ...consultOrderFields,
  age: textOf,
  scheduleStr: textOf,
  recipeFlag: textOf,
  medicalRecordFlag: textOf,
  evaluateFlag: textOf,
  dUserId: textOf,
  payAmount: textOf,
  payOutTimeTotal: numberOf,
  consultType: textOf,
});
const parseVisit = (raw: unknown) => ({
  ...parseVisitFields(raw),
  paymentDeadline: deadlineFromSeconds(fieldsOf(raw).payOutTimeInt),
});
type Consultation = ReturnType<typeof parseVisit>;

/** Lists the account's upcoming and past consultations. */
export function VisitsTab() {
  const [tabIndex, setTabIndex] = useState(0);
  return (
    <SegmentedPage labels={['待就诊', '历史就诊']} selectedIndex={tabIndex} onSelect={setTabIndex}>
      <Visits isHistory={tabIndex === 1} />
    </SegmentedPage>
  );
}

/**
 * Shows `VisitsTab` as a separate screen instead of a tab. The booking form opens this screen so that the user can
 * check whether an order was created.
 */
export function MyRevisitPage() {
  useHeader({ title: '我的就诊' });
  return <VisitsTab />;
}

function Visits({ isHistory }: { isHistory: boolean }) {
  const { launch, call } = useService();
  const navigate = useNavigate();
  const visits = usePages(
    pageNo => {
      const { userId, hospitalNo } = launch;
      const operation = isHistory ? consultOperations.Gethistroyvisit : consultOperations.Getwaitvisit;
      const fields = { pageNo, pageSize: '20', pUserId: userId, hospitalNo };
      return call(operation, fields, { parse: pageParser(parseVisit) });
    },
    [],
    { firstPageNumber: 0, minRowsForNextPage: 19 },
  );
  useTabPress(visits.reload);
  const withPaymentStatus = useWithPaymentStatus(visits);
  return (
    <PageList
      pages={visits}
      renderRow={visit => <VisitCard visit={withPaymentStatus(visit)} stale={visits.stale} />}
      emptyView={
        <EmptyView
          icon={CalendarCheck}
          title="您当前没有待处理的就诊，赶快去预约吧"
          action={<Button text="立即预约" kind="outlined" onPress={() => navigate('DoctorListPage')} />}
        />
      }
    />
  );
}

interface VisitProps {
  visit: Consultation;
  /** True while the visit may be out of date. Payment and check-in are disabled until the list reloads. */
  stale?: boolean;
}

function VisitCard({ visit, stale }: VisitProps) {
  const navigate = useNavigate();
  const [statusText, color] = statusTagOf(visit.status);
  const { doctorUserName, profession, hospitalNameCn, deptName, headIcon, patientName, sex, age } = visit;
  return (
    <PressableCard
      onPress={() =>
        navigate('VisitInfoDetailPage', {
          infoDetail: chatFromOrder(visit.received),
          paymentDeadline: visit.paymentDeadline,
        })
      }
      footer={<VisitActions visit={visit} stale={stale} />}
    >
      <DoctorHeader
        avatar={<RoundAvatar source={headIcon} />}
        name={doctorUserName}
        lines={[[profession, hospitalNameCn, deptName]]}
      >
        <Tag text={statusText} color={color} />
      </DoctorHeader>
      <View style={styles.facts}>
        <Fact label="就诊时间" kind="compact">
          <VisitTime style={styles.time}>{visit.scheduleStr}</VisitTime>
        </Fact>
        <Fact label="就诊人" kind="compact">
          {personText(patientName, sex, age)}
        </Fact>
        <Fact label="服务类型" kind="compact">
          {consultationTypeText(visit.sourceTypeStr)}
        </Fact>
        <Fact label="病情描述" kind="compact">
          {visit.illnessDesc}
        </Fact>
      </View>
    </PressableCard>
  );
}

function VisitActions({ visit, stale }: VisitProps) {
  const service = useService();
  const navigate = useNavigate();
  const checkIn = useCheckIn();
  const { status, recipeFlag, medicalRecordFlag, evaluateFlag, furthConsultOrderId } = visit;
  if (!isKnownStatus(status)) return null;
  if (status === ConsultOrderStatus.Confirming)
    return (
      <View style={styles.notice}>
        <ConfirmingNotice />
      </View>
    );
  const chat = chatFromOrder(visit.received);
  const isUnpaid = status === ConsultOrderStatus.Unpaid;
  const isDone = status === ConsultOrderStatus.Done;
  return (
    <CardFooter>
      {isUnpaid ? (
        <Button
          text="立即支付"
          kind="main"
          disabled={stale}
          onPress={() => navigate('PaymentAppointmentPage', paymentParamsOf(visit, visit.scheduleStr, chat))}
        />
      ) : (
        <Button text="进入诊室" compact={isDone} onPress={() => enterRoom(service, chat)} />
      )}
      {status === ConsultOrderStatus.Booked && (
        <Button text="报到" kind="outlined" disabled={stale} onPress={() => checkIn(furthConsultOrderId)} />
      )}
      {isDone && recipeFlag === '1' && (
        <Button
          text="查看处方"
          compact
          onPress={() => navigate('PrescriptionDetailPage', { visitItem: chat })}
        />
      )}
      {isDone && medicalRecordFlag === '1' && (
        <Button text="查看病历" compact onPress={() => navigate('MedicineRecordPage', { visitItem: chat })} />
      )}
      {isDone && evaluateFlag === '0' && (
        <Button text="去评价" kind="outlined" compact onPress={() => openEvaluation(service, chat)} />
      )}
    </CardFooter>
  );
}

const styles = StyleSheet.create({
  facts: { marginTop: 10 },
  time: { lineHeight: 22 },
  notice: { marginHorizontal: 16, marginBottom: 16 },
});
