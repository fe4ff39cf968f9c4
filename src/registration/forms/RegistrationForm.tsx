import { Fragment, type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChoiceRow, FormGroup, FormPage, FormRow, useFormErrors } from '../../trelliskit/form';
import { CodeButton } from '../../trelliskit/form/smsCode';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { success } from '../../trelliskit/request';
import { isSameValue, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { extractMobile } from '../../trelliskit/rules/text';
import { ValidateTools } from '../../trelliskit/rules/validate';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { showNotice } from '../../trelliskit/web/notice';
import type { EditableFormParams } from '..';
import { DEFAULT_NOTICE, hospitalTextOr } from '../defaultTexts';
import { deleteRegistration, OriginalPage, registrations, stepTitle } from '../registration';
import { checksOf } from './checks';
import {
  type Answers,
  answersOf,
  CITY_INSURANCE,
  type DictEntry,
  expenseName,
  type FormItem,
  type FormName,
  forms,
  itemsOf,
  labelOf,
  marriageOptions,
  selectableExpenses,
} from './items';
import { PatientCard } from './PatientCard';
import { AnswerField, type QuestionProps, Remark, TextQuestion } from './questions';
import { StoredForm } from './StoredForm';
import { InsertType, sendRegistration, type UploadedPhotos } from './send';
import { checkPhone } from './smsCheck';

const jobOptions = [
  { label: '无', value: '0' },
  { label: '有', value: '1' },
];
const dictionaryTypes = { nation: '6', profession: '4' } as const;

const phoneInputProps = { placeholder: '请输入有效的手机号', keyboardType: 'number-pad' } as const;

const parseEntries = listParser(recordParser({ dictCode: textOf, dictName: textOf }));

/**
 * The registration step that asks for additional patient details, such as the phone number. If the route has a
 * `firstVisitId`, the screen shows that stored registration read-only.
 */
export function RegistrationForm({ route: { name, params } }: ScreenProps<FormName>) {
  return 'firstVisitId' in params ? (
    <StoredForm form={name} firstVisitId={params.firstVisitId} />
  ) : (
    <EditableForm form={name} {...params} />
  );
}

/**
 * Loads the hospital's list of ethnic groups or professions. If the form does not ask that question (`isEnabled` is
 * false), no request is sent.
 */
function useDictionary(dictType: string, hospitalNo: string, isEnabled: boolean) {
  const { call } = useService();
  return useLoad(async () => {
    if (!isEnabled) return success<DictEntry[]>();
    const result = await call(
      registrations.Getrealtimedict,
      { dictType, hospitalNo },
      { parse: parseEntries },
    );
    if (!result.ok || !result.data) return result;
    // Put Han (汉族), the most common ethnic group, first. The other entries keep their order.
    const priorityOf = ({ dictName }: DictEntry) => Number(dictName === '汉族');
    return { ...result, data: [...result.data].sort((a, b) => priorityOf(b) - priorityOf(a)) };
  }, []);
}

/** Returns a loading or failure hint while the option list is empty. */
function placeholderOf({ data, loading }: Load<DictEntry[]>) {
  if (data?.length) return undefined;
  return loading ? '正在加载' : '加载失败，点击重试';
}

function EditableForm({ form, ...formParams }: EditableFormParams & { form: FormName }) {
  const service = useService();
  const { registration, info, draft } = formParams;
  const { config, type, hospitalNo, origin } = registration;
  const navigate = useNavigate();
  const items = itemsOf(form, type);
  const { optional, remarks, isGeneric } = forms[form];
  const [input, setInput] = useState(() => answersOf(draft));
  /** The last phone number verified by SMS code. The number in a saved draft counts as verified. */
  const [verifiedPhone, setVerifiedPhone] = useState(draft?.phoneNumberOne ?? '');
  const uploadedPhotos = useRef<UploadedPhotos>({});
  const changeInput = (changes: Partial<Answers>) => setInput(previous => ({ ...previous, ...changes }));
  const replaceWithHistory = () =>
    navigate('RegistrationHistory', { registration, endsSteps: true }, { replace: true });
  useHeader({
    title: stepTitle(origin, '首诊建档登记表'),
    leaveWarning: draft ? !isSameValue(input, answersOf(draft)) && UNSAVED : '确定放弃此次首诊建档信息吗？',
  });

  const optionLists = {
    nation: useDictionary(dictionaryTypes.nation, hospitalNo, items.includes('nation')),
    profession: useDictionary(dictionaryTypes.profession, hospitalNo, items.includes('profession')),
  };
  const certificateNation = optionLists.nation.data?.find(
    ({ dictName }) => dictName && dictName === info.nation,
  );
  const answers = { ...input, nation: input.nation ?? certificateNation };
  const errors = useFormErrors<FormItem>({
    nation: answers.nation,
    profession: answers.profession,
    phone: [answers.phoneNumberOne, verifiedPhone],
    phone2: answers.phoneNumberTwo,
    marriage: answers.whetherMarry,
    job: [answers.whetherJob, answers.organizationName],
    expense: [answers.expenseType, answers.medicalInsuranceNo],
    allergy: answers.allergicHistory,
  });

  const submit = useSubmit(async (insertType: InsertType) => {
    if (errors.anyIn(checksOf(form, items, answers, verifiedPhone))) return;
    const isSubmission = insertType === InsertType.Commit;
    if (isSubmission && (isGeneric || config.buildCommitShowFlag)) {
      const notice = {
        html: hospitalTextOr(DEFAULT_NOTICE, config.buildCommitShow),
        buttons: ['取消', '确定'],
      };
      if (!(await showNotice(service, notice))) return;
    }
    const openHistory = () => navigate('RegistrationHistory', { registration });
    const firstVisitId = await sendRegistration(
      service,
      formParams,
      answers,
      insertType,
      uploadedPhotos.current,
      openHistory,
    );
    if (firstVisitId === undefined) return;
    if (isSubmission)
      navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId }, { replace: true });
    else replaceWithHistory();
  });
  const deleteDraft = useSubmit(async () => {
    if (await deleteRegistration(service, draft?.firstVisitId ?? '')) replaceWithHistory();
  });

  const verifyPhone = useSubmit(async () => {
    const { phoneNumberOne: mobile } = input;
    if (errors.anyIn([['phone', !ValidateTools.validateMobile(mobile), '请输入有效的手机号']])) return;
    if (await checkPhone(service, mobile)) setVerifiedPhone(mobile);
  });
  const pickerFor = (item: 'nation' | 'profession') => async () => {
    const { data, loading, reload } = optionLists[item];
    if (!data?.length) return loading ? undefined : reload();
    const options = data.map(value => ({ label: value.dictName, value }));
    const selected = data.find(({ dictCode }) => dictCode === answers[item]?.dictCode);
    const entry = await pickOption(service, options, selected, labelOf(form, item));
    if (entry) changeInput({ [item]: entry });
  };
  const dictionaryQuestion = (item: 'nation' | 'profession') => (questionProps: QuestionProps) => (
    <FormRow
      {...questionProps}
      kind="ends"
      value={answers[item]?.dictName}
      placeholder={placeholderOf(optionLists[item])}
      onPress={pickerFor(item)}
    />
  );
  const selectExpense = async () => {
    const expenseType = await pickOption(service, selectableExpenses, input.expenseType, '费别类型');
    if (!expenseType) return;
    changeInput({ expenseType, ...(expenseType !== CITY_INSURANCE && { medicalInsuranceNo: '' }) });
  };

  const questions: Record<FormItem, (questionProps: QuestionProps) => ReactNode> = {
    nation: dictionaryQuestion('nation'),
    profession: dictionaryQuestion('profession'),
    phone: questionProps => (
      <TextQuestion
        {...questionProps}
        {...phoneInputProps}
        remark="请务必填写患者的手机号，该号码将用于后续就诊、通知患者重要诊疗信息等"
        value={input.phoneNumberOne}
        onChange={text => changeInput({ phoneNumberOne: extractMobile(text) })}
        rightElement={
          verifiedPhone && verifiedPhone === input.phoneNumberOne ? (
            <Text style={styles.verified}>已校验</Text>
          ) : (
            <CodeButton label="获取验证码" isWaiting={false} onPress={verifyPhone} />
          )
        }
      />
    ),
    phone2: questionProps => (
      <TextQuestion
        {...questionProps}
        {...phoneInputProps}
        value={input.phoneNumberTwo}
        onChange={text => changeInput({ phoneNumberTwo: extractMobile(text) })}
      />
    ),
    marriage: questionProps => (
      <ChoiceRow
        {...questionProps}
        options={marriageOptions}
        selected={input.whetherMarry}
        onSelect={whetherMarry => changeInput({ whetherMarry })}
      />
    ),
    job: questionProps => (
      <>
        <ChoiceRow
          {...questionProps}
          options={jobOptions}
          selected={input.whetherJob}
          onSelect={whetherJob => changeInput({ whetherJob })}
        />
        {input.whetherJob === '1' && (
          <View style={styles.details}>
            <Remark text="请务必准确填写单位名称" />
            <AnswerField
              label="工作单位名称"
              value={input.organizationName}
              placeholder="请输入工作单位名称"
              maxLength={200}
              onChange={organizationName => changeInput({ organizationName })}
            />
          </View>
        )}
      </>
    ),
    expense: questionProps => (
      <>
        <FormRow
          {...questionProps}
          kind="ends"
          value={expenseName(input.expenseType)}
          onPress={selectExpense}
        />
        {input.expenseType === CITY_INSURANCE && (
          <View style={styles.details}>
            <Remark text="本市医保卡卡号" />
            <AnswerField
              label="本市医保卡卡号"
              value={input.medicalInsuranceNo}
              placeholder="医保卡号指医保卡条形码下方的12位数"
              maxLength={12}
              onChange={medicalInsuranceNo => changeInput({ medicalInsuranceNo })}
            />
          </View>
        )}
      </>
    ),
    allergy: questionProps => (
      <TextQuestion
        {...questionProps}
        value={input.allergicHistory}
        placeholder="请输入过敏史"
        maxLength={200}
        onChange={allergicHistory => changeInput({ allergicHistory })}
      />
    ),
  };
  const canSaveDraft =
    origin === OriginalPage.FirstVisitRegistration && (isGeneric || config.saveTemporarilyFlag);
  return (
    <FormPage
      footer={
        <ButtonRow>
          {canSaveDraft && <Button text="暂存" wide onPress={() => submit(InsertType.Store)} />}
          <Button text="提交" kind="main" wide onPress={() => submit(InsertType.Commit)} />
        </ButtonRow>
      }
    >
      <PatientCard
        name={info.patientName}
        sex={info.sex}
        number={info.identityCard}
        address={info.familyAddress}
      />
      {groupIntoCards(items).map(cardItems => (
        <FormGroup key={cardItems[0]}>
          {cardItems.map(item => (
            <Fragment key={item}>
              {questions[item]({
                label: `${items.indexOf(item) + 1}.${labelOf(form, item)}`,
                required: !optional?.includes(item),
                error: errors.get(item),
              })}
            </Fragment>
          ))}
        </FormGroup>
      ))}
      {remarks && (
        <View style={styles.remarks}>
          <Text style={styles.heading}>注意事项</Text>
          {remarks.map((remark, index) => (
            <Text key={remark} style={styles.remark}>{`${index + 1}. ${remark}`}</Text>
          ))}
        </View>
      )}
      {draft && <Button text="删除此次填报" kind="danger" onPress={deleteDraft} />}
    </FormPage>
  );
}

const singleLineItems: readonly FormItem[] = ['nation', 'profession', 'marriage'];
/** Groups the questions into cards. Consecutive single-line questions share a card. */
const groupIntoCards = (items: readonly FormItem[]) =>
  items.reduce<FormItem[][]>((cards, item) => {
    const lastItem = cards.at(-1)?.at(-1);
    if (lastItem && singleLineItems.includes(lastItem) && singleLineItems.includes(item))
      cards.at(-1)?.push(item);
    else cards.push([item]);
    return cards;
  }, []);

const styles = StyleSheet.create({
  remark: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  verified: { fontSize: 14, fontWeight: '600', color: colors.success },
  details: { gap: 8, paddingBottom: 15 },
  remarks: { gap: 12, paddingHorizontal: 4 },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
});
