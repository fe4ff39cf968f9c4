import { StyleSheet } from 'react-native';
import type { ConfirmationStatus } from '../../trelliskit/payment/bill';
import { ConfirmingNotice, TooLateNotice } from '../../trelliskit/payment/notices';
import { numberOf, recordParser } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { Button, Card, Tag } from '../../trelliskit/views';
import { Countdown } from '../../trelliskit/views/countdown';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { openEvaluation } from '../../trelliskit/with-host/chat';
import { consultOperations } from '../operations';
import { type ConsultDetail, ConsultOrderStatus, NOT_PAID_IN_TIME, startTimeOf, statusTagOf } from './order';

interface StatusCardProps {
  visit: ConsultDetail;
  /** The consultation's time, such as "2026-12-25 下午14:00-14:30". It is passed to the host's rating page. */
  time: string;
  paymentStatus: ConfirmationStatus;
  /** Called when the payment deadline passes. */
  onTimeout(): void;
}

export function StatusCard({ visit, time, paymentStatus, onTimeout }: StatusCardProps) {
  const [statusText, color] = statusTagOf(visit.status);
  const reason = cancelReasonOf(visit);
  return (
    <Card style={styles.card}>
      <Tag text={statusText} color={color} />
      {!!reason && <Text style={styles.text}>{reason}</Text>}
      <Guidance visit={visit} time={time} onTimeout={onTimeout} />
      {paymentStatus === 'tooLate' && <TooLateNotice />}
    </Card>
  );
}

const cancelReasons: Record<string, string> = {
  '-540': '医生取消',
  '-500': '用户取消预约',
  '-520': '取消预约单',
  '-530': '未在规定时间内就诊',
  '-550': '未在规定时间内就诊',
};

/** Returns why a consultation was cancelled or missed, or `undefined` for any other status. */
const cancelReasonOf = ({ status, statusOther }: ConsultDetail) =>
  status === ConsultOrderStatus.Cancelled && statusOther === NOT_PAID_IN_TIME
    ? '未在规定时间内完成支付'
    : cancelReasons[status];

function Guidance({ visit, time, onTimeout }: Omit<StatusCardProps, 'paymentStatus'>) {
  const service = useService();
  const { primary } = usePalette();
  const { status, payOutTimeInt, furthConsultOrderId } = visit;
  switch (status) {
    case ConsultOrderStatus.Unpaid:
      return (
        payOutTimeInt !== undefined && (
          <Countdown
            key={payOutTimeInt}
            seconds={payOutTimeInt}
            prefix="请在 "
            suffix=" 内完成支付，超时系统将自动取消"
            onEnd={onTimeout}
          />
        )
      );
    case ConsultOrderStatus.Confirming:
      return <ConfirmingNotice />;
    case ConsultOrderStatus.Booked:
      return <Text style={{ color: primary }}>为避免过号，请及时报到排队候诊</Text>;
    case ConsultOrderStatus.CheckedIn:
      return <QueuePosition furthConsultOrderId={furthConsultOrderId} />;
    case ConsultOrderStatus.InProgress:
      return !!startTimeOf(visit) && <Text>{`视频问诊开始时间 ${startTimeOf(visit)}`}</Text>;
    case ConsultOrderStatus.Done:
      return (
        <Button
          text="去评价"
          kind="outlined"
          onPress={() =>
            openEvaluation(service, {
              ...visit.received,
              scheduleStr: time,
              consultBillId: furthConsultOrderId,
            })
          }
        />
      );
    default:
      return null;
  }
}

function QueuePosition({ furthConsultOrderId }: { furthConsultOrderId: string }) {
  const { launch, call } = useService();
  const { primary } = usePalette();
  const queue = useLoad(() => {
    const { userId, hospitalNo, app } = launch;
    const fields = { furthConsultOrderId, pUserId: userId, hospitalNo, app };
    return call(consultOperations.Getsurplusnoticescount, fields, {
      parse: recordParser({ waitCount: numberOf }),
    });
  }, []);
  const waitCount = queue.data?.waitCount;
  if (waitCount === undefined) return <Text style={styles.text}>候诊中</Text>;
  if (waitCount <= 0) return <Text>候诊中 医生即将发起视频</Text>;
  return (
    <Text>
      {'候诊中  前面还有 '}
      <Text style={[styles.queueCount, { color: primary }]}>{waitCount}</Text>
      {' 人等候'}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'flex-start', gap: 10 },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  queueCount: { fontSize: 22, fontWeight: 'bold' },
});
