import HousePlus from 'lucide-react-native/icons/house-plus';
import { Pressable, View } from 'react-native';
import { Mark } from '../../trelliskit/form/marks';
import { useOpen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card, Tag } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { colorOfVisit } from '../../visits';
import { isConsulting, isStaff, namesHospitals } from '../rules';
import { EXAM, type RecordChoice, refusesExam } from './choice';

interface VisitRowProps {
  visit: RecordChoice;
  ticked: boolean;
  tick?(): void;
  sourceModule: string;
  /** Says how many documents there are of each kind. */
  labelled?: boolean;
}

/** A visit that can be chosen; where nothing is being filled in, it opens. */
export function VisitRow({ visit, ticked, tick, sourceModule, labelled }: VisitRowProps) {
  const { service, launchText } = useService();
  const themed = useRowStyles();
  const { ink } = usePalette();
  const open = useOpen();
  const { startDateTime, visitDept, visiteTypeName, diagnosis, hospitalName } = visit;
  const opens = !isConsulting(service) && launchText('moduleName') !== 'NurseService';
  const read = () => {
    if (visiteTypeName !== EXAM) return open('SelectReport', { visit, sourceModule });
    if (refusesExam(service, true)) return;
    const { hospitalNo, patientId } = visit;
    open('Scanreport', {
      query: { visitType: '2', reportType: '7', pid: launchText('pid'), hospitalNo, patientId },
    });
  };
  const box = {
    onPress: tick,
    accessibilityRole: 'checkbox',
    accessibilityState: { checked: ticked },
    accessibilityLabel: `选择 ${startDateTime} ${visitDept} ${diagnosis}`,
  } as const;
  /** The whole card ticks, except where it opens. */
  const isBox = !!tick && !opens;
  const mark = <Mark chosen={ticked} tick />;
  const row = (
    <>
      {isBox && <View style={themed.strip}>{mark}</View>}
      {tick && !isBox && (
        <Pressable style={themed.strip} {...box}>
          {mark}
        </Pressable>
      )}
      {isStaff(service) && (
        <View style={themed.strip}>
          <HousePlus size={22} color={ink} />
        </View>
      )}
      <Card style={[themed.card, ticked && themed.ticked]} press={opens ? read : undefined}>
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
    </>
  );
  return isBox ? (
    <Pressable style={themed.row} {...box}>
      {row}
    </Pressable>
  ) : (
    <View style={themed.row}>{row}</View>
  );
}

const useRowStyles = themedStyles(({ ink, tint }) => ({
  row: { flexDirection: 'row' },
  strip: { width: 48, marginLeft: -16, alignItems: 'center', justifyContent: 'center' },
  card: { flex: 1, paddingVertical: 13, borderWidth: 1, borderColor: colors.card },
  ticked: { borderColor: ink, backgroundColor: tint },
  note: { fontSize: 13, lineHeight: 18, color: colors.third },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  title: { flex: 1, fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 15, lineHeight: 22, color: colors.second },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 6 },
}));
