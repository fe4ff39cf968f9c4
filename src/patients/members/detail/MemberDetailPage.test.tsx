import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit } from '../../../../playground/host/modules';
import { askedOfHost, openService } from '../../../../playground/testing';
import { platform } from '../../../trelliskit/device/platform';

/** Answers one operation in place of the platform. */
const answerWith = (path: string, answer: object) => {
  const platform = globalThis.fetch;
  globalThis.fetch = (async (url: string, request: RequestInit) =>
    String(url).endsWith(path)
      ? { json: async () => answer }
      : platform(url, request)) as unknown as typeof fetch;
};

const openDetail = async (app: string, index: number) => {
  await openService('Mine_ManageMember', { app });
  const button = (await screen.findAllByText('成员详情'))[index];
  if (button) await fireEvent.press(button);
  await screen.findByText('绑定医疗卡');
};

test('a default patient that the platform refuses is switched back', async () => {
  await openDetail('VOMAR', 2);
  answerWith('editdefaultpatient', { errCode: '0', data: '0' });
  const isDefault = screen.getByLabelText('设置为默认就诊患者');
  const isOn = () => isDefault.props.value ?? isDefault.props.on; // its name depends on the platform
  await fireEvent(isDefault, 'valueChange', true);
  await screen.findByText('设置失败');
  expect(isOn()).toBe(false);
  expect(askedOfHost('resetDefaultPatient')).toEqual([]);
});

test('a deleted member is gone, and the host hears of it', async () => {
  await openDetail('PAVEK', 2);
  expect(screen.getByText('00175520')).toBeTruthy(); // PAVEK shows card numbers in full
  await fireEvent.press(screen.getByText('删除成员'));
  await fireEvent.press(await screen.findByText('确定'));
  await screen.findByText('删除成功!');
  await waitFor(() => expect(screen.queryByText('周桂芳')).toBeNull());
  expect(askedOfHost('changeMemberInfoList')).toEqual(['deleteMember']);
});

test.each(['删除成员', '删除就诊卡'])('%s: a question that is called off changes nothing', async name => {
  await openDetail('VOMAR', 0);
  const asked = askedOfHost('signParams').length;
  await fireEvent.press(screen.queryByLabelText(name) ?? screen.getByText(name));
  await screen.findByText(/确定要删除吗/);
  if (platform === 'ios') await fireEvent.press(screen.getByText('取消'));
  else await act(async () => hostEmit('hardwareBackPress'));
  await act(() => new Promise<void>(done => setTimeout(done, 50)));
  expect(screen.queryByText(/确定要删除吗/)).toBeNull();
  expect(askedOfHost('signParams')).toHaveLength(asked);
});
