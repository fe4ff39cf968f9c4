import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { members } from '../../patients';
import { FormGroup, FormPage, FormRow, NextStep, useFaults } from '../../trelliskit/form';
import { SmsCodeRow } from '../../trelliskit/form/smsCode';
import { host } from '../../trelliskit/host';
import { busy, toast } from '../../trelliskit/overlay';
import { call, tell } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLeave } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { passwordFaults, passwordRules } from '../rules';
import { CodeFor, CodeReceiver, useAccountCode } from './code';
import { digestOf, useMobile } from './MyAccountSpace';

/** Sets a new password; a code to the account's phone takes the place of the old one. */
export function ModifyPasswordPage() {
  const mobile = useMobile();
  const leave = useLeave();
  const faults = useFaults<'code' | 'password'>();
  const [typed, setTyped] = useState({ code: '', password: '' });
  const { code, password } = typed;
  const sms = useAccountCode(CodeFor.password, mobile);
  const { title, hint, explanation } = passwordRules();
  useHeader({ title });
  const change = (part: Partial<typeof typed>) => {
    faults.clear();
    setTyped(before => ({ ...before, ...part }));
  };

  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    const faulty = faults.found([
      ['code', !code, '请输入验证码'],
      ...passwordFaults(password).map(fault => ['password', ...fault] as const),
    ]);
    if (faulty) return;
    const { app, deviceCode, deviceId, deviceModel, plat, sysVersion, ticket, version } = variables;
    const account = { app, deviceCode, deviceId, deviceModel, mobile, plat, sysVersion, ticket, version };
    const digest = digestOf(password);
    const answer = await busy(call(members.ResetPassWord, { ...account, code, password: digest }));
    if (!answer.ok) return tell(answer);
    host.app?.updatePassword?.(digest);
    toast('修改成功!');
    leave();
  });

  return (
    <FormPage>
      <CodeReceiver mobile={mobile} />
      <FormGroup>
        <SmsCodeRow
          label="验证码"
          value={code}
          change={text => change({ code: text })}
          sms={sms}
          fault={faults.at('code')}
        />
        <FormRow
          label="新密码"
          hint={hint}
          value={password}
          change={text => change({ password: text })}
          secureTextEntry
          autoCapitalize="none"
          fault={faults.at('password')}
        />
      </FormGroup>
      <Text style={styles.hint}>
        {explanation[0]}
        <Text style={[styles.hint, styles.important]}>{explanation[1]}</Text>
        {explanation[2]}
      </Text>
      <NextStep text="确定修改" press={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: 4, fontSize: 13, lineHeight: 20, color: colors.third },
  important: { color: colors.error },
});
