import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { useOpenVisit } from '../../choosing';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { visitTypeLabel } from '../../trelliskit/rules/visit';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { isShown } from '../apply/questionnaires';
import type { NursingOrderDetail } from './order';

type Visit = NursingOrderDetail['records'][number];

/** The `sourceModule` code that opens medical records for viewing only, so that the user can't select them. */
const LOOKS = '2';

type HealthPage = 'HealthBloodPressureRecord' | 'HealthBloodSugarRecord' | 'HealthTemperatureRecord';
const healthPages: Readonly<Record<string, HealthPage | undefined>> = {
  '1': 'HealthBloodPressureRecord',
  '2': 'HealthBloodSugarRecord',
  '3': 'HealthTemperatureRecord',
};

/** Lists an order's attachments: questionnaires, hospital visits, measurements and the nursing assessment. */
export function SentAlong({ order }: { order: NursingOrderDetail }) {
  const navigate = useNavigate();
  const openVisit = useOpenVisit({ pid: order.pid, sourceModule: LOOKS });
  const openPictures = useOpenPictures();
  const { pid, patientName: name, assess } = order;
  const sent: SentProps[] = [
    ...order.questionAttachVos.filter(isShown).map(({ questionTitle: title, attachUrl: address }) => ({
      text: title,
      onPress: () => navigate('Questionnaire', { title, address, filled: true, done() {} }),
    })),
    ...order.records.map((visit, index) => ({
      label: index ? '' : '关联病历',
      text: visitText(visit),
      onPress: () =>
        openVisit({
          ...visit,
          furthConsultOrderId: visit.attachConsultOrderId || visit.furthConsultOrderId,
        }),
    })),
    ...order.healthRecordList.map(({ msg, type }, index) => {
      const page = healthPages[type];
      return {
        label: index ? '' : '关联健康记录',
        text: msg,
        onPress: page && (() => navigate(page, { pid, name })),
      };
    }),
  ];
  if (!sent.length && !assess) return null;
  return (
    <Card style={styles.card}>
      {sent.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same text
        <Sent key={index} {...row} />
      ))}
      {assess && (
        <View style={styles.assess}>
          <Sent
            label="关联护理服务评估单"
            text={[assess.inpNo && `住院号 ${assess.inpNo}`, withoutSeconds(assess.createTime)]
              .filter(Boolean)
              .join('  ')}
          />
          <PhotoGrid photos={assess.pictures} onOpen={index => openPictures(assess.pictures, index)} />
        </View>
      )}
    </Card>
  );
}

function visitText({ visitType, deptName, diagnosis, visitTime }: Visit) {
  return `${[visitTypeLabel(visitType), deptName].filter(Boolean).join('-')}\n${diagnosis || '暂无诊断'}    ${withoutSeconds(visitTime)}`;
}

interface SentProps {
  /** The heading of a group of rows, set only on the group's first row. */
  label?: string;
  text: string;
  onPress?(): void;
}

function Sent({ label, text, onPress }: SentProps) {
  const { primary } = usePalette();
  return (
    <Pressable
      style={styles.sent}
      onPress={onPress}
      disabled={!onPress}
      accessibilityRole={onPress && 'button'}
    >
      <View style={styles.words}>
        {!!label && <Text style={styles.label}>{label}</Text>}
        <Text style={[styles.text, { color: primary }]}>{text}</Text>
      </View>
      {onPress && <ChevronRight size={18} color={colors.arrow} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  sent: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  words: { flex: 1, gap: 2 },
  label: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  text: { fontSize: 15, lineHeight: 22 },
  assess: { paddingBottom: 12 },
});
