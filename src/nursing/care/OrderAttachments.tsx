import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { useOpenVisit } from '../../choosing';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { isShown } from '../apply/questionnaires';
import type { NursingOrderDetail } from './order';

type Visit = NursingOrderDetail['records'][number];

/** The `sourceModule` code that opens medical records for viewing only, so that the user can't select them. */
const VIEW_ONLY = '2';

type HealthPage = 'HealthBloodPressureRecord' | 'HealthBloodSugarRecord' | 'HealthTemperatureRecord';
const healthPages: Readonly<Record<string, HealthPage | undefined>> = {
  '1': 'HealthBloodPressureRecord',
  '2': 'HealthBloodSugarRecord',
  '3': 'HealthTemperatureRecord',
};

/** Lists an order's attachments: questionnaires, hospital visits, measurements and the nursing assessment. */
export function OrderAttachments({ order }: { order: NursingOrderDetail }) {
  const navigate = useNavigate();
  const openVisit = useOpenVisit({ pid: order.pid, sourceModule: VIEW_ONLY });
  const openPictures = useOpenPictures();
  const { pid, patientName: name, assess: assessment } = order;
  const questionnaireRows = order.questionAttachVos
    .filter(isShown)
    .map(({ questionTitle: title, attachUrl: url }) => ({
      text: title,
      onPress: () => navigate('Questionnaire', { title, url, filled: true, done() {} }),
    }));
  const visitRows = order.records.map((visit, index) => ({
    label: index ? '' : '关联病历',
    text: visitText(visit),
    onPress: () =>
      openVisit({
        ...visit,
        furthConsultOrderId: visit.attachConsultOrderId || visit.furthConsultOrderId,
      }),
  }));
  const measurementRows = order.healthRecordList.map(({ msg, type }, index) => {
    const page = healthPages[type];
    return {
      label: index ? '' : '关联健康记录',
      text: msg,
      onPress: page && (() => navigate(page, { pid, name })),
    };
  });
  const attachmentRows: AttachmentRowProps[] = [...questionnaireRows, ...visitRows, ...measurementRows];
  if (!attachmentRows.length && !assessment) return null;
  return (
    <Card style={styles.card}>
      {attachmentRows.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same text
        <AttachmentRow key={index} {...row} />
      ))}
      {assessment && (
        <View style={styles.assessment}>
          <AttachmentRow
            label="关联护理服务评估单"
            text={[assessment.inpNo && `住院号 ${assessment.inpNo}`, withoutSeconds(assessment.createTime)]
              .filter(Boolean)
              .join('  ')}
          />
          <PhotoGrid
            photos={assessment.pictures}
            onOpen={index => openPictures(assessment.pictures, index)}
          />
        </View>
      )}
    </Card>
  );
}

/** Labels for the visit types in nursing orders, whose code for an emergency differs from that in visit lists. */
const visitTypeLabels = new Map(Object.entries({ 1: '住院', 2: '体检', 4: '急诊' }));

function visitText({ visitType, deptName, diagnosis, visitTime }: Visit) {
  const typeAndDept = [visitType && (visitTypeLabels.get(visitType) ?? '门诊'), deptName]
    .filter(Boolean)
    .join('-');
  return `${typeAndDept}\n${diagnosis || '暂无诊断'}    ${withoutSeconds(visitTime)}`;
}

interface AttachmentRowProps {
  /** The heading of a group of rows, set only on the group's first row. */
  label?: string;
  text: string;
  onPress?(): void;
}

function AttachmentRow({ label, text, onPress }: AttachmentRowProps) {
  const { primary } = usePalette();
  return (
    <Pressable
      style={styles.attachment}
      onPress={onPress}
      disabled={!onPress}
      accessibilityRole={onPress && 'button'}
    >
      <View style={styles.texts}>
        {!!label && <Text style={styles.label}>{label}</Text>}
        <Text style={[styles.text, { color: primary }]}>{text}</Text>
      </View>
      {onPress && <ChevronRight size={18} color={colors.arrow} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  attachment: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  texts: { flex: 1, gap: 2 },
  label: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  text: { fontSize: 15, lineHeight: 22 },
  assessment: { paddingBottom: 12 },
});
