import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChoiceRow, FormGroup, FormPage, FormRow, NextStep, useFaults } from '../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../trelliskit/form/smsCode';
import { TextBox } from '../../trelliskit/form/textBox';
import { ask, busy, toast } from '../../trelliskit/overlay';
import { pickOne } from '../../trelliskit/overlay/pickers';
import { sendPhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { eachOf, isCode, recordOf, textOf } from '../../trelliskit/rules/json';
import { personText } from '../../trelliskit/rules/text';
import { ValidateTools } from '../../trelliskit/rules/validate';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { SubjectCard } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { FormToFill } from '..';
import { showNotice } from '../notices';
import { publicFields, registrations } from '../registration';
import {
  type Answers,
  type DictEntry,
  type FormName,
  type Item,
  itemsOf,
  marriages,
  nameOf,
  noAnswers,
} from './items';
import { StoredForm } from './StoredForm';

const jobs = [
  { label: '无', value: '0' },
  { label: '有', value: '1' },
];
const dictionaries = { nation: '6', profession: '4' } as const;

const readEntries = eachOf(recordOf({ dictCode: textOf, dictName: textOf }));

interface FormProps {
  form: FormName;
  route: ScreenProps<FormName>['route'];
}

const RegistrationForm = ({ form, route }: FormProps) =>
  'firstVisitId' in route.params ? (
    <StoredForm form={form} firstVisitId={route.params.firstVisitId} />
  ) : (
    <NewForm form={form} {...route.params} />
  );

/** What the hospital wants to know beyond the certificate; then the registration goes out. */
function NewForm({ form, registration, info, photos }: FormToFill & { form: FormName }) {
  const { config, type, hospitalNo } = registration;
  const open = useOpen();
  const leave = useLeave();
  const faults = useFaults<Item>();
  const items = itemsOf(form, type);
  const [answers, setAnswers] = useState<Answers>(noAnswers);
  const [code, setCode] = useState('');
  /** The number whose holder has answered. */
  const [verified, setVerified] = useState('');
  const change = (part: Partial<Answers>) => setAnswers(known => ({ ...known, ...part }));
  const back = useSubmit(async () => {
    if ((await ask({ title: '确定放弃此次首诊建档信息吗？', buttons: ['取消', '确定'] })) === 1) leave();
  });
  useHeader({ title: '首诊建档登记表', back });

  const dictionary = (dictType: string) => async () => {
    const answer = await call(registrations.Getrealtimedict, { dictType, hospitalNo }, { read: readEntries });
    if (!answer.ok || !answer.data) return answer;
    // Most are of the one; the others keep their order.
    const data = [...answer.data].sort(
      (a, b) => Number(b.dictName === '汉族') - Number(a.dictName === '汉族'),
    );
    return { ...answer, data };
  };
  const nothing = async () => ({ ok: true, code: '0', message: '' }) as const;
  const lists = {
    nation: useLoad(items.includes('nation') ? dictionary(dictionaries.nation) : nothing, []),
    profession: useLoad(items.includes('profession') ? dictionary(dictionaries.profession) : nothing, []),
  };
  const nation =
    answers.nation ?? lists.nation.data?.find(({ dictName }) => dictName && dictName === info.nation);

  const { phoneNumberOne: mobile } = answers;
  const { app } = variables;
  const sms = useSmsCode(() => call(registrations.GetSendcode, { app, mobile, type: '5' }), {
    idle: '获取验证码',
    again: '重新获取',
    sent: '验证码已发送',
  });
  const checkPhone = async () => {
    if (mobile === verified) return true;
    if (!code) return !faults.found([['phone', true, '请获取验证码进行手机号校验']]);
    const checked = await busy(call(registrations.GetValidcode, { app, code, mobile }));
    const isRight = checked.ok && !isCode(checked.data, '0');
    if (isRight) setVerified(mobile);
    else if (checked.ok) toast('请输入正确的验证码');
    else tell(checked);
    return isRight;
  };

  const wants = (item: Item, isMissing: boolean) => items.includes(item) && isMissing;
  const submit = useSubmit(async () => {
    const checks: readonly (readonly [Item, boolean, string])[] = [
      ['nation', wants('nation', !nation), '请选择民族'],
      ['phone', !mobile, `请填写${nameOf(form, 'phone')}`],
      ['phone', !ValidateTools.validateMobile(mobile), '请输入有效的手机号'],
      ['profession', wants('profession', !answers.profession), '请选择职业'],
      ['marriage', wants('marriage', !answers.whetherMarry), '请选择婚姻状况'],
      ['job', wants('job', answers.whetherJob === '1' && !answers.organizationName), '请填写工作单位'],
      ['allergy', wants('allergy', !answers.allergicHistory), '请填写过敏史'],
    ];
    const inOrder = [...checks].sort((a, b) => items.indexOf(a[0]) - items.indexOf(b[0]));
    if (faults.found(inOrder) || !(await checkPhone())) return;
    if (
      config.buildCommitShowFlag &&
      !(await showNotice({ html: config.buildCommitShow, buttons: ['取消', '确定'] }))
    )
      return;

    // A registration without the photos that the hospital wants can't be mended later: all of them first.
    const taken = photos.filter(photo => photo !== undefined);
    const addresses = taken.length
      ? await sendPhotos(taken, async (pictureBase64, at) => {
          const fields = { pictureBase64, pictureType: String(at + 1) };
          const answer = await call(registrations.Uploadfirstvisitpicture, fields, { read: textOf });
          // Without an address the registration would lack the photo.
          return answer.ok && !answer.data ? { ok: false, code: '', message: '' } : answer;
        })
      : [];
    if (!addresses) return;
    const head = info.patientHead
      ? await call(registrations.Uploadfirstvisitpicture, {
          pictureBase64: info.patientHead,
          pictureType: '3',
        })
      : undefined;
    const sent = await busy(
      call(
        registrations.Insertpatientinformation,
        {
          ...publicFields(registration),
          ...info,
          ...answers,
          ...{ nation: info.nation, profession: undefined },
          ...{ expenseType: '', insertType: '2', localExceptTransaction: '', temporaryCardCode: '' },
          ...{ whetherAppointment: '', whetherSeeBreast: '', firstVisitId: '', medicalInsuranceNo: '' },
          ...{ provinceAreaCode: '', provinceAreaName: '', cityAreaCode: '', cityAreaName: '' },
          ...{ districtAreaCode: '', districtAreaName: '', plat: launchText('plat') },
          patientCredentFrontUrl: addresses[0] ?? '',
          patientCredentBackUrl: addresses[1] ?? '',
          patientHeadUrl: head?.ok ? textOf(head.data) : '',
          ...{ nationCode: nation?.dictCode ?? '', nationName: nation?.dictName ?? '' },
          recordPatternType: type,
          professionCode: answers.profession?.dictCode ?? '',
          professionName: answers.profession?.dictName ?? '',
        },
        { read: textOf },
      ),
      '正在提交',
    );
    if (!sent.ok) return tell(sent);
    const firstVisitId = sent.data ?? '';
    open('RegistrationInfomation_VEKOR', { registration, firstVisitId }, { instead: true });
  });

  const chosen = { nation, profession: answers.profession };
  const chooseFrom = (item: 'nation' | 'profession') => async () => {
    const { data, failed, reload } = lists[item];
    if (failed) return reload();
    const options = (data ?? []).map((value: DictEntry) => ({ label: value.dictName, value }));
    const entry = await pickOne(options, chosen[item], nameOf(form, item));
    if (entry) change({ [item]: entry });
  };

  const rows: Record<Item, (label: string) => React.ReactNode> = {
    nation: label => (
      <FormRow
        label={label}
        value={nation?.dictName}
        hint={lists.nation.failed ? '加载失败，点击重试' : undefined}
        press={chooseFrom('nation')}
        fault={faults.at('nation')}
      />
    ),
    profession: label => (
      <FormRow
        label={label}
        value={answers.profession?.dictName}
        hint={lists.profession.failed ? '加载失败，点击重试' : undefined}
        press={chooseFrom('profession')}
        fault={faults.at('profession')}
      />
    ),
    phone: label => (
      <View>
        <FormRow
          label={label}
          value={mobile}
          hint="请输入有效的手机号"
          keyboardType="number-pad"
          max={11}
          change={phoneNumberOne => change({ phoneNumberOne })}
          right={!!mobile && mobile === verified && <Text style={styles.checked}>已校验</Text>}
          fault={faults.at('phone')}
        />
        <Text style={styles.hint}>请务必填写患者的手机号，该号码将用于后续就诊、通知患者重要诊疗信息等</Text>
        {(!mobile || mobile !== verified) && (
          <SmsCodeRow
            label="验证码"
            value={code}
            change={setCode}
            sms={{
              ...sms,
              tap: () => (ValidateTools.validateMobile(mobile) ? sms.tap() : toast('请输入有效的手机号')),
            }}
          />
        )}
      </View>
    ),
    phone2: label => (
      <FormRow
        label={label}
        value={answers.phoneNumberTwo}
        hint="请输入有效的手机号"
        keyboardType="number-pad"
        max={11}
        change={phoneNumberTwo => change({ phoneNumberTwo })}
      />
    ),
    marriage: label => (
      <ChoiceRow
        label={label}
        options={marriages}
        selected={answers.whetherMarry}
        choose={whetherMarry => change({ whetherMarry })}
        fault={faults.at('marriage')}
      />
    ),
    job: label => (
      <View>
        <ChoiceRow
          label={label}
          options={jobs}
          selected={answers.whetherJob}
          choose={whetherJob => change({ whetherJob })}
        />
        {answers.whetherJob === '1' && (
          <FormRow
            label="单位名称"
            value={answers.organizationName}
            hint="请输入工作单位名称"
            max={200}
            change={organizationName => change({ organizationName })}
            fault={faults.at('job')}
          />
        )}
      </View>
    ),
    allergy: label => (
      <View>
        <Text style={styles.label}>{label}</Text>
        <TextBox
          label={label}
          hint="请输入过敏史"
          max={200}
          over="过敏史不能超过200个字符！"
          value={answers.allergicHistory}
          change={allergicHistory => change({ allergicHistory })}
          fault={faults.at('allergy')}
        />
      </View>
    ),
  };
  return (
    <FormPage foot={<NextStep text="提交" press={submit} />}>
      <SubjectCard
        facts={[
          ['患者', personText(info.patientName, info.sex, 0)],
          ['证件号', info.identityCard],
          ['地址', info.familyAddress],
        ]}
      />
      {items.map((item, at) => (
        <FormGroup key={item}>{rows[item](`${at + 1}.${nameOf(form, item)}`)}</FormGroup>
      ))}
    </FormPage>
  );
}

export const RegistrationFormVekor = ({ route }: ScreenProps<'RegistrationFormVekor'>) => (
  <RegistrationForm form="RegistrationFormVekor" route={route} />
);
export const RegistrationFormPelov = ({ route }: ScreenProps<'RegistrationFormPelov'>) => (
  <RegistrationForm form="RegistrationFormPelov" route={route} />
);
export const RegistrationFormNopim = ({ route }: ScreenProps<'RegistrationFormNopim'>) => (
  <RegistrationForm form="RegistrationFormNopim" route={route} />
);

const styles = StyleSheet.create({
  hint: { paddingBottom: 12, fontSize: 13, lineHeight: 19, color: colors.third },
  label: { paddingTop: 14, fontSize: 15, lineHeight: 22, color: colors.third },
  checked: { fontSize: 14, color: colors.success },
});
