import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import {
  holdBack,
  hostCallArguments,
  mockResponse,
  openService,
  waitBriefly,
} from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { fileExists, saveFile } from '../../trelliskit/device/files';
import { deviceOS } from '../../trelliskit/device/platform';

const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const enterText = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const openAccount = (launchParams: Record<string, string> = {}) =>
  openService('Mine_MyAccount', { app: 'VOMAR', ...launchParams });

/** Returns the fields of each logged request that contains `field`. */
const findRequestsWith = (field: string) =>
  hostLog.filter(({ arg }) => Object(arg)[field] !== undefined).map(({ arg }) => arg);

const DIGEST_OF_123456 = 'e10adc3949ba59abbe56e057f20f883e';

test('changing the phone number requires an SMS code and the password, and updates the host and the account page', async () => {
  await openAccount();
  await press('修改手机号');
  await press('获取验证码');
  await screen.findByText('请填写手机号');
  await enterText('新手机号', '15412345678');
  await press('获取验证码');
  await screen.findByText('请填写正确的手机号');
  expect(findRequestsWith('mobile')).toEqual([]);
  await enterText('新手机号', '13905748821');
  await press('获取验证码');
  await screen.findByText('再次发送(59)');
  expect(findRequestsWith('type')).toEqual([{ app: '73152946X8_1', mobile: '13905748821', type: '4' }]);

  await press('确定修改');
  await screen.findByText('请输入验证码');
  await enterText('验证码', '123456');
  await enterText('登录密码', '12345');
  await press('确定修改');
  await screen.findByText('密码需要6位及以上');
  await enterText('登录密码', '654321');
  await press('确定修改');
  await screen.findByText('登录密码错误');
  expect(hostCallArguments('changeMobile')).toEqual([]);
  await enterText('登录密码', '123456');
  await press('确定修改');
  await screen.findByText('139****8821');
  expect(hostCallArguments('changeMobile')).toEqual(['13905748821']);
  expect(findRequestsWith('newMobile').at(-1)).toEqual({
    app: '73152946X8_1',
    userId: expect.any(String),
    code: '123456',
    newMobile: '13905748821',
    password: DIGEST_OF_123456,
  });

  await press('修改密码');
  await press('获取验证码');
  await waitFor(() =>
    expect(findRequestsWith('type').at(-1)).toMatchObject({ mobile: '13905748821', type: '2' }),
  );
});

test('allows another code request immediately when the host sends the SMS itself', async () => {
  await openAccount();
  await press('修改手机号');
  await enterText('新手机号', '18612345678');
  await press('获取验证码');
  await waitFor(() => expect(hostCallArguments('sendMobileMessage')).toHaveLength(1));
  await press('获取验证码');
  await waitFor(() => expect(hostCallArguments('sendMobileMessage')).toHaveLength(2));
});

test('sends only the digest of a new password, never the plain text', async () => {
  await openAccount();
  await press('修改密码');
  await enterText('验证码', '123456');
  await enterText('新密码', 'spring2026');
  await press('确定修改');
  await waitFor(() =>
    expect(hostCallArguments('updatePassword')).toEqual(['4234f40ec61f4de030cc3a251749165f']),
  );
  const { sign: _, ...requestFields } = Object(findRequestsWith('ticket')[0]);
  expect(requestFields).toMatchObject({
    mobile: '13800001234',
    code: '123456',
    ticket: 'made-up',
    version: '6.0.0',
  });
  expect(JSON.stringify(hostLog)).not.toContain('spring2026');
});

test('extracts the code from a pasted SMS and accepts a phone number with a country code and spaces', async () => {
  await openAccount();
  await press('修改手机号');
  await enterText('新手机号', '+86 １３９ 0574 8821');
  await enterText('验证码', '您的验证码是123456，5分钟内有效');
  await enterText('登录密码', '123456');
  await press('确定修改');
  await screen.findByText('139****8821');
});

test("the password page explains that no code can be sent when the account's phone number is missing", async () => {
  jest.spyOn(console, 'warn').mockReturnValue(); // Silence the warning about the missing launch parameter `mobile`.
  await openAccount({ mobile: '' });
  await press('修改密码');
  await press('获取验证码');
  await waitFor(() => expect(screen.getAllByText('未能获取账号的手机号，请重新登录后再试')).toHaveLength(2));
  expect(findRequestsWith('type')).toEqual([]);
});

test('closes the account only with the correct SMS code, then tells the host to sign out', async () => {
  await openAccount();
  await press('注销账号');
  await press('申请注销');
  await press('获取验证码');
  await waitFor(() => expect(findRequestsWith('type')).toMatchObject([{ mobile: '13800001234', type: '5' }]));
  await press('确定并注销账号');
  await screen.findByText('请输入验证码');
  await enterText('验证码', '111111');
  await press('确定并注销账号');
  await screen.findByText('验证码错误，请重新输入');
  expect(hostCallArguments('loginOutAction')).toEqual([]);
  await enterText('验证码', '123456');
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await press('确定并注销账号');
  await waitFor(() => expect(hostCallArguments('loginOutAction')).toEqual(['loginOutAction']));
  expect(await fileExists('reports/1.pdf')).toBe(false);
});

const accountChanges: [
  subject: string,
  steps: string[],
  input: Record<string, string>,
  submitText: string,
][] = [
  ['手机号', ['修改手机号'], { 新手机号: '13905748821', 验证码: '123456', 登录密码: '123456' }, '确定修改'],
  ['新密码', ['修改密码'], { 验证码: '123456', 新密码: 'spring2026' }, '确定修改'],
  ['账号', ['注销账号', '申请注销'], { 验证码: '123456' }, '确定并注销账号'],
];
async function submitChange(steps: string[], input: Record<string, string>, submitText: string) {
  for (const buttonText of steps) await press(buttonText);
  for (const [label, text] of Object.entries(input)) await enterText(label, text);
  await press(submitText);
}

test.each(accountChanges)(
  '%s: notifies the host of a change even when another service has come to the front',
  async (_, ...submitArgs) => {
    await openAccount();
    mockResponse('', () => {
      queueMicrotask(() => startService({ userId: 'above' }));
      return { errCode: '0' };
    });
    await submitChange(...submitArgs);
    const hostCallNames = ['changeMobile', 'updatePassword', 'loginOutAction'];
    await waitFor(() => expect(hostCallNames.flatMap(hostCallArguments)).toHaveLength(1));
  },
);

test.each(accountChanges)(
  '%s: offers to sign in again to check the change when the request gets no response',
  async (subject, ...submitArgs) => {
    await openAccount({ scenario: 'lost' });
    await saveFile('reports/1.pdf', 'JVBERi0=');
    await submitChange(...submitArgs);
    await screen.findByText(new RegExp(`^${subject}可能已经.*重新登录即可确认`));
    expect(hostCallArguments('loginOutAction')).toEqual([]);
    // Even an unconfirmed attempt to close the account (账号) deletes the saved file, because the user may never sign in
    // again. An attempt to change the phone number or password keeps the file.
    expect(await fileExists('reports/1.pdf')).toBe(subject !== '账号');
    await press('重新登录');
    await waitFor(() => expect(hostCallArguments('loginOutAction')).toEqual(['loginOutAction']));
  },
);

test('signing out prompts for confirmation, deletes saved reports and tells the host once the request has ended', async () => {
  await openAccount();
  mockResponse('logout');
  const release = holdBack('logout');
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await press('退出登录');
  await screen.findByText('您确定要注销登录吗？');
  if (deviceOS === 'ios') await press('取消');
  else await act(async () => hostEmit('hardwareBackPress'));
  await waitBriefly();
  expect(hostCallArguments('signParams')).toEqual([]);
  expect(await fileExists('reports/1.pdf')).toBe(true);
  await press('退出登录');
  await press('确定');
  await screen.findByText('正在退出');
  expect(hostCallArguments('loginOutAction')).toEqual([]);
  await release();
  await waitFor(() => expect(hostCallArguments('loginOutAction')).toEqual(['loginOutAction']));
  expect(await fileExists('reports/1.pdf')).toBe(false);
});
