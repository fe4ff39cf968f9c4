import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet, View } from 'react-native';
import { type Fields, listOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { GuideSectionHeading } from './GuideSectionHeading';
import { buildHerbGuide } from './herbs';

/** Shows how to decoct (boil) and take the herbs of a prescription. */
export function MedicinalHerbDrugDetail({ route }: ScreenProps<'MedicinalHerbDrugDetail'>) {
  const { decocting, specialDrugs } = route.params.parmas;
  useHeader({ title: '用药指导' });
  const sections = buildHerbGuide(decocting, listOf<Fields>(specialDrugs)[0]);
  if (!sections.length) return <EmptyView icon={Pill} title="该处方暂无用药指导" />;
  return (
    <ScrollPage>
      {sections.map(({ heading, rows }) => (
        <Card key={heading} style={styles.section}>
          <GuideSectionHeading text={heading} />
          {rows.map(([label, ...texts]) => (
            <View key={label} style={styles.row}>
              {!!label && <Text style={styles.label}>{`【${label}】`}</Text>}
              <View style={styles.texts}>
                {texts.map((text, index) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: two instructions may have the same text
                  <Text key={index} style={styles.text}>
                    {text}
                  </Text>
                ))}
              </View>
            </View>
          ))}
        </Card>
      ))}
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  section: { gap: 8 },
  row: { flexDirection: 'row' },
  label: { width: 100, marginLeft: -7, fontSize: 15, lineHeight: 24, color: colors.tertiaryText },
  texts: { flex: 1 },
  text: { fontSize: 15, lineHeight: 24 },
});
