import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { SmsCodeRow } from '../../trelliskit/form/smsCode';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { accountOperations } from '../operations';
import { createPasswordChecks, passwordRules } from '../rules';
import { digestOf, useAccountPhoneNumber } from './accountStore';
import { CodeRecipientText, SmsCodeType, useAccountCodeButton } from './code';
import { offerSignIn } from './signOut';

/** Sets a new password. The user proves their identity with an SMS code, so the old password isn't needed. */
export function ModifyPasswordPage() {
  const { service, launch, send, showError, host, toast } = useService();
  const mobile = useAccountPhoneNumber();
  const closeScreen = useCloseScreen();
  const [input, setInput] = useState({ code: '', password: '' });
  const errors = useFormErrors(input);
  const { code, password } = input;
  const codeButton = useAccountCodeButton(SmsCodeType.password, mobile);
  const { title, placeholder, explanation } = passwordRules(service);
  useHeader({ title });
  const changeInput = (changes: Partial<typeof input>) => setInput(previous => ({ ...previous, ...changes }));

  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.showAny([
      ['code', !code, '请输入验证码'],
      ...createPasswordChecks(service, password).map(check => ['password', ...check] as const),
    ]);
    if (hasErrors) return;
    const { app, deviceCode, deviceId, deviceModel, plat, sysVersion, ticket, version } = launch;
    const digest = digestOf(password);
    const requestFields = {
      app,
      deviceCode,
      deviceId,
      deviceModel,
      mobile,
      plat,
      sysVersion,
      ticket,
      version,
      code,
      password: digest,
    };
    const result = await send(accountOperations.ResetPassWord, requestFields, {
      onSuccess: () => host.app?.updatePassword?.(digest),
    });
    if (isOutcomeUnknown(result))
      return offerSignIn(service, '新密码可能已经生效。重新登录即可确认：先用新密码，登录不了再用原密码。');
    if (!result.ok) return showError(result);
    toast('修改成功!');
    closeScreen();
  });

  return (
    <FormPage>
      <CodeRecipientText mobile={mobile} />
      <FormGroup>
        <SmsCodeRow
          label="验证码"
          value={code}
          onChange={text => changeInput({ code: text })}
          codeButton={codeButton}
          error={errors.get('code')}
        />
        <FormRow
          label="新密码"
          placeholder={placeholder}
          value={password}
          onChange={text => changeInput({ password: text })}
          secureTextEntry
          autoCapitalize="none"
          error={errors.get('password')}
        />
      </FormGroup>
      {/* Explain the password rules, unless the validation error already shows the same text. */}
      {errors.get('password')?.text !== explanation.join('') && (
        <Text style={styles.hint}>
          {explanation[0]}
          <Text style={[styles.hint, styles.important]}>{explanation[1]}</Text>
          {explanation[2]}
        </Text>
      )}
      <SubmitButton text="确定修改" onPress={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: 4, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  important: { color: colors.error },
});
