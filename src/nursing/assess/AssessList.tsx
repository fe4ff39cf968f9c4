import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import { StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../../patients';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { success } from '../../trelliskit/request';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { usePalette } from '../../trelliskit/views/theme';
import { nursing } from '../operations';
import { type AssessRecord, readAssessRecord } from './record';

interface AssessListProps {
  patient: MemberInfo;
  /** Called with the chosen assessment. Omitted in read-only lists. */
  choose?(record: AssessRecord): void;
  selected?: AssessRecord;
  none: string;
}

/** Lists the assessments that the hospital's nurses have made of a patient. */
export function AssessList({ patient, choose, selected, none }: AssessListProps) {
  const { call } = useService();
  const openPictures = useOpenPictures();
  const { primary } = usePalette();
  const { name: patientName, patientSn: idNo, pid } = patient;
  const records = usePages(
    async pageNum => {
      // Skip the request if the patient has no identity number. A search by name alone could return another patient's
      // assessments.
      if (!idNo) return success({ rows: [] });
      const [asked, pageSize] = choose ? [nursing.Queryassesslistbypatinet, '20'] : [nursing.NurseList, 10];
      const fields = { pageNum, pageSize, patientName, idNo };
      return call(asked, fields, { parse: pageParser(readAssessRecord) });
    },
    [pid],
  );
  return (
    <PageList
      pages={records}
      empty={<EmptyView icon={FileText} title={none} />}
      renderRow={record => (
        <Card>
          <Fact label="住院号:">{record.inpNo}</Fact>
          <Fact label="上传时间:">{withoutSeconds(record.createTime)}</Fact>
          {record.estimateSheet.length > 0 && (
            <View style={styles.pictures}>
              <PhotoGrid
                photos={record.estimateSheet}
                onOpen={index => openPictures(record.estimateSheet, index)}
                size={60}
              />
            </View>
          )}
          {choose && (
            <View style={styles.choose}>
              {record.assessId === selected?.assessId && <CircleCheck size={22} color={primary} />}
              <Button text="选择" kind="chosen" onPress={() => choose(record)} />
            </View>
          )}
        </Card>
      )}
    />
  );
}

const styles = StyleSheet.create({
  pictures: { marginTop: 8 },
  choose: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 12, marginTop: 8 },
});
