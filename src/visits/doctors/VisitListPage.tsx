import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { StyleSheet, View } from 'react-native';
import { memberOperations } from '../../patients';
import { type Fields, fieldsOf, numberOf } from '../../trelliskit/rules/json';
import { visitDateText, visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, Tag, tagColors } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { documentKindsOf, parseVisit, type VisitSummary, visitTypeColorOf } from '../visit';

/** The kind of document whose button has no label and shows only the number of documents. */
const UNLABELLED_KIND = 'tags';

/** Lists a member's visits to one doctor. */
export function VisitListPage({ route }: ScreenProps<'VisitListPage'>) {
  const { launch, call, host } = useService();
  const { pid, doctorId, hospitalNo } = route.params;
  useHeader({ title: '就诊视图' });
  const visits = usePages(pageNum => {
    host.send('sendShareParms', { ...route.params });
    const { app, userId } = launch;
    const fields = { app, userId, pid, doctorId, hospitalNo, pageNum, pageSize: 10 };
    return call(memberOperations.DoctorVisitList, fields, { parse: pageParser(fieldsOf) });
  }, []);
  const emptyContent = <EmptyView icon={CalendarDays} title="暂无就诊记录" />;
  return <PageList pages={visits} renderRow={renderVisit} emptyView={emptyContent} />;
}

const renderVisit = (rawVisit: Fields) => <VisitRow rawVisit={rawVisit} />;

/** Returns a visit's first and last date, such as "2026.08.11-2026.08.19", or one date if they are the same. */
function periodTextOf({ startDateTime, endDateTime }: VisitSummary): string {
  const start = visitDateText(startDateTime) || '暂无日期';
  const end = visitDateText(endDateTime) || '暂无日期';
  return start === end ? start : `${start}-${end}`;
}

function VisitRow({ rawVisit }: { rawVisit: Fields }) {
  const navigate = useNavigate();
  const visit = parseVisit(rawVisit);
  const { visitType, diagnosis, doctorName, visitDept, hospitalName, hospitalNo, patientId, visitId } = visit;
  const openReports = (reportType: string, count: string) =>
    navigate('Scanreport', { query: { hospitalNo, patientId, visitId, reportType }, total: numberOf(count) });
  const visitTypeName = visitTypeLabelOf(visitType, '其他');
  const doctorText = doctorName ? `${doctorName}医生` : '暂无医生';
  const documentKinds = documentKindsOf(visit);
  return (
    <Card style={styles.card}>
      <Pressable
        style={styles.visit}
        onPress={() => navigate('VisitRecord', { visit: rawVisit })}
        accessibilityRole="button"
      >
        <View style={styles.row}>
          <Text style={styles.date}>{periodTextOf(visit)}</Text>
          <Tag text={visitTypeName} color={visitTypeColorOf(visitTypeName)} />
        </View>
        {!!diagnosis && <Text style={styles.diagnosis}>{diagnosis}</Text>}
        <Text style={styles.doctor}>
          {[doctorText, visitDept || '暂无科室', hospitalName || '暂无医院'].join('/')}
        </Text>
      </Pressable>
      {documentKinds.length > 0 && (
        <View style={styles.kinds}>
          {documentKinds.map(({ kind, label: kindLabel, reportTypeCode = '-1', count }, index) => (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: a kind may appear twice
              key={index}
              style={styles.kind}
              hitSlop={4}
              onPress={() => openReports(reportTypeCode, count)}
              accessibilityRole="button"
            >
              {kind !== UNLABELLED_KIND && <Text style={styles.kindText}>{kindLabel}</Text>}
              <Text style={styles.count}>{count}</Text>
            </Pressable>
          ))}
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { padding: 0, paddingBottom: 6 },
  visit: { padding: 16, paddingBottom: 10, gap: 4 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  date: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  diagnosis: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  doctor: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  kinds: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16, paddingBottom: 10 },
  kind: {
    minHeight: 36,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  kindText: { fontSize: 15 },
  count: { fontSize: 15, fontWeight: '600', color: tagColors.blue[1] },
});
