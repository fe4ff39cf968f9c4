import { StyleSheet, View } from 'react-native';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { usePalette } from '../views/theme';
import { Field, type FieldError } from './page';
import { SelectionMark } from './selectionMarks';

interface AgreementProps {
  /** The title of the document to accept, such as "《护理服务知情同意书》". */
  title: string;
  onOpenDocument(): void;
  agreed: boolean;
  onChange(agreed: boolean): void;
  error?: FieldError;
}

/** A consent checkbox with a link to the document being accepted. */
export function Agreement({ title, onOpenDocument, agreed, onChange, error }: AgreementProps) {
  const { primary } = usePalette();
  return (
    <Field error={error}>
      <View style={styles.agreement}>
        <Pressable
          style={styles.pressable}
          onPress={() => onChange(!agreed)}
          accessibilityRole="checkbox"
          accessibilityState={{ checked: agreed }}
        >
          <SelectionMark selected={agreed} isSquare />
          <Text>我已阅读并同意</Text>
        </Pressable>
        <Pressable style={styles.pressable} onPress={() => void onOpenDocument()} accessibilityRole="link">
          <Text style={{ color: primary }}>{title}</Text>
        </Pressable>
      </View>
    </Field>
  );
}

const styles = StyleSheet.create({
  agreement: { flexDirection: 'row', flexWrap: 'wrap' },
  pressable: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
