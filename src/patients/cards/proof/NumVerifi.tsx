import { useRef, useState } from 'react';
import { FormGroup, FormPage, FormRow, SubmitButton } from '../../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../../trelliskit/form/smsCode';
import type { Failure } from '../../../trelliskit/request';
import { maskedMobile } from '../../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { ErrorView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { type Service, useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { cards } from '../../operations';
import { takesCardsOver } from '../../rules';
import { type BindCardRecord, bindCard } from '../BindCardService';
import { useCardBound, useLookForCard } from '../cardBound';
import { Refusal } from './Refusal';

const NOT_A_MOBILE = '3104';
const NOT_MATCHED = '69';

/** Requests the phone number that the hospital has on file for the patient. */
function askForPhone({ service, launch, call }: Service, record: BindCardRecord) {
  const { cardNo, cardType, hospitalNo, idNo, patientName: name, pid, idType } = record;
  const { userId, app: appCode } = launch;
  const fields = { cardNo, cardType, hospitalNo, idNo, name, userId, pid };
  const ofVersion4 = Number.parseInt(cards.GetBindPhone(service).version, 10) >= 4;
  return call(cards.GetBindPhone, ofVersion4 ? { ...fields, appCode, idType } : fields, { parse: phoneIn });
}

/**
 * Extracts the phone number. Depending on the edition, the response is a record, a list of records, or a record with a
 * `patPhones` list.
 */
function phoneIn(data: unknown): string {
  const { mobile, patPhones } = Object(Array.isArray(data) ? data[0] : data);
  return String(mobile ?? patPhones?.[0] ?? '').trim();
}

const NO_PHONE = '绑卡需要验证手机号码，未能找到您在我院预留的手机号码，请到医院建卡窗口补充手机号后再试。';

/**
 * Returns the message for a failure that a retry can't fix: the patient's details don't match, or the phone number on
 * file is not a mobile number. Returns `undefined` for any other failure.
 */
function refusalOf({ code, data }: Failure): string | undefined {
  if (code === NOT_MATCHED) return '您填写的资料无法验证通过，请核实后重试。';
  if (code !== NOT_A_MOBILE) return undefined;
  const kept = phoneIn(data).replace(/^(..).{0,3}/, '$1***');
  return `绑卡需要验证手机号码，检测到您在医院预留的${kept}号码非手机号码，请到医院建卡窗口修改后再试。`;
}

/** Binds a card after the user enters an SMS code sent to the phone number on file at the hospital. */
export function NumVerifi({ route }: ScreenProps<'NumVerifi'>) {
  const service = useService();
  const record = route.params.otherParam;
  const [typed, setTyped] = useState('');
  useHeader({ title: '手机号验证', leaveWarning: !!typed && UNSAVED });
  const { data: mobile, failure, loading, reload } = useLoad(() => askForPhone(service, record), [record]);

  if (mobile) return <PhoneProof key={mobile} {...{ record, mobile, typed, setTyped }} />;
  if (loading) return <LoadingCanBack />;
  const refusal = failure ? refusalOf(failure) : NO_PHONE;
  if (refusal) return <Refusal text={refusal} />;
  return failure && <ErrorView failure={failure} onRetry={reload} />;
}

interface PhoneProofProps {
  record: BindCardRecord;
  mobile: string;
  /** The SMS code typed so far. */
  typed: string;
  setTyped(code: string): void;
}

function PhoneProof({ record, mobile, typed, setTyped }: PhoneProofProps) {
  const { service, launch, call, showError, busy, toast } = useService();
  /**
   * The last SMS code that the platform accepted. SMS codes are often single-use, so this code isn't verified again
   * when the user retries binding the card.
   */
  const proved = useRef('');
  const look = useLookForCard();
  const cardBound = useCardBound();
  const sms = useSmsCode(() => call(cards.GetSendcode, { app: launch.app, mobile, type: '5' }));

  const submit = useSubmit(async () => {
    if (!typed) return toast('请输入正确的验证码');
    if (typed !== proved.current) {
      const result = await busy(call(cards.GetValidcode, { app: launch.app, code: typed, mobile }));
      if (!result.ok) return showError(result);
      if (String(result.data) !== '1') return toast('请输入正确的验证码');
      proved.current = typed;
    }
    const { recordId: _, ...owned } = record;
    if (await bindCard(service, owned, look, takesCardsOver(service))) cardBound(record.pid, 'first');
  });

  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <FormGroup>
        <FormRow label="医院预留手机号" value={maskedMobile(mobile)} />
        <SmsCodeRow label="短信验证码" placeholder="请输入" value={typed} onChange={setTyped} sms={sms} />
      </FormGroup>
      <Notice>如果您预留的手机号码已经变更，无法接收验证短信，请到医院建卡窗口更新手机号</Notice>
    </FormPage>
  );
}
