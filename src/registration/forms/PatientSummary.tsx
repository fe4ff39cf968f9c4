import { StyleSheet, View } from 'react-native';
import { sexText } from '../../trelliskit/rules/person';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';

interface PatientSummaryProps {
  name: string;
  sex: string;
  certificateNumber?: string;
  address: string;
}

export function PatientSummary({ name, sex, certificateNumber = '', address }: PatientSummaryProps) {
  const { primary } = usePalette();
  return (
    <View style={[styles.card, { backgroundColor: primary }]}>
      <Text style={styles.name}>{name}</Text>
      <Text style={styles.text}>{`${sexText(sex) || '未知'}   ${certificateNumber}`}</Text>
      {!!address && <Text style={styles.text}>{address}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, gap: 4, borderRadius: 12 },
  name: { fontSize: 20, lineHeight: 28, fontWeight: '600', color: '#FFFFFF' },
  text: { lineHeight: 22, color: '#FFFFFF' },
});
