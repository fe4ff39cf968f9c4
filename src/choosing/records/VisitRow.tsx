import HousePlus from 'lucide-react-native/icons/house-plus';
import { View } from 'react-native';
import { SelectionMark } from '../../trelliskit/form/selectionMarks';
import { useService } from '../../trelliskit/service';
import { Card, Tag } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { visitTypeColorOf } from '../../visits';
import { isStaff, showsHospitalNames } from '../rules';
import type { SelectableRecord } from './selectableRecord';

interface VisitRowProps {
  visit: SelectableRecord;
  isSelected: boolean;
  /** Toggles the visit's selection. Omitted if visits cannot be selected. */
  onToggle?(): void;
  /** Opens the visit. Omitted if the list doesn't open visits. */
  onOpen?(): void;
  /** Whether to show the number of documents of each type. */
  showsDocumentCounts?: boolean;
}

export function VisitRow({ visit, isSelected, onToggle, onOpen, showsDocumentCounts }: VisitRowProps) {
  const service = useService();
  const themed = useRowStyles();
  const { primary } = usePalette();
  const { startDateTime, visitDept, visiteTypeName, diagnosis, hospitalName } = visit;
  return (
    <View style={themed.row}>
      {onToggle && (
        <Pressable
          style={themed.iconColumn}
          onPress={onToggle}
          accessibilityRole="checkbox"
          accessibilityState={{ checked: isSelected }}
          accessibilityLabel={`选择 ${startDateTime} ${visitDept} ${diagnosis}`}
        >
          <SelectionMark selected={isSelected} isRoundCheckbox />
        </Pressable>
      )}
      {isStaff(service) && (
        <View style={themed.iconColumn}>
          <HousePlus size={22} color={primary} />
        </View>
      )}
      <Card style={[themed.card, isSelected && themed.selectedCard]} onPress={onOpen}>
        {showsHospitalNames(service) && !!hospitalName && <Text style={themed.hospital}>{hospitalName}</Text>}
        <View style={themed.titleRow}>
          <Text style={themed.title}>{[startDateTime, visitDept].filter(Boolean).join(' ')}</Text>
          {!!visiteTypeName && <Tag text={visiteTypeName} color={visitTypeColorOf(visiteTypeName)} />}
        </View>
        <Text style={themed.diagnosis}>{diagnosis || '暂无诊断结果'}</Text>
        {showsDocumentCounts && visit.diagnosisArray.length > 0 && (
          <View style={themed.labels}>
            {visit.diagnosisArray.map(label => (
              <Tag key={label} text={label} />
            ))}
          </View>
        )}
      </Card>
    </View>
  );
}

const useRowStyles = themedStyles(({ primary, tint }) => ({
  row: { flexDirection: 'row' },
  iconColumn: { width: 48, marginLeft: -16, alignItems: 'center', justifyContent: 'center' },
  card: { flex: 1, paddingVertical: 13, borderWidth: 1, borderColor: colors.card },
  selectedCard: { borderColor: primary, backgroundColor: tint },
  hospital: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  title: { flex: 1, fontSize: 16, lineHeight: 23, fontWeight: '600' },
  diagnosis: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 6 },
}));
