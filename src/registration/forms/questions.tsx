import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, View } from 'react-native';
import { ChoiceRow, Field, type FieldError, FormRow, Label } from '../../trelliskit/form';
import { CodeButton } from '../../trelliskit/form/smsCode';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { extractMobile } from '../../trelliskit/rules/text';
import type { Load } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import {
  CITY_INSURANCE,
  type DictEntry,
  expenseName,
  type FormItem,
  type FormName,
  forms,
  labelOf,
  marriageOptions,
  selectableExpenses,
} from './items';
import type { RegistrationFormState } from './useRegistrationForm';

const jobOptions = [
  { label: '无', value: '0' },
  { label: '有', value: '1' },
];

const phoneInputProps = { placeholder: '请输入有效的手机号', keyboardType: 'number-pad' } as const;

interface QuestionProps {
  /** The label including the question's number, such as "1.民族". */
  label: string;
  /** True to mark the question as required. */
  required: boolean;
  error?: FieldError;
}

interface FormItemProps<Item = FormItem> {
  form: FormName;
  item: Item;
  formState: RegistrationFormState;
}

/** One question of the registration form, with its answer. */
export function Question({ form, item, formState }: FormItemProps) {
  const { items, answers, changeAnswers, errors } = formState;
  const questionProps: QuestionProps = {
    label: `${items.indexOf(item) + 1}.${labelOf(form, item)}`,
    required: !forms[form].optional?.includes(item),
    error: errors.get(item),
  };
  switch (item) {
    case 'nation':
    case 'profession':
      return <DictionaryQuestion {...questionProps} form={form} item={item} formState={formState} />;
    case 'phone':
      return <PhoneQuestion {...questionProps} formState={formState} />;
    case 'phone2':
      return (
        <TextQuestion
          {...questionProps}
          {...phoneInputProps}
          value={answers.phoneNumberTwo}
          onChange={text => changeAnswers({ phoneNumberTwo: extractMobile(text) })}
        />
      );
    case 'marriage':
      return (
        <ChoiceRow
          {...questionProps}
          options={marriageOptions}
          selected={answers.whetherMarry}
          onSelect={whetherMarry => changeAnswers({ whetherMarry })}
        />
      );
    case 'job':
      return <JobQuestion {...questionProps} formState={formState} />;
    case 'expense':
      return <ExpenseQuestion {...questionProps} formState={formState} />;
    case 'allergy':
      return (
        <TextQuestion
          {...questionProps}
          value={answers.allergicHistory}
          placeholder="请输入过敏史"
          maxLength={200}
          onChange={allergicHistory => changeAnswers({ allergicHistory })}
        />
      );
  }
}

/** Returns a loading or failure hint while the option list is empty. */
function placeholderOf({ data, loading }: Load<DictEntry[]>) {
  if (data?.length) return undefined;
  return loading ? '正在加载' : '加载失败，点击重试';
}

/** A question whose options are loaded from the hospital. */
function DictionaryQuestion({
  form,
  item,
  formState,
  ...questionProps
}: QuestionProps & FormItemProps<'nation' | 'profession'>) {
  const service = useService();
  const { answers, changeAnswers, dictionaries } = formState;
  const dictionary = dictionaries[item];
  const selectEntry = async () => {
    const { data, loading, reload } = dictionary;
    if (!data?.length) {
      if (!loading) reload();
      return;
    }
    const options = data.map(value => ({ label: value.dictName, value }));
    const selected = data.find(({ dictCode }) => dictCode === answers[item]?.dictCode);
    const entry = await pickOption(service, options, selected, labelOf(form, item));
    if (entry) changeAnswers({ [item]: entry });
  };
  return (
    <FormRow
      {...questionProps}
      kind="rightAligned"
      value={answers[item]?.dictName}
      placeholder={placeholderOf(dictionary)}
      onPress={selectEntry}
    />
  );
}

type SpecificQuestionProps = QuestionProps & Pick<FormItemProps, 'formState'>;

function PhoneQuestion({ formState, ...questionProps }: SpecificQuestionProps) {
  const { answers, changeAnswers, isPhoneVerified, verifyPhone } = formState;
  return (
    <TextQuestion
      {...questionProps}
      {...phoneInputProps}
      remark="请务必填写患者的手机号，该号码将用于后续就诊、通知患者重要诊疗信息等"
      value={answers.phoneNumberOne}
      onChange={text => changeAnswers({ phoneNumberOne: extractMobile(text) })}
      rightElement={
        isPhoneVerified ? (
          <Text style={styles.verified}>已校验</Text>
        ) : (
          <CodeButton label="获取验证码" isWaiting={false} onPress={verifyPhone} />
        )
      }
    />
  );
}

function JobQuestion({ formState, ...questionProps }: SpecificQuestionProps) {
  const { answers, changeAnswers } = formState;
  return (
    <>
      <ChoiceRow
        {...questionProps}
        options={jobOptions}
        selected={answers.whetherJob}
        onSelect={whetherJob => changeAnswers({ whetherJob })}
      />
      {answers.whetherJob === '1' && (
        <View style={styles.details}>
          <Remark text="请务必准确填写单位名称" />
          <AnswerField
            label="工作单位名称"
            value={answers.organizationName}
            placeholder="请输入工作单位名称"
            maxLength={200}
            onChange={organizationName => changeAnswers({ organizationName })}
          />
        </View>
      )}
    </>
  );
}

function ExpenseQuestion({ formState, ...questionProps }: SpecificQuestionProps) {
  const service = useService();
  const { answers, changeAnswers } = formState;
  const selectExpense = async () => {
    const expenseType = await pickOption(service, selectableExpenses, answers.expenseType, '费别类型');
    if (expenseType === CITY_INSURANCE) changeAnswers({ expenseType });
    else if (expenseType) changeAnswers({ expenseType, medicalInsuranceNo: '' });
  };
  return (
    <>
      <FormRow
        {...questionProps}
        kind="rightAligned"
        value={expenseName(answers.expenseType)}
        onPress={selectExpense}
      />
      {answers.expenseType === CITY_INSURANCE && (
        <View style={styles.details}>
          <Remark text="本市医保卡卡号" />
          <AnswerField
            label="本市医保卡卡号"
            value={answers.medicalInsuranceNo}
            placeholder="医保卡号指医保卡条形码下方的12位数"
            maxLength={12}
            onChange={medicalInsuranceNo => changeAnswers({ medicalInsuranceNo })}
          />
        </View>
      )}
    </>
  );
}

interface AnswerFieldProps
  extends Pick<TextInputProps, 'value' | 'maxLength' | 'keyboardType' | 'placeholder'> {
  label: string;
  onChange(text: string): void;
  rightElement?: ReactNode;
}

/** The text input for an answer. */
const AnswerField = ({ label, onChange, rightElement, ...input }: AnswerFieldProps) => (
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
const Remark = ({ text }: { text: string }) => <Text style={styles.remark}>{text}</Text>;

/** A question with a text input below its label. */
const TextQuestion = ({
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
  verified: { fontSize: 14, fontWeight: '600', color: colors.success },
  details: { gap: 8, paddingBottom: 15 },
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
