import Check from 'lucide-react-native/icons/check';
import { Pressable, StyleSheet, View } from 'react-native';
import { type Fault, Field } from '../trelliskit/form';
import { Text } from '../trelliskit/views/text';
import { colors, usePalette } from '../trelliskit/views/theme';
import { useWanted } from './hooks';
import { showTerms } from './registration';

interface TermsProps {
  agreed: boolean;
  change(agreed: boolean): void;
  fault?: Fault;
}

/** Whether the patient accepts the hospital's terms, and where they stand. */
export function Terms({ agreed, change, fault }: TermsProps) {
  const { ink } = usePalette();
  const isWanted = useWanted();
  return (
    <Field fault={fault}>
      <View style={styles.terms}>
        <Pressable
          style={styles.choice}
          onPress={() => change(!agreed)}
          accessibilityRole="checkbox"
          accessibilityState={{ checked: agreed }}
        >
          <View style={[styles.box, agreed && { borderColor: ink, backgroundColor: ink }]}>
            {agreed && <Check size={16} color="#FFFFFF" strokeWidth={3} />}
          </View>
          <Text>我已阅读并同意</Text>
        </Pressable>
        <Pressable
          style={styles.choice}
          onPress={() => void showTerms(() => !isWanted())}
          accessibilityRole="link"
        >
          <Text style={{ color: ink }}>《首诊建档须知》</Text>
        </Pressable>
      </View>
    </Field>
  );
}

const styles = StyleSheet.create({
  terms: { flexDirection: 'row', flexWrap: 'wrap' },
  choice: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: colors.hint,
    backgroundColor: colors.card,
  },
});
