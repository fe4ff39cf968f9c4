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
  type DictionaryEntry,
  expenseTypeNameOf,
  type FormName,
  formConfigs,
  labelOf,
  marriageOptions,
  type QuestionName,
  selectableExpenseTypes,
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
  required: boolean;
  error?: FieldError;
}

interface FormQuestionProps<Item = QuestionName> {
  formName: FormName;
  question: Item;
  formState: RegistrationFormState;
}

export function Question({ formName, question, formState }: FormQuestionProps) {
  const { questions, answers, changeAnswers, errors } = formState;
  const questionProps: QuestionProps = {
    label: `${questions.indexOf(question) + 1}.${labelOf(formName, question)}`,
    required: !formConfigs[formName].optionalQuestions?.includes(question),
    error: errors.get(question),
  };
  switch (question) {
    case 'nation':
    case 'profession':
      return (
        <DictionaryQuestion
          {...questionProps}
          formName={formName}
          question={question}
          formState={formState}
        />
      );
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
function missingOptionsHintOf({ data: entries, loading }: Load<DictionaryEntry[]>) {
  if (entries?.length) return undefined;
  return loading ? '正在加载' : '加载失败，点击重试';
}

/** A question whose options are loaded from the hospital. */
function DictionaryQuestion({
  formName,
  question,
  formState,
  ...questionProps
}: QuestionProps & FormQuestionProps<'nation' | 'profession'>) {
  const service = useService();
  const { answers, changeAnswers, dictionaries } = formState;
  const dictionary = dictionaries[question];
  const selectEntry = async () => {
    const { data: entries, loading, reload } = dictionary;
    if (!entries?.length) {
      if (!loading) reload();
      return;
    }
    const options = entries.map(value => ({ label: value.dictName, value }));
    const selectedEntry = entries.find(({ dictCode }) => dictCode === answers[question]?.dictCode);
    const pickedEntry = await pickOption(service, options, selectedEntry, labelOf(formName, question));
    if (pickedEntry) changeAnswers({ [question]: pickedEntry });
  };
  return (
    <FormRow
      {...questionProps}
      kind="rightAligned"
      value={answers[question]?.dictName}
      placeholder={missingOptionsHintOf(dictionary)}
      onPress={selectEntry}
    />
  );
}

type SpecificQuestionProps = QuestionProps & Pick<FormQuestionProps, 'formState'>;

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
          <Text style={styles.verifiedText}>已校验</Text>
        ) : (
          <CodeButton label="获取验证码" isCountingDown={false} onPress={verifyPhone} />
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
    const expenseType = await pickOption(service, selectableExpenseTypes, answers.expenseType, '费别类型');
    if (expenseType === CITY_INSURANCE) changeAnswers({ expenseType });
    else if (expenseType) changeAnswers({ expenseType, medicalInsuranceNo: '' });
  };
  return (
    <>
      <FormRow
        {...questionProps}
        kind="rightAligned"
        value={expenseTypeNameOf(answers.expenseType)}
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

const AnswerField = ({ label, onChange, rightElement, ...inputProps }: AnswerFieldProps) => (
  <View style={styles.field}>
    <TextInput
      {...inputProps}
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
  ...fieldProps
}: QuestionProps & AnswerFieldProps & { remark?: string }) => (
  <Field error={error}>
    <View style={styles.question}>
      <Label text={fieldProps.label} required={required} />
      {remark && <Remark text={remark} />}
      <AnswerField {...fieldProps} />
    </View>
  </Field>
);

const styles = StyleSheet.create({
  verifiedText: { fontSize: 14, fontWeight: '600', color: colors.success },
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
