import Activity from 'lucide-react-native/icons/activity';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import CreditCard from 'lucide-react-native/icons/credit-card';
import SearchX from 'lucide-react-native/icons/search-x';
import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { type Result, SESSION_ENDED_CODES, success } from '../../trelliskit/request';
import { dateTimeOf, dateTimeText } from '../../trelliskit/rules/dates';
import { fieldsOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { maskIdNumber } from '../../trelliskit/rules/text';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { ErrorView, LoadingCanBack, MessageView } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useTimer } from '../../trelliskit/service/hooks';
import { Button, Card, Footer, type Icon, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { surgeryOperations } from '../operations';

const parseSurgery = recordParser({
  status: textOf,
  currentName: textOf,
  patientName: textOf,
  idNo: textOf,
  patientSn: textOf,
  deptName: textOf,
  bedNo: textOf,
  hospitalName: textOf,
});
type Surgery = ReturnType<typeof parseSurgery>;

const FINISHED_STATUS = '2';
/** The platform's error code for "no surgery found". It is not treated as a failure. */
const NO_SURGERY_CODE = '-1';

/**
 * Polling intervals in ms: `POLL_INTERVAL` after a successful response, and `RETRY_INTERVAL` after a failure or the
 * code `NO_SURGERY_CODE`.
 */
const POLL_INTERVAL = 30000;
const RETRY_INTERVAL = 120000;

interface SurgeryPollResult {
  surgery?: Surgery;
  loadedAtText: string;
  pollInterval: number;
}

async function loadSurgery({ launch, call }: Service): Promise<Result<SurgeryPollResult>> {
  const { pid, userId, app: appCode } = launch;
  const result = await call(
    surgeryOperations.operateStateUrl,
    { pid, userId, appCode },
    // Parse empty data as `undefined`, because the platform may send empty data when there is no surgery.
    { parse: raw => (Object.keys(fieldsOf(raw)).length ? parseSurgery(raw) : undefined) },
  );
  if (!result.ok && result.code !== NO_SURGERY_CODE) return result;
  const loadedAtText = dateTimeText(dateTimeOf(new Date()));
  if (!result.ok) return success({ loadedAtText, pollInterval: RETRY_INTERVAL });
  return success({ surgery: result.data, loadedAtText, pollInterval: POLL_INTERVAL });
}

/**
 * Shows the status of a member's surgery today, and polls until the surgery ends. If the member has no hospital card,
 * shows a prompt to bind a card instead.
 */
export function OperationStatePage() {
  const { service, launchText } = useService();
  useHeader({ title: '手术查询' });
  const hasNoCard = launchText('cardCount') !== '' && Number(launchText('cardCount')) === 0;
  if (!hasNoCard) return <SurgeryStatus />;
  return (
    <MessageView
      icon={CreditCard}
      title="绑定医疗卡后，即可获取您的手术信息，快去绑定吧！"
      action={<Button text="绑定医疗卡" kind="main" onPress={() => offerCardBinding(service)} />}
    />
  );
}

/** Offers to return to the host's home screen, where the user can bind a card. */
async function offerCardBinding({ service, showDialog }: Service) {
  const dialogOptions = {
    text: '请到“首页-绑定医疗卡”，完成绑卡后重试',
    buttons: ['取消', '返回首页'],
  } as const;
  if ((await showDialog(dialogOptions)) === 1) closeService(service);
}

function SurgeryStatus() {
  const { service, showError } = useService();
  const { data, failure, loading, reload } = useLoad(() => loadSurgery(service), []);
  const isFinished = data?.surgery?.status === FINISHED_STATUS;
  const isPollingStopped = isFinished || (!!failure && SESSION_ENDED_CODES.includes(failure.code));
  const pollInterval = failure ? RETRY_INTERVAL : data?.pollInterval;
  useTimer(reload, loading || isPollingStopped ? undefined : pollInterval, failure ?? data);
  const hasData = !!data;
  // `loading` must be a dependency. Two failures in a row can be the same object, and the second would then show no
  // toast.
  useEffect(() => {
    if (failure && hasData && !loading) showError(failure, '出错了，请稍后重试');
  }, [showError, failure, hasData, loading]);

  if (!data)
    return failure && !loading ? <ErrorView failure={failure} onRetry={reload} /> : <LoadingCanBack />;
  return (
    <View style={styles.page}>
      <ScrollPage>
        <SurgeryCard {...data} />
        <Text style={styles.note}>以上信息仅供参考，请以手术实际进行情况为准</Text>
      </ScrollPage>
      {!isFinished && (
        <Footer>
          {loading ? (
            <ActivityIndicator style={styles.spinner} accessibilityLabel="正在查询" />
          ) : (
            <Button text="查询最新状态" kind="main" wide onPress={reload} />
          )}
        </Footer>
      )}
    </View>
  );
}

const statusBadges: Record<string, { text: string; icon: Icon; color: string; background: string }> = {
  '0': { text: '术前准备', icon: ClipboardList, color: '#2F62C4', background: '#E4EDFC' },
  '1': { text: '手术中', icon: Activity, color: '#C73B3B', background: '#FBE3E3' },
  '2': { text: '已完成', icon: CircleCheck, color: '#237A1D', background: '#E0F2DE' },
};

function SurgeryCard({ surgery, loadedAtText }: SurgeryPollResult) {
  const { launch } = useService();
  const { currentName, patientName, idNo, patientSn } = surgery ?? parseSurgery(launch);
  const statusBadge = statusBadges[surgery?.status ?? ''];
  return (
    <Card style={styles.card}>
      <View style={styles.patient}>
        <Text style={styles.name}>{currentName || patientName}</Text>
        <Text style={styles.idNumber}>{maskIdNumber(idNo || patientSn)}</Text>
      </View>
      {statusBadge ? (
        <View style={styles.status} accessibilityLiveRegion="polite">
          <View style={[styles.circle, { backgroundColor: statusBadge.background }]}>
            <statusBadge.icon size={56} color={statusBadge.color} strokeWidth={1.8} />
          </View>
          <Text style={[styles.statusText, { color: statusBadge.color }]}>{statusBadge.text}</Text>
        </View>
      ) : (
        <View style={styles.status}>
          <View style={[styles.circle, { backgroundColor: colors.page }]}>
            <SearchX size={56} color={colors.hint} strokeWidth={1.5} />
          </View>
          <Text style={styles.noSurgeryText}>
            {'没有查询到就诊人的手术信息，\n请确定患者今天是否有手术安排'}
          </Text>
        </View>
      )}
      <Text style={styles.time}>{`更新时间  ${loadedAtText}`}</Text>
      {surgery && (
        <View style={styles.facts}>
          <LabelledText label="医院" value={surgery.hospitalName} />
          <View style={styles.row}>
            <LabelledText label="科室" value={surgery.deptName} />
            <LabelledText label="床号" value={surgery.bedNo} />
          </View>
        </View>
      )}
    </Card>
  );
}

const LabelledText = ({ label, value }: { label: string; value: string }) => (
  <Text style={styles.labelledText}>
    <Text style={styles.label}>{`${label}  `}</Text>
    {value}
  </Text>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { padding: 20 },
  patient: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: { maxWidth: '100%', fontSize: 20, lineHeight: 30, fontWeight: '600' },
  idNumber: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  status: { alignItems: 'center', paddingTop: 20, gap: 16 },
  circle: {
    width: 148,
    height: 148,
    borderRadius: 74,
    borderWidth: 20,
    borderColor: 'rgba(255, 255, 255, 0.6)',
    alignItems: 'center',
    justifyContent: 'center',
  },
  statusText: { fontSize: 34, lineHeight: 44, fontWeight: '700' },
  noSurgeryText: { fontSize: 16, lineHeight: 25, color: colors.tertiaryText, textAlign: 'center' },
  time: { paddingTop: 6, fontSize: 15, lineHeight: 22, color: colors.tertiaryText, textAlign: 'center' },
  facts: { marginTop: 20, paddingTop: 16, gap: 10, borderTopWidth: 1, borderColor: colors.line },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 16 },
  labelledText: { flexShrink: 1, fontSize: 16, lineHeight: 24 },
  label: { fontSize: 15, color: colors.tertiaryText },
  note: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText, textAlign: 'center' },
  spinner: { height: 48 },
});
