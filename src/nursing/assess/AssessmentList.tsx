import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import { StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../../patients';
import { PhotoGrid } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { usePalette } from '../../trelliskit/views/theme';
import { nursingOperations } from '../operations';
import { type AssessmentRecord, parseAssessmentRecord } from './record';

interface AssessmentListProps {
  patient: MemberInfo;
  /** Called with the chosen assessment. Omitted in read-only lists. */
  onSelect?(record: AssessmentRecord): void;
  selectedRecord?: AssessmentRecord;
  emptyText: string;
}

/** Lists the assessments that the hospital's nurses have made of a patient. */
export function AssessmentList({ patient, onSelect, selectedRecord, emptyText }: AssessmentListProps) {
  const { call } = useService();
  const navigate = useNavigate();
  const { primary } = usePalette();
  const { name: patientName, patientSn: idNo, pid } = patient;
  const records = usePages(
    async pageNum => {
      // Skip the request if the patient has no identity number. A search by name alone could return another patient's
      // assessments.
      if (!idNo) return success({ rows: [] });
      const operation = onSelect ? nursingOperations.Queryassesslistbypatinet : nursingOperations.NurseList;
      const pageSize = onSelect ? '20' : 10;
      const fields = { pageNum, pageSize, patientName, idNo };
      return call(operation, fields, { parse: pageParser(parseAssessmentRecord) });
    },
    [pid],
  );
  return (
    <PageList
      pages={records}
      emptyView={<EmptyView icon={FileText} title={emptyText} />}
      renderRow={record => (
        <Card>
          <Fact label="住院号:">{record.inpNo}</Fact>
          <Fact label="上传时间:">{withoutSeconds(record.createTime)}</Fact>
          {record.estimateSheet.length > 0 && (
            <View style={styles.pictures}>
              <PhotoGrid
                photos={record.estimateSheet}
                // On iOS, `useOpenPictures` would open the host's picture viewer instead.
                onOpen={index =>
                  navigate('PreviewPicturePage', { pictures: record.estimateSheet, at: index })
                }
                tileSize={60}
              />
            </View>
          )}
          {onSelect && (
            <View style={styles.selectRow}>
              {record.assessId === selectedRecord?.assessId && <CircleCheck size={22} color={primary} />}
              <Button text="选择" kind="outlined" onPress={() => onSelect(record)} />
            </View>
          )}
        </Card>
      )}
    />
  );
}

const styles = StyleSheet.create({
  pictures: { marginTop: 8 },
  selectRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    marginTop: 8,
  },
});
