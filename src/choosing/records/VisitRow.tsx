import HousePlus from 'lucide-react-native/icons/house-plus';
import { View } from 'react-native';
import { SelectionMark } from '../../trelliskit/form/marks';
import { useService } from '../../trelliskit/service';
import { Card, Tag } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { colorOfVisit } from '../../visits';
import { isStaff, namesHospitals } from '../rules';
import type { RecordChoice } from './choice';

interface VisitRowProps {
  visit: RecordChoice;
  ticked: boolean;
  /** Toggles the visit's selection. Omitted if visits cannot be selected. */
  tick?(): void;
  /** Opens the visit. Used when `tick` is not set. */
  open(): void;
  /** Whether to show the number of documents of each type. */
  labelled?: boolean;
}

/** A row for one visit. A tap either ticks or opens the visit. */
export function VisitRow({ visit, ticked, tick, open, labelled }: VisitRowProps) {
  const service = useService();
  const themed = useRowStyles();
  const { primary } = usePalette();
  const { startDateTime, visitDept, visiteTypeName, diagnosis, hospitalName } = visit;
  return (
    <Pressable
      style={themed.row}
      onPress={tick ?? open}
      accessibilityRole={tick ? 'checkbox' : 'button'}
      accessibilityState={tick && { checked: ticked }}
      accessibilityLabel={tick && `选择 ${startDateTime} ${visitDept} ${diagnosis}`}
    >
      {tick && (
        <View style={themed.strip}>
          <SelectionMark selected={ticked} tick />
        </View>
      )}
      {isStaff(service) && (
        <View style={themed.strip}>
          <HousePlus size={22} color={primary} />
        </View>
      )}
      <Card style={[themed.card, ticked && themed.ticked]}>
        {namesHospitals(service) && !!hospitalName && <Text style={themed.note}>{hospitalName}</Text>}
        <View style={themed.line}>
          <Text style={themed.title}>{[startDateTime, visitDept].filter(Boolean).join(' ')}</Text>
          {!!visiteTypeName && <Tag text={visiteTypeName} color={colorOfVisit(visiteTypeName)} />}
        </View>
        <Text style={themed.text}>{diagnosis || '暂无诊断结果'}</Text>
        {labelled && visit.diagnosisArray.length > 0 && (
          <View style={themed.labels}>
            {visit.diagnosisArray.map(label => (
              <Tag key={label} text={label} />
            ))}
          </View>
        )}
      </Card>
    </Pressable>
  );
}

const useRowStyles = themedStyles(({ primary, tint }) => ({
  row: { flexDirection: 'row' },
  strip: { width: 48, marginLeft: -16, alignItems: 'center', justifyContent: 'center' },
  card: { flex: 1, paddingVertical: 13, borderWidth: 1, borderColor: colors.card },
  ticked: { borderColor: primary, backgroundColor: tint },
  note: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  title: { flex: 1, fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 6 },
}));
