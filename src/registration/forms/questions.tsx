import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, View } from 'react-native';
import { Field, type FieldError, Label } from '../../trelliskit/form';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

export interface QuestionProps {
  /** The label including the question's number, such as "1.民族". */
  label: string;
  /** True to mark the question as required. */
  required: boolean;
  error?: FieldError;
}

interface AnswerFieldProps
  extends Pick<TextInputProps, 'value' | 'maxLength' | 'keyboardType' | 'placeholder'> {
  label: string;
  onChange(text: string): void;
  rightElement?: ReactNode;
}

/** The text input for an answer. */
export const AnswerField = ({ label, onChange, rightElement, ...input }: AnswerFieldProps) => (
  <View style={styles.field}>
    <TextInput
      {...input}
      style={styles.input}
      onChangeText={onChange}
      autoCorrect={false}
      accessibilityLabel={label}
    />
    {rightElement}
  </View>
);

/** Shows a hint on how to answer a question. */
export const Remark = ({ text }: { text: string }) => <Text style={styles.remark}>{text}</Text>;

/** A question with a text input below its label. */
export const TextQuestion = ({
  required,
  error,
  remark,
  ...field
}: QuestionProps & AnswerFieldProps & { remark?: string }) => (
  <Field error={error}>
    <View style={styles.question}>
      <Label text={field.label} required={required} />
      {remark && <Remark text={remark} />}
      <AnswerField {...field} />
    </View>
  </Field>
);

const styles = StyleSheet.create({
  question: { gap: 8, paddingVertical: 15 },
  remark: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  input: { flex: 1, minWidth: 0, height: 48, fontSize: 15 },
});
