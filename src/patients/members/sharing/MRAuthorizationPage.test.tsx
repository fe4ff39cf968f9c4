import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  hostCallArguments,
  mockResponse,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../../../playground/testing';

const patientInfo = JSON.stringify({ name: '周桂芳', idNo: '110101195807110025', cardNo: '00175520' });
const turnOn = async (switchLabel: string) => fireEvent.press(await screen.findByLabelText(switchLabel));

test('shows an error when a change is rejected, and warns before unsaved hospital choices are discarded', async () => {
  await openService('Mine_ManageMember', { app: 'PAVEK', authoPage: 'authoSwitchList', patientInfo });
  await screen.findByLabelText('院外病历授权');
  expect(screen.queryByText('暂无数据')).toBeNull(); // the "No data" message is hidden while record sharing is off
  mockResponse('updateauthstatus', { errCode: '0', data: null });
  await turnOn('院外病历授权');
  await screen.findByText('设置失败');

  restoreResponses();
  await turnOn('院外病历授权');
  await turnOn('市中医医院');
  mockResponse('saveauth', { errCode: '0', data: null });
  await press('保存授权');
  await screen.findByText('保存授权失败');
  mockResponse('saveauth', { errCode: '500', errMsg: '系统维护中' });
  await press('保存授权');
  await screen.findByText('系统维护中');
  await waitBriefly(); // let the page reload its data after the failed save
  expect(screen.getByLabelText('市中医医院')).toBeChecked();

  const goBack = () => fireEvent.press(screen.getByLabelText('返回'));
  await goBack();
  await screen.findByText(/还没有保存/);
  expect(hostCallArguments('popView')).toEqual([]);

  await press('确定');
  await waitFor(() => expect(hostCallArguments('popView')).toHaveLength(1));
});

test('shows the saved status of each hospital after sharing is turned off and on again', async () => {
  await openService('Mine_ManageMember', { app: 'PAVEK', authoPage: 'authoSwitchList', patientInfo });
  await turnOn('院外病历授权');
  await turnOn('市中医医院');
  expect(screen.getByLabelText('市中医医院')).toBeChecked();
  await fireEvent.press(screen.getByLabelText('院外病历授权'));
  await screen.findByText('已关闭授权');
  await turnOn('院外病历授权');
  expect(await screen.findByLabelText('市中医医院')).not.toBeChecked();
});

test("never shows sharing as off after turning it on, even if the platform refuses to return the member's settings", async () => {
  const refuseSettings = () => mockResponse('queryauth', { errCode: '500', errMsg: '系统维护中' });
  refuseSettings();
  await openService('Mine_ManageMember', { app: 'PAVEK', authoPage: 'authoSwitchList', patientInfo });
  // The switch is off only because the platform hasn't said whether sharing is on.
  await screen.findByText(/^未能获取授权状态/);
  await turnOn('院外病历授权');
  await screen.findByText('已开启授权');
  expect(screen.queryByText(/^未能获取授权状态/)).toBeNull();
  restoreResponses();
  await press('重新加载');
  await turnOn('市中医医院');
  refuseSettings();
  await press('保存授权');
  await screen.findByText('保存授权成功');
  await screen.findByText('重新加载');
  for (const switchLabel of ['院外病历授权', '市中医医院'])
    expect(screen.getByLabelText(switchLabel)).toBeChecked();
});

test.each([
  ['data', {}],
  ['status', { data: { hospitalCaseAuthVoList: [] } }],
])('does not show sharing as off when the response leaves out the %s', async (_, responseFields) => {
  mockResponse('queryauth', { errCode: '0', ...responseFields });
  await openService('Mine_ManageMember', { app: 'PAVEK', authoPage: 'authoSwitchList', patientInfo });
  await screen.findByText(/^未能获取授权状态/);
  expect(screen.getByLabelText('院外病历授权')).toBeTruthy();
});
