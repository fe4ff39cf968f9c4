import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Plus from 'lucide-react-native/icons/plus';
import { StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../../patients';
import { visitPeriodText, visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Tag, tagColors } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { visitTypeColorOf } from '../../visits';
import { doctorText, type ListedRecord } from '../record';
import { loadRecords } from '../recordList';
import { type PendingUploads, uploadStatusText, useUploads } from '../uploads';

/** Lists the medical records that the user has created for a member, with a button for creating another. */
export function PatientEmrList({ patient }: { patient: MemberInfo }) {
  const service = useService();
  const { pid } = patient;
  const navigate = useNavigate();
  const uploads = useUploads();
  const recordPages = usePages(pageNo => loadRecords(service, pid, pageNo), [pid]);

  const renderCreateButton = (wide: boolean) => (
    <Button
      text="新病历"
      icon={Plus}
      kind="main"
      wide={wide}
      disabled={Object.values(uploads).some(
        ({ isUploading, newRecordPid }) => isUploading && newRecordPid === pid,
      )}
      onPress={() =>
        navigate('CreateNewEmrPage', {
          patient,
          olderRecordIds: recordPages.rows?.map(({ visitId }) => visitId),
        })
      }
    />
  );
  // An empty list shows the button in its empty view.
  const hasHeader = recordPages.rows ? recordPages.rows.length > 0 : !!recordPages.failure;
  return (
    <PageList
      pages={recordPages}
      header={hasHeader ? renderCreateButton(true) : undefined}
      renderRow={record => (
        <RecordCard
          record={record}
          pendingUploads={uploads[record.visitId]}
          onPress={() => navigate('SCMrVisitRecordPage', { patient, record })}
        />
      )}
      emptyView={<EmptyView icon={ClipboardList} title="暂无自建病历" action={renderCreateButton(false)} />}
    />
  );
}

interface RecordCardProps {
  record: ListedRecord;
  pendingUploads?: PendingUploads;
  onPress(): void;
}

function RecordCard({ record, pendingUploads, onPress }: RecordCardProps) {
  const visitTypeText = visitTypeLabelOf(record.visitType, '其他');
  return (
    <Card onPress={onPress} style={[styles.card, pendingUploads && styles.cardWithUploads]}>
      <View style={styles.header}>
        <Text style={styles.time}>{visitPeriodText(record)}</Text>
        <Tag text={visitTypeText} color={visitTypeColorOf(visitTypeText)} />
      </View>
      <Text style={styles.diagnosis}>{record.diagnosis}</Text>
      <Text style={styles.doctor}>{doctorText(record)}</Text>
      {record.listReport.length > 0 && (
        <View style={styles.counts}>
          {record.listReport.map(({ reportTypeName, reportCount = 0 }) => (
            <Text key={reportTypeName} style={styles.count}>
              {`${reportTypeName} `}
              <Text style={styles.number}>{reportCount}</Text>
            </Text>
          ))}
        </View>
      )}
      {pendingUploads && (
        <Text style={styles.uploadStatus} accessibilityLiveRegion="polite">
          {uploadStatusText(pendingUploads)}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 2 },
  cardWithUploads: { backgroundColor: '#DCDFE3' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  time: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  diagnosis: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  doctor: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 },
  count: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 18,
    color: colors.secondaryText,
    backgroundColor: '#EFF0F3',
  },
  number: { fontSize: 13, fontWeight: '600', color: tagColors.blue[1] },
  uploadStatus: {
    alignSelf: 'flex-end',
    marginTop: 4,
    paddingHorizontal: 16,
    paddingVertical: 5,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 18,
    color: '#FFFFFF',
    backgroundColor: '#282828',
  },
});
