import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { Pressable, type TextInputProps, View } from 'react-native';
import { type Fault, Field } from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import type { Option } from '../../trelliskit/overlay/pickers';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';

export interface Asked {
  /** With its number: "1.民族". */
  title: string;
  optional?: boolean;
  fault?: Fault;
}

interface QuestionProps extends Asked {
  /** Stands beside the title. */
  right?: ReactNode;
  /** Stand below it. */
  children?: ReactNode;
}

/** A numbered question of a hospital's form, with its answer beside or below it. */
export function Question({ title, optional, fault, right, children }: QuestionProps) {
  const themed = useQuestionStyles();
  return (
    <Field fault={fault}>
      <View style={themed.head}>
        {!optional && <Text style={themed.star}>*</Text>}
        <Text style={themed.title}>{title}</Text>
        <View style={themed.right}>{right}</View>
      </View>
      {children && <View style={themed.below}>{children}</View>}
    </Field>
  );
}

/** Answered from a list that opens. */
export function PickQuestion({ value, press, ...asked }: Asked & { value?: string; press(): void }) {
  const themed = useQuestionStyles();
  const shown = value || '请选择';
  return (
    <Pressable
      onPress={() => void press()}
      accessibilityRole="button"
      accessibilityLabel={`${asked.title} ${shown}`}
    >
      <Question
        {...asked}
        right={
          <>
            <Text style={[themed.value, !value && themed.none]}>{shown}</Text>
            <ChevronRight size={18} color={colors.arrow} />
          </>
        }
      />
    </Pressable>
  );
}

interface ChoiceQuestionProps extends Asked {
  options: readonly Option<string>[];
  selected: string;
  choose(value: string): void;
  children?: ReactNode;
}

/** Answered by a tap on one of a few. */
export const ChoiceQuestion = ({ options, selected, choose, ...asked }: ChoiceQuestionProps) => (
  <Question
    {...asked}
    right={<Choices atEnd label={asked.title} options={options} selected={selected} choose={choose} />}
  />
);

interface AnswerFieldProps
  extends Pick<TextInputProps, 'value' | 'maxLength' | 'keyboardType' | 'placeholder'> {
  label: string;
  change(text: string): void;
  right?: ReactNode;
}

/** Where an answer is typed. */
export function AnswerField({ label, change, right, ...input }: AnswerFieldProps) {
  const themed = useQuestionStyles();
  return (
    <View style={themed.field}>
      <TextInput
        {...input}
        style={themed.input}
        onChangeText={change}
        autoCorrect={false}
        accessibilityLabel={label}
      />
      {right}
    </View>
  );
}

/** Answered in words, which may need a remark. */
export const TextQuestion = ({
  title,
  optional,
  fault,
  remark,
  ...field
}: Asked & Omit<AnswerFieldProps, 'label'> & { remark?: string }) => (
  <Question title={title} optional={optional} fault={fault}>
    {remark && <Remark text={remark} />}
    <AnswerField label={title} {...field} />
  </Question>
);

export const Remark = ({ text }: { text: string }) => {
  const themed = useQuestionStyles();
  return <Text style={themed.remark}>{text}</Text>;
};

const useQuestionStyles = themedStyles(({ ink }) => ({
  head: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { fontSize: 16, lineHeight: 22 },
  right: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 8 },
  star: { marginRight: -6, fontSize: 16, fontWeight: '600', color: ink },
  value: { flexShrink: 1, fontSize: 16, lineHeight: 22, textAlign: 'right' },
  none: { color: colors.hint },
  below: { gap: 10, paddingBottom: 16 },
  remark: { marginTop: -6, fontSize: 13, lineHeight: 19, color: colors.third },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  input: { flex: 1, minWidth: 0, height: 48, fontSize: 15 },
}));
