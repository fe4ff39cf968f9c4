import { StyleSheet, View } from 'react-native';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { usePalette } from '../views/theme';
import { Mark } from './marks';
import { type Fault, Field } from './page';

interface AgreementProps {
  /** The title of the document to accept, such as "《护理服务知情同意书》". */
  to: string;
  read(): void;
  agreed: boolean;
  change(agreed: boolean): void;
  fault?: Fault;
}

/** A consent checkbox with a link to the document being accepted. */
export function Agreement({ to, read, agreed, change, fault }: AgreementProps) {
  const { ink } = usePalette();
  return (
    <Field fault={fault}>
      <View style={styles.agreement}>
        <Pressable
          style={styles.part}
          onPress={() => change(!agreed)}
          accessibilityRole="checkbox"
          accessibilityState={{ checked: agreed }}
        >
          <Mark chosen={agreed} box />
          <Text>我已阅读并同意</Text>
        </Pressable>
        <Pressable style={styles.part} onPress={() => void read()} accessibilityRole="link">
          <Text style={{ color: ink }}>{to}</Text>
        </Pressable>
      </View>
    </Field>
  );
}

const styles = StyleSheet.create({
  agreement: { flexDirection: 'row', flexWrap: 'wrap' },
  part: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
