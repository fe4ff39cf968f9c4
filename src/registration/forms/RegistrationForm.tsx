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
import type { FormToFill } from '..';
import { deleteRegistration, OriginalPage, registrations, stepTitle } from '../registration';
import { CHECK_WELL, ownOr } from '../usualTexts';
import { checksOf } from './checks';
import {
  type Answers,
  answersOf,
  CITY_INSURANCE,
  type DictEntry,
  expenseName,
  expensesToChoose,
  type FormName,
  forms,
  type Item,
  itemsOf,
  marriages,
  nameOf,
} from './items';
import { PatientCard } from './PatientCard';
import { AnswerField, type Asked, Remark, TextQuestion } from './questions';
import { StoredForm } from './StoredForm';
import { type ArrivedPhotos, InsertType, sendRegistration } from './send';
import { checkPhone } from './smsCheck';

const jobs = [
  { label: '无', value: '0' },
  { label: '有', value: '1' },
];
const dictionaries = { nation: '6', profession: '4' } as const;

const phoneField = { placeholder: '请输入有效的手机号', keyboardType: 'number-pad' } as const;

const readEntries = listParser(recordParser({ dictCode: textOf, dictName: textOf }));

/**
 * The registration step that asks for additional patient details, such as the phone number. If the route has a
 * `firstVisitId`, the screen shows that stored registration read-only.
 */
export function RegistrationForm({ route: { name, params } }: ScreenProps<FormName>) {
  return 'firstVisitId' in params ? (
    <StoredForm form={name} firstVisitId={params.firstVisitId} />
  ) : (
    <NewForm form={name} {...params} />
  );
}

/**
 * Loads the hospital's list of ethnic groups or professions. If the form does not ask that question (`isAsked` is
 * false), no request is sent.
 */
function useDictionary(dictType: string, hospitalNo: string, isAsked: boolean) {
  const { call } = useService();
  return useLoad(async () => {
    if (!isAsked) return success<DictEntry[]>();
    const result = await call(
      registrations.Getrealtimedict,
      { dictType, hospitalNo },
      { parse: readEntries },
    );
    if (!result.ok || !result.data) return result;
    // Put Han (汉族), the most common ethnic group, first. The other entries keep their order.
    const isMost = ({ dictName }: DictEntry) => Number(dictName === '汉族');
    return { ...result, data: [...result.data].sort((a, b) => isMost(b) - isMost(a)) };
  }, []);
}

/** Returns a loading or failure hint while the option list is empty. */
function stateOf({ data, loading }: Load<DictEntry[]>) {
  if (data?.length) return undefined;
  return loading ? '正在加载' : '加载失败，点击重试';
}

function NewForm({ form, ...filled }: FormToFill & { form: FormName }) {
  const service = useService();
  const { registration, info, draft } = filled;
  const { config, type, hospitalNo, origin } = registration;
  const navigate = useNavigate();
  const items = itemsOf(form, type);
  const { optional, remarks, isGeneric } = forms[form];
  const [answers, setAnswers] = useState(() => answersOf(draft));
  /** `checked` is the last phone number verified by SMS code. The number in a saved draft counts as verified. */
  const [checked, setChecked] = useState(draft?.phoneNumberOne ?? '');
  const arrived = useRef<ArrivedPhotos>({});
  const change = (part: Partial<Answers>) => setAnswers(known => ({ ...known, ...part }));
  const endInHistory = () =>
    navigate('RegistrationHistory', { registration, endsSteps: true }, { replace: true });
  useHeader({
    title: stepTitle(origin, '首诊建档登记表'),
    leaveWarning: draft ? !isSameValue(answers, answersOf(draft)) && UNSAVED : '确定放弃此次首诊建档信息吗？',
  });

  const lists = {
    nation: useDictionary(dictionaries.nation, hospitalNo, items.includes('nation')),
    profession: useDictionary(dictionaries.profession, hospitalNo, items.includes('profession')),
  };
  const onCertificate = lists.nation.data?.find(({ dictName }) => dictName && dictName === info.nation);
  const whole = { ...answers, nation: answers.nation ?? onCertificate };
  const errors = useFormErrors<Item>({
    nation: whole.nation,
    profession: whole.profession,
    phone: [whole.phoneNumberOne, checked],
    phone2: whole.phoneNumberTwo,
    marriage: whole.whetherMarry,
    job: [whole.whetherJob, whole.organizationName],
    expense: [whole.expenseType, whole.medicalInsuranceNo],
    allergy: whole.allergicHistory,
  });

  const submit = useSubmit(async (insertType: InsertType) => {
    if (errors.anyIn(checksOf(form, items, whole, checked))) return;
    const isSent = insertType === InsertType.Commit;
    if (isSent && (isGeneric || config.buildCommitShowFlag)) {
      const notice = { html: ownOr(CHECK_WELL, config.buildCommitShow), buttons: ['取消', '确定'] };
      if (!(await showNotice(service, notice))) return;
    }
    const look = () => navigate('RegistrationHistory', { registration });
    const firstVisitId = await sendRegistration(service, filled, whole, insertType, arrived.current, look);
    if (firstVisitId === undefined) return;
    if (isSent) navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId }, { replace: true });
    else endInHistory();
  });
  const remove = useSubmit(async () => {
    if (await deleteRegistration(service, draft?.firstVisitId ?? '')) endInHistory();
  });

  const askPhone = useSubmit(async () => {
    const { phoneNumberOne: mobile } = answers;
    if (errors.anyIn([['phone', !ValidateTools.validateMobile(mobile), '请输入有效的手机号']])) return;
    if (await checkPhone(service, mobile)) setChecked(mobile);
  });
  const chooseFrom = (item: 'nation' | 'profession') => async () => {
    const { data, loading, reload } = lists[item];
    if (!data?.length) return loading ? undefined : reload();
    const options = data.map(value => ({ label: value.dictName, value }));
    const selected = data.find(({ dictCode }) => dictCode === whole[item]?.dictCode);
    const entry = await pickOption(service, options, selected, nameOf(form, item));
    if (entry) change({ [item]: entry });
  };
  const dictionaryQuestion = (item: 'nation' | 'profession') => (asked: Asked) => (
    <FormRow
      {...asked}
      kind="ends"
      value={whole[item]?.dictName}
      placeholder={stateOf(lists[item])}
      onPress={chooseFrom(item)}
    />
  );
  const chooseExpense = async () => {
    const expenseType = await pickOption(service, expensesToChoose, answers.expenseType, '费别类型');
    if (!expenseType) return;
    change({ expenseType, ...(expenseType !== CITY_INSURANCE && { medicalInsuranceNo: '' }) });
  };

  const questions: Record<Item, (asked: Asked) => ReactNode> = {
    nation: dictionaryQuestion('nation'),
    profession: dictionaryQuestion('profession'),
    phone: asked => (
      <TextQuestion
        {...asked}
        {...phoneField}
        remark="请务必填写患者的手机号，该号码将用于后续就诊、通知患者重要诊疗信息等"
        value={answers.phoneNumberOne}
        change={text => change({ phoneNumberOne: extractMobile(text) })}
        right={
          checked && checked === answers.phoneNumberOne ? (
            <Text style={styles.checked}>已校验</Text>
          ) : (
            <CodeButton label="获取验证码" isWaiting={false} onPress={askPhone} />
          )
        }
      />
    ),
    phone2: asked => (
      <TextQuestion
        {...asked}
        {...phoneField}
        value={answers.phoneNumberTwo}
        change={text => change({ phoneNumberTwo: extractMobile(text) })}
      />
    ),
    marriage: asked => (
      <ChoiceRow
        {...asked}
        options={marriages}
        selected={answers.whetherMarry}
        onSelect={whetherMarry => change({ whetherMarry })}
      />
    ),
    job: asked => (
      <>
        <ChoiceRow
          {...asked}
          options={jobs}
          selected={answers.whetherJob}
          onSelect={whetherJob => change({ whetherJob })}
        />
        {answers.whetherJob === '1' && (
          <View style={styles.more}>
            <Remark text="请务必准确填写单位名称" />
            <AnswerField
              label="工作单位名称"
              value={answers.organizationName}
              placeholder="请输入工作单位名称"
              maxLength={200}
              change={organizationName => change({ organizationName })}
            />
          </View>
        )}
      </>
    ),
    expense: asked => (
      <>
        <FormRow {...asked} kind="ends" value={expenseName(answers.expenseType)} onPress={chooseExpense} />
        {answers.expenseType === CITY_INSURANCE && (
          <View style={styles.more}>
            <Remark text="本市医保卡卡号" />
            <AnswerField
              label="本市医保卡卡号"
              value={answers.medicalInsuranceNo}
              placeholder="医保卡号指医保卡条形码下方的12位数"
              maxLength={12}
              change={medicalInsuranceNo => change({ medicalInsuranceNo })}
            />
          </View>
        )}
      </>
    ),
    allergy: asked => (
      <TextQuestion
        {...asked}
        value={answers.allergicHistory}
        placeholder="请输入过敏史"
        maxLength={200}
        change={allergicHistory => change({ allergicHistory })}
      />
    ),
  };
  const keepsDrafts =
    origin === OriginalPage.FirstVisitRegistration && (isGeneric || config.saveTemporarilyFlag);
  return (
    <FormPage
      footer={
        <ButtonRow>
          {keepsDrafts && <Button text="暂存" wide onPress={() => submit(InsertType.Store)} />}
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
      {cardsOf(items).map(together => (
        <FormGroup key={together[0]}>
          {together.map(item => (
            <Fragment key={item}>
              {questions[item]({
                label: `${items.indexOf(item) + 1}.${nameOf(form, item)}`,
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
      {draft && <Button text="删除此次填报" kind="danger" onPress={remove} />}
    </FormPage>
  );
}

const inOneLine: readonly Item[] = ['nation', 'profession', 'marriage'];
/** Groups the questions into cards. Consecutive single-line questions share a card. */
const cardsOf = (items: readonly Item[]) =>
  items.reduce<Item[][]>((cards, item) => {
    const last = cards.at(-1)?.at(-1);
    if (last && inOneLine.includes(last) && inOneLine.includes(item)) cards.at(-1)?.push(item);
    else cards.push([item]);
    return cards;
  }, []);

const styles = StyleSheet.create({
  remark: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  checked: { fontSize: 14, fontWeight: '600', color: colors.success },
  more: { gap: 8, paddingBottom: 15 },
  remarks: { gap: 12, paddingHorizontal: 4 },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
});
