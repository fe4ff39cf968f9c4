import FileText from 'lucide-react-native/icons/file-text';
import { StyleSheet, View } from 'react-native';
import { nonEmptyReportsOf } from '../../reports';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import { orderOperations } from '../operations';

const sectionTitles = {
  complaint: '主诉',
  hpi: '现病史',
  anamnesis: '既往病史',
  allergicHistory: '过敏史',
  diagnosis: '诊断',
  suggest: '建议',
  other: '其他',
};

function parseSections(raw: unknown) {
  const [record = {}] = nonEmptyReportsOf(raw);
  return Object.entries(sectionTitles)
    .map(([field, title]) => ({
      title,
      content: field === 'diagnosis' ? diagnosisOf(record[field]) : textOf(record[field]),
    }))
    .filter(({ content }) => content);
}

/** Shows the medical record that the doctor wrote for an online visit. */
export function MedicineRecordPage({ route }: ScreenProps<'MedicineRecordPage'>) {
  const { launchText, call } = useService();
  const visit = route.params?.visitItem;
  const medicalRecordId = visit ? textOf(fieldsOf(visit).medicalRecordId) : launchText('medicalRecordId');
  const { primary } = usePalette();
  useHeader({ title: '查看病历' });
  const record = useLoad(
    () => call(orderOperations.nrGetmedicalrecord, { medicalRecordId }, { parse: parseSections }),
    [medicalRecordId],
  );
  return (
    <Loaded load={record} emptyView={<EmptyView icon={FileText} title="暂无病历详情" />}>
      {sections => (
        <ScrollPage load={record}>
          <Card style={styles.card}>
            {sections.map(({ title, content }) => (
              <View key={title} style={styles.section}>
                <Text style={[styles.title, { color: primary }]}>{title}</Text>
                <Text style={styles.content}>{content}</Text>
              </View>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  section: { flexDirection: 'row', gap: 12, paddingVertical: 12 },
  title: { width: 66, fontSize: 15, lineHeight: 24, fontWeight: '600' },
  content: { flex: 1, fontSize: 16, lineHeight: 24 },
});
