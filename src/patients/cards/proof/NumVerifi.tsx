import { useState } from 'react';
import { FormGroup, FormPage, FormRow, NextStep } from '../../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../../trelliskit/form/smsCode';
import { ask, busy, toast } from '../../../trelliskit/overlay';
import { call, reasonOf, tell } from '../../../trelliskit/request';
import { useHeader } from '../../../trelliskit/screens/header';
import { useMount, useSubmit } from '../../../trelliskit/screens/hooks';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useLeave } from '../../../trelliskit/screens/navigation';
import { variables } from '../../../trelliskit/session';
import { Notice } from '../../../trelliskit/views';
import { cards } from '../../operations';
import { takesCardsOver } from '../../rules';
import { type BindCardRecord, bindCard } from '../BindCardService';
import { useCardBound } from '../cardBound';

const NOT_A_MOBILE = '3104';
const NOT_MATCHED = '69';
const NO_PHONE = '请返回检查您的绑卡信息';

/** The phone number that the hospital keeps for a patient. */
function askForPhone(record: BindCardRecord) {
  const { cardNo, cardType, hospitalNo, idNo, patientName: name, pid, idType } = record;
  const { userId, app: appCode } = variables;
  const fields = { cardNo, cardType, hospitalNo, idNo, name, userId, pid };
  const ofVersion4 = Number.parseInt(cards.GetBindPhone().version, 10) >= 4;
  return call(cards.GetBindPhone, ofVersion4 ? { ...fields, appCode, idType } : fields);
}

/** Editions answer with a record, with a list of them, or with the numbers alone. */
function phoneIn(data: unknown): string {
  const { mobile, patPhones } = Object(Array.isArray(data) ? data[0] : data);
  return String(mobile ?? patPhones?.[0] ?? '').trim();
}

/** Binds a card after the user has shown to hold the phone that the hospital knows. */
export function NumVerifi({ route }: ScreenProps<'NumVerifi'>) {
  const record = route.params.otherParam;
  const [mobile, setMobile] = useState('');
  const [typed, setTyped] = useState('');
  const leave = useLeave();
  const cardBound = useCardBound();
  useHeader({ title: '手机号验证' });

  const findPhone = async () => {
    const answer = await busy(askForPhone(record));
    if (answer.ok) {
      const phone = phoneIn(answer.data);
      setMobile(phone);
      const text = '绑卡需要验证手机号码，未能找到您在我院预留的手机号码，请到医院建卡窗口补充手机号后再试。';
      if (!phone) await ask({ text, buttons: ['确定'] });
      return;
    }
    const kept = phoneIn(answer.data).replace(/^(..).{0,3}/, '$1***');
    const text =
      answer.code === NOT_A_MOBILE
        ? `绑卡需要验证手机号码，检测到您在医院预留的${kept}号码非手机号码，请到医院建卡窗口修改后再试。`
        : answer.code === NOT_MATCHED
          ? '您填写的资料无法验证通过，请核实后重试。'
          : reasonOf(answer);
    await ask({ text, buttons: ['确定'] });
    leave();
  };
  useMount(() => {
    findPhone();
  });

  const sms = useSmsCode(() => call(cards.GetSendcode, { app: variables.app, mobile, type: '5' }));

  const submit = useSubmit(async () => {
    if (!mobile) return toast(NO_PHONE);
    if (!typed) return toast('请输入正确的验证码');
    const answer = await busy(call(cards.GetValidcode, { app: variables.app, code: typed, mobile }));
    if (!answer.ok) return tell(answer);
    if (String(answer.data) !== '1') return toast('请输入正确的验证码');
    const { recordId: _, ...proved } = record;
    if (await bindCard(proved, takesCardsOver())) cardBound('first');
  });

  return (
    <FormPage foot={<NextStep text="提交" press={submit} />}>
      <FormGroup>
        <FormRow label="医院预留手机号" value={`${mobile.slice(0, 3)}****${mobile.slice(7)}`} />
        <SmsCodeRow
          label="短信验证码"
          hint="请输入"
          value={typed}
          change={setTyped}
          sms={{ ...sms, tap: () => (mobile ? sms.tap() : toast(NO_PHONE)) }}
        />
      </FormGroup>
      <Notice>如果您预留的手机号码已经变更，无法接收验证短信，请到医院建卡窗口更新手机号</Notice>
    </FormPage>
  );
}
