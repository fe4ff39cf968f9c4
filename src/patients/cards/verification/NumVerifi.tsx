import { useRef, useState } from 'react';
import { FormGroup, FormPage, FormRow, SubmitButton } from '../../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../../trelliskit/form/smsCode';
import type { Failure } from '../../../trelliskit/request';
import { maskMobile } from '../../../trelliskit/rules/text';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { ErrorView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { type Service, useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { cardOperations } from '../../operations';
import { canTakeOverCards } from '../../rules';
import { type BindCardRequest, bindCard } from '../BindCardService';
import { useFinishCardBinding, useOpenMemberDetail } from '../finishCardBinding';
import { CannotBindView } from './CannotBindView';

const NOT_A_MOBILE_NUMBER_ERROR_CODE = '3104';
const DETAILS_MISMATCH_ERROR_CODE = '69';

/** Requests the phone number that the hospital has on file for the patient. */
function loadPhoneNumber({ service, launch, call }: Service, request: BindCardRequest) {
  const { cardNo, cardType, hospitalNo, idNo, patientName: name, pid, idType } = request;
  const { userId, app: appCode } = launch;
  const fields = { cardNo, cardType, hospitalNo, idNo, name, userId, pid };
  const isVersion4OrLater = Number.parseInt(cardOperations.GetBindPhone(service).version, 10) >= 4;
  return call(cardOperations.GetBindPhone, isVersion4OrLater ? { ...fields, appCode, idType } : fields, {
    parse: parsePhoneNumber,
  });
}

/**
 * Extracts the phone number. Depending on the edition, the response is a record, a list of records, or a record with a
 * `patPhones` list.
 */
function parsePhoneNumber(raw: unknown): string {
  const { mobile, patPhones } = Object(Array.isArray(raw) ? raw[0] : raw);
  return String(mobile ?? patPhones?.[0] ?? '').trim();
}

const NO_PHONE_MESSAGE =
  '绑卡需要验证手机号码，未能找到您在我院预留的手机号码，请到医院建卡窗口补充手机号后再试。';

/**
 * Returns the message for a failure that a retry can't fix: the patient's details don't match, or the phone number on
 * file is not a mobile number. Returns `undefined` for any other failure.
 */
function blockingReasonOf({ code, data }: Failure): string | undefined {
  if (code === DETAILS_MISMATCH_ERROR_CODE) return '您填写的资料无法验证通过，请核实后重试。';
  if (code !== NOT_A_MOBILE_NUMBER_ERROR_CODE) return undefined;
  const maskedPhone = parsePhoneNumber(data).replace(/^(..).{0,3}/, '$1***');
  return `绑卡需要验证手机号码，检测到您在医院预留的${maskedPhone}号码非手机号码，请到医院建卡窗口修改后再试。`;
}

/** Binds a card after the user enters an SMS code sent to the phone number on file at the hospital. */
export function NumVerifi({ route }: ScreenProps<'NumVerifi'>) {
  const service = useService();
  const request = route.params.otherParam;
  useHeader({ title: '手机号验证' });
  const {
    data: mobile,
    failure,
    loading,
    reload,
  } = useLoad(() => loadPhoneNumber(service, request), [request], { ignoresChanges: true });

  if (mobile) return <PhoneVerification request={request} mobile={mobile} />;
  if (loading) return <LoadingCanBack />;
  const blockingReason = failure ? blockingReasonOf(failure) : NO_PHONE_MESSAGE;
  if (blockingReason) return <CannotBindView reason={blockingReason} />;
  return failure && <ErrorView failure={failure} onRetry={reload} />;
}

function PhoneVerification({ request, mobile }: { request: BindCardRequest; mobile: string }) {
  const { service, launch, call, showError, busy, toast } = useService();
  const [smsCode, setSmsCode] = useState('');
  /**
   * The last SMS code that the platform accepted. SMS codes are often single-use, so this code isn't verified again
   * when the user retries binding the card.
   */
  const verifiedCode = useRef('');
  const openMemberDetail = useOpenMemberDetail();
  const finishCardBinding = useFinishCardBinding();
  const codeButton = useSmsCode(() =>
    call(cardOperations.GetSendcode, { app: launch.app, mobile, type: '5' }),
  );

  const submit = useSubmit(async () => {
    if (!smsCode) return toast('请输入正确的验证码');
    if (smsCode !== verifiedCode.current) {
      const result = await busy(
        call(cardOperations.GetValidcode, { app: launch.app, code: smsCode, mobile }),
      );
      if (!result.ok) return showError(result);
      if (String(result.data) !== '1') return toast('请输入正确的验证码');
      verifiedCode.current = smsCode;
    }
    const { recordId: _, ...requestWithoutRecordId } = request;
    if (await bindCard(service, requestWithoutRecordId, openMemberDetail, canTakeOverCards(service)))
      finishCardBinding(request.pid, 'firstScreen');
  });

  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <FormGroup>
        <FormRow label="医院预留手机号" value={maskMobile(mobile)} />
        <SmsCodeRow
          label="短信验证码"
          placeholder="请输入"
          value={smsCode}
          onChange={setSmsCode}
          codeButton={codeButton}
        />
      </FormGroup>
      <Notice>如果您预留的手机号码已经变更，无法接收验证短信，请到医院建卡窗口更新手机号</Notice>
    </FormPage>
  );
}
