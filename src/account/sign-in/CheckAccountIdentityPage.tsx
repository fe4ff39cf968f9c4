import { useState } from 'react';
import { Keyboard } from 'react-native';
import { members } from '../../patients';
import { FormGroup, FormPage, NextStep, useFaults } from '../../trelliskit/form';
import { SmsCodeRow } from '../../trelliskit/form/smsCode';
import { host } from '../../trelliskit/host';
import { busy, toast } from '../../trelliskit/overlay';
import { call, tell } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { variables } from '../../trelliskit/session';
import { CodeFor, CodeReceiver, useAccountCode } from './code';
import { useMobile } from './MyAccountSpace';

/** Closes the account of who can read its messages. */
export function CheckAccountIdentityPage() {
  const mobile = useMobile();
  const faults = useFaults<'code'>();
  const [code, setCode] = useState('');
  const sms = useAccountCode(CodeFor.closing, mobile);
  useHeader({ title: '校验身份' });
  const close = useSubmit(async () => {
    Keyboard.dismiss();
    if (faults.found([['code', !code, '请输入验证码']])) return;
    const { app, userId, plat } = variables;
    const answer = await busy(call(members.Userloginoff, { app, userId, code, plat }));
    if (!answer.ok) return tell(answer);
    toast('注销成功!');
    // The host leaves the service at once: the message needs a moment to be seen.
    await new Promise<void>(done => setTimeout(done, 500));
    host.send('loginOutAction', 'loginOutAction');
  });
  return (
    <FormPage>
      <CodeReceiver mobile={mobile} />
      <FormGroup>
        <SmsCodeRow
          label="验证码"
          value={code}
          change={text => {
            faults.clear();
            setCode(text);
          }}
          sms={sms}
          fault={faults.at('code')}
        />
      </FormGroup>
      <NextStep text="确定并注销账号" press={close} />
    </FormPage>
  );
}
