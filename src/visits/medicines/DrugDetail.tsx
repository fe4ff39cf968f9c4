import { StyleSheet } from 'react-native';
import { reports } from '../../reports';
import { call } from '../../trelliskit/request';
import { type Fields, fieldsOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { launchText } from '../../trelliskit/session';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type GuidePart, guideParts, usualParts } from './guide';

/** A special medicine's sheet of guidance. */
export function DrugDetail({ route }: ScreenProps<'DrugDetail'>) {
  const { otherParam, hospitalNo } = route.params;
  const { dose, drugCode, drugSpec, frequency, patientId, reportNo } = otherParam;
  useHeader({ title: '用药指导使用说明' });
  const guide = useLoad(() => {
    const hospital = hospitalNo || launchText('hospitalNo');
    const asked = { dose, drugCode, drugSpec, frequency, hospitalNo: hospital, patientId, reportNo };
    return call(reports.kGetSpecialDrugDetail, asked, { read: fieldsOf });
  }, []);
  return <Loaded load={guide}>{data => <MedicineGuide guide={data} parts={guideParts()} />}</Loaded>;
}

interface MedicineGuideProps {
  guide: Fields;
  /** As a rule all that is known of a medicine, under each heading, with a text or without. */
  parts?: readonly GuidePart[];
}

export function MedicineGuide({ guide, parts }: MedicineGuideProps) {
  const { ink, tint } = usePalette();
  const shown = parts?.filter(([, field, always]) => always || textOf(guide[field]).trim()) ?? usualParts;
  return (
    <ScrollPage>
      <Text style={styles.name}>{textOf(guide.drugName)}</Text>
      {shown.map(([heading, field]) => (
        <Card key={field} style={field === 'medicationTime' && { backgroundColor: tint }}>
          <Heading text={heading} />
          <Text style={[styles.text, field === 'medicationTime' && [styles.time, { color: ink }]]}>
            {textOf(guide[field])}
          </Text>
        </Card>
      ))}
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  name: { paddingVertical: 4, fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
  text: { fontSize: 15, lineHeight: 24, color: colors.second },
  time: { fontSize: 18, lineHeight: 27, fontWeight: '600' },
});
