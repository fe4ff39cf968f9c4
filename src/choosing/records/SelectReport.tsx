import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { canSelectRecords, getReportNameWithReportType, reportTitleOf } from '../../reports';
import { SelectionMark } from '../../trelliskit/form/selectionMarks';
import { parseJson } from '../../trelliskit/rules/json';
import { failWithoutData, UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import { visitPeriodText, visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Heading, SummaryCard } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { ONLINE_CONSULTATION_SOURCE, OWN_RECORD_SOURCE } from './tabs';
import { useRecordSelection } from './useRecordSelection';
import { loadVisit, type VisitDetail, type VisitDocument, type VisitQuery } from './visitReports';

/**
 * Lists a visit's documents by report type. The user can view the documents or, when the screen is opened as a picker,
 * select some to attach.
 */
export function SelectReport({ route }: ScreenProps<'SelectReport' | 'InternetSelectReport'>) {
  const { service, launch, launchText } = useService();
  const { visit = parseJson<VisitQuery>(launch.rowData), sourceModule = launchText('sourceModule') } =
    route.params ?? {};
  const isOnlineVisit = route.name === 'InternetSelectReport';
  const navigate = useNavigate();
  const detail = useLoad(async () => {
    if (!visit) return UNREADABLE_RESPONSE;
    return failWithoutData(
      await loadVisit(
        service,
        isOnlineVisit ? { ...visit, treatmentPlat: ONLINE_CONSULTATION_SOURCE } : visit,
      ),
    );
  }, []);
  const documents = detail.data?.groups.flatMap(({ docIndexs }) => docIndexs) ?? [];
  const canSelect = canSelectRecords(service, sourceModule, route.name);
  const { isSelected, toggleRecord, sendRecords } = useRecordSelection<VisitDocument>(
    'reportRecord',
    sourceModule,
  );
  useHeader({
    title: '就诊详情',
    rightButton:
      canSelect && (isOnlineVisit || documents.length)
        ? ['确定', () => sendRecords(documents.filter(isSelected))]
        : undefined,
    isRightButtonBold: true,
  });

  const openDocument = (index: number) => {
    // For documents that the patient uploaded, the viewer needs the `hospitalNo` from the launch parameters.
    const records = documents.map(document =>
      document.treatmentPlat === OWN_RECORD_SOURCE
        ? { ...document, hospitalNo: launchText('hospitalNo') }
        : document,
    );
    navigate('Scanreport', { records, index, sourceModule });
  };

  return (
    <Loaded load={detail}>
      {loadedVisit => (
        <ScrollPage>
          <VisitFacts visit={loadedVisit} />
          {loadedVisit.groups.map(({ reportType, docIndexs }) => (
            <Card key={reportType}>
              <Heading text={getReportNameWithReportType(reportType) || '其他'} />
              {docIndexs.map((document, index) => (
                <ReportRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: documents may share an ID
                  key={index}
                  name={reportTitleOf(document)}
                  isSelected={isSelected(document)}
                  onToggle={canSelect ? () => toggleRecord(document) : undefined}
                  onPress={() => openDocument(documents.indexOf(document))}
                />
              ))}
            </Card>
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}

function VisitFacts({ visit }: { visit: VisitDetail }) {
  const { visitType, visitDept, hospitalName, doctorName, eduationTitle, diagnosis, common } = visit;
  return (
    <SummaryCard
      facts={[
        ['就诊类型', [visitTypeLabelOf(visitType, '急诊'), visitDept].filter(Boolean).join(' - ')],
        ['就诊日期', visitPeriodText(visit)],
        ['就诊医院', hospitalName],
        ['就诊医生', [doctorName, eduationTitle].filter(Boolean).join(' / ')],
        ['诊断结果', diagnosis || '暂无诊断结果', true],
        ['备注', common],
      ]}
    />
  );
}

interface ReportRowProps {
  name: string;
  isSelected: boolean;
  onToggle?(): void;
  onPress(): void;
}

function ReportRow({ name, isSelected, onToggle, onPress }: ReportRowProps) {
  return (
    <View style={styles.row}>
      {onToggle && (
        <Pressable
          style={styles.checkbox}
          onPress={onToggle}
          accessibilityRole="checkbox"
          accessibilityState={{ checked: isSelected }}
          accessibilityLabel={`选择 ${name}`}
        >
          <SelectionMark selected={isSelected} isRoundCheckbox />
        </Pressable>
      )}
      <Pressable style={styles.report} onPress={onPress} accessibilityRole="button">
        <Text style={styles.name}>{name}</Text>
        <ChevronRight size={18} color={colors.arrow} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderTopWidth: 1, borderColor: colors.line },
  checkbox: { width: 44, marginLeft: -8, alignItems: 'center', justifyContent: 'center' },
  report: { flex: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  name: { flex: 1, fontSize: 16, lineHeight: 23 },
});
