import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { hostCallArguments, mockResponse, openService } from '../../../playground/testing';

const originalFetch = globalThis.fetch;
afterEach(() => {
  globalThis.fetch = originalFetch;
});

const getSwitch = (name: string) => screen.getByLabelText(name);
const pressSwitch = (name: string) => fireEvent.press(getSwitch(name));
const getSavedSettings = () => {
  const { Arr_Params: settings } = Object(
    hostCallArguments('signParams').findLast(fields => Object(fields).Arr_Params),
  );
  return typeof settings === 'string' ? JSON.parse(settings) : settings;
};

test('hides the other switches while the master switch is off, and shows them again with their previous values', async () => {
  await openService('Mine_NotifyPush', { app: 'VOMAR' });
  await screen.findByText('候诊提醒');
  await pressSwitch('候诊提醒');
  await screen.findByText('设置成功！');
  await pressSwitch('接收消息通知');
  await waitFor(() => expect(screen.queryByText('候诊提醒')).toBeNull());
  expect(getSavedSettings()).toHaveLength(11);
  await waitFor(() => expect(getSwitch('接收消息通知')).not.toBeChecked());
  await pressSwitch('接收消息通知');
  await screen.findByText('候诊提醒');
  expect(getSavedSettings()).toEqual([expect.objectContaining({ serviceCode: '-1', status: '1' })]);
  expect(getSwitch('候诊提醒')).not.toBeChecked();
  expect(getSwitch('在线复诊')).toBeChecked();
  expect(
    typeof Object(hostCallArguments('signParams').findLast(fields => Object(fields).Arr_Params)).Arr_Params,
  ).toBe(Platform.OS === 'android' ? 'string' : 'object');
});

test('reverts a switch when saving fails, and shows no switches when the settings fail to load', async () => {
  await openService('Mine_NotifyPush', { app: 'TIGAM' });
  await screen.findByText('用药指导通知');
  mockResponse('addoruppushconfig', { errCode: '500', errMsg: 'no such table' });
  await pressSwitch('用药指导通知');
  await screen.findByText('网络异常请稍后重试');
  await waitFor(() => expect(getSwitch('用药指导通知')).toBeChecked());
  globalThis.fetch = jest.fn().mockRejectedValue(new TypeError('Network request failed'));
  await pressSwitch('用药指导通知');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  expect(getSwitch('用药指导通知')).toBeChecked();
  await openService('Mine_NotifyPush', { app: 'TIGAM' });
  await screen.findByText('重新加载');
  expect(screen.queryByLabelText('用药指导通知')).toBeNull();
});
