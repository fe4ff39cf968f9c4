import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { SmsCodeRow } from '../../trelliskit/form/smsCode';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { deleteAccountData } from '../../trelliskit/storage/account';
import { accountOperations } from '../operations';
import { useAccountPhoneNumber } from './accountStore';
import { CodeRecipientText, SmsCodeType, useAccountCodeButton } from './code';
import { offerSignIn } from './signOut';

/** Closes the account after the user enters the SMS code sent to the account's phone. */
export function CheckAccountIdentityPage() {
  const { service, launch, send, showError, host, toast } = useService();
  const mobile = useAccountPhoneNumber();
  const [code, setCode] = useState('');
  const errors = useFormErrors({ code });
  const codeButton = useAccountCodeButton(SmsCodeType.closing, mobile);
  useHeader({ title: '校验身份' });
  const closeAccount = useSubmit(async () => {
    Keyboard.dismiss();
    if (errors.showAny([['code', !code, '请输入验证码']])) return;
    const { app, userId, plat } = launch;
    const requestFields = { app, userId, code, plat };
    const result = await send(accountOperations.Userloginoff, requestFields, {
      onSuccess() {
        deleteAccountData(userId);
        toast('注销成功!');
        // The host closes the service immediately on sign-out, so wait a moment to let the user see the toast.
        setTimeout(() => host.send('loginOutAction', 'loginOutAction'), 500);
      },
    });
    if (isOutcomeUnknown(result)) {
      deleteAccountData(userId); // the account may already be closed
      await offerSignIn(service, '账号可能已经注销。重新登录即可确认：登录不了，说明已经注销。');
    } else if (!result.ok) showError(result);
  });
  return (
    <FormPage>
      <CodeRecipientText mobile={mobile} />
      <FormGroup>
        <SmsCodeRow
          label="验证码"
          value={code}
          onChange={setCode}
          codeButton={codeButton}
          error={errors.get('code')}
        />
      </FormGroup>
      <SubmitButton text="确定并注销账号" onPress={closeAccount} />
    </FormPage>
  );
}
