import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { Label } from '../../trelliskit/form';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';

interface QuestionnaireRowProps {
  name: string;
  status?: string;
  required: boolean;
  onPress(): void;
}

/**
 * A row that opens a questionnaire and shows whether the user has filled it in. The purpose of the visit decides which
 * questionnaire is used.
 */
export function QuestionnaireRow({ name, status, required, onPress }: QuestionnaireRowProps) {
  const { primary } = usePalette();
  return (
    <Pressable style={styles.row} onPress={onPress} accessibilityRole="button">
      <View style={styles.texts}>
        <Label required={required} text="在线复诊调查问卷" style={styles.label} />
        <Text style={[styles.name, { color: primary }]}>{name}</Text>
      </View>
      <Text style={!status && styles.incomplete}>{`（${status ?? '未填写'}）`}</Text>
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingVertical: 12 },
  texts: { flex: 1, gap: 2 },
  label: { fontSize: 13, lineHeight: 18 },
  name: { lineHeight: 22, fontWeight: '600' },
  incomplete: { color: colors.warning },
});
