import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet, View } from 'react-native';
import { type Fields, fieldsOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { medicineOperations } from '../operations';
import { guideSections, headingBarColor } from '../rules';
import { DEFAULT_HEADING_BAR_COLOR, defaultGuideSections, type GuideSectionDefinition } from './guide';

/** Loads and shows the guidance sheet of one medicine. */
export function DrugDetail({ route }: ScreenProps<'DrugDetail'>) {
  const { service, call } = useService();
  const { otherParam, hospitalNo } = route.params;
  const { dose, drugCode, drugName, drugSpec, frequency, patientId, reportNo } = otherParam;
  useHeader({ title: '用药指导使用说明' });
  const guide = useLoad(() => {
    const fields = { dose, drugCode, drugSpec, frequency, hospitalNo, patientId, reportNo };
    return call(medicineOperations.kGetSpecialDrugDetail, fields, { parse: fieldsOf });
  }, []);
  const sections = guideSections(service);
  return (
    <Loaded load={guide}>
      {loadedGuide =>
        sections.some(([, field]) => textOf(loadedGuide[field]).trim()) ? (
          <MedicineGuideSections
            guide={{ ...loadedGuide, drugName: textOf(loadedGuide.drugName) || drugName }}
            sections={sections}
            barColor={headingBarColor(service)}
          />
        ) : (
          <EmptyView icon={Pill} title="暂无该药品的用药指导" />
        )
      }
    </Loaded>
  );
}

interface MedicineGuideSectionsProps {
  guide: Fields;
  /**
   * The sections to show. If this prop is omitted, all sections in `defaultGuideSections` are shown, including empty
   * ones.
   */
  sections?: readonly GuideSectionDefinition[];
  /** The colour of the bar beside each heading. */
  barColor?: string;
}

export function MedicineGuideSections({
  guide,
  sections,
  barColor = DEFAULT_HEADING_BAR_COLOR,
}: MedicineGuideSectionsProps) {
  const { primary, tint } = usePalette();
  const visibleSections =
    sections?.filter(([, field, isAlwaysShown]) => isAlwaysShown || textOf(guide[field]).trim()) ??
    defaultGuideSections;
  return (
    <ScrollPage>
      <Card style={styles.card}>
        <Text style={styles.name} accessibilityRole="header">
          {textOf(guide.drugName)}
        </Text>
        {visibleSections.map(([heading, field]) => {
          const isMedicationTime = field === 'medicationTime';
          return (
            <View
              key={field}
              style={[styles.section, isMedicationTime && [styles.medicationTime, { backgroundColor: tint }]]}
            >
              <View style={styles.header}>
                <View style={[styles.bar, { backgroundColor: barColor }]} />
                <Text style={styles.heading} accessibilityRole="header">
                  {heading}
                </Text>
              </View>
              <Text
                style={[styles.text, isMedicationTime && [styles.medicationTimeText, { color: primary }]]}
              >
                {textOf(guide[field])}
              </Text>
            </View>
          );
        })}
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  card: { padding: 0, paddingBottom: 8 },
  name: { padding: 16, fontSize: 21, lineHeight: 30, fontWeight: '600', textAlign: 'center' },
  section: { marginHorizontal: 16, paddingVertical: 12, gap: 6, borderTopWidth: 1, borderColor: colors.line },
  medicationTime: { marginHorizontal: 8, paddingHorizontal: 8, borderRadius: 8, borderTopWidth: 0 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bar: { width: 3, height: 15 },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: '600', color: colors.secondaryText },
  text: { marginLeft: 11, fontSize: 16, lineHeight: 24 },
  medicationTimeText: { fontSize: 18, lineHeight: 27, fontWeight: '600' },
});
