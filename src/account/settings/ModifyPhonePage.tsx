import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { SmsCodeRow } from '../../trelliskit/form/smsCode';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { extractMobile, isMobileNumber } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { accountOperations } from '../operations';
import { accountStore, digestOf } from './accountStore';
import { SmsCodeType, useAccountCodeButton } from './code';
import { offerSignIn } from './signOut';

/** Changes the account's phone number. Requires the password and an SMS code sent to the new number. */
export function ModifyPhonePage() {
  const { service, launch, send, showError, host, toast } = useService();
  const closeScreen = useCloseScreen();
  const [input, setInput] = useState({ mobile: '', code: '', password: '' });
  const errors = useFormErrors(input);
  const { mobile, code, password } = input;
  const codeButton = useAccountCodeButton(SmsCodeType.phone, mobile);
  useHeader({ title: '修改手机号' });
  const changeInput = (changes: Partial<typeof input>) => setInput(previous => ({ ...previous, ...changes }));

  const mobileChecks = [
    ['mobile', !mobile, '请填写手机号'],
    ['mobile', !isMobileNumber(mobile), '请填写正确的手机号'],
  ] as const;
  const sendCode = () => {
    Keyboard.dismiss();
    if (!errors.showAny(mobileChecks)) codeButton.onPress();
  };
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.showAny([
      ...mobileChecks,
      ['code', !code, '请输入验证码'],
      ['password', password.length < 6, '密码需要6位及以上'],
    ]);
    if (hasErrors) return;
    const { app, userId } = launch;
    const requestFields = { app, userId, code, newMobile: mobile, password: digestOf(password) };
    const result = await send(accountOperations.UpdatePhone, requestFields, {
      onSuccess: () => host.send('changeMobile', mobile),
    });
    if (isOutcomeUnknown(result))
      return offerSignIn(
        service,
        '手机号可能已经修改。重新登录即可确认：先用新手机号，登录不了再用原手机号。',
      );
    if (!result.ok) return showError(result, undefined, []);
    accountStore.actionsFor(service).setMobile(mobile);
    toast('修改成功!');
    closeScreen();
  });

  return (
    <FormPage>
      <FormGroup>
        <FormRow
          label="新手机号"
          value={mobile}
          onChange={text => changeInput({ mobile: extractMobile(text) })}
          keyboardType="phone-pad"
          clearable
          error={errors.get('mobile')}
        />
        <SmsCodeRow
          label="验证码"
          value={code}
          onChange={text => changeInput({ code: text })}
          codeButton={{ ...codeButton, onPress: sendCode }}
          error={errors.get('code')}
        />
        <FormRow
          label="登录密码"
          placeholder="请输入当前登录密码"
          value={password}
          onChange={text => changeInput({ password: text })}
          secureTextEntry
          autoCapitalize="none"
          error={errors.get('password')}
        />
      </FormGroup>
      <SubmitButton text="确定修改" onPress={submit} />
    </FormPage>
  );
}
