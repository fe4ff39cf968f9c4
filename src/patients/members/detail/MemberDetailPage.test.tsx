import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { PermissionsAndroid } from 'react-native';
import { hostEmit } from '../../../../playground/host/modules';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openService,
  press,
  waitBriefly,
} from '../../../../playground/testing';
import { fileExists, saveFile } from '../../../trelliskit/device/files';
import { deviceOS } from '../../../trelliskit/device/platform';

const openDetail = async (app: string, memberIndex: number, scenario = 'normal') => {
  await openService('Mine_ManageMember', { app, scenario });
  const button = (await screen.findAllByText('成员详情'))[memberIndex];
  if (button) await fireEvent.press(button);
  await screen.findByText('绑定医疗卡');
};

test('resets the default patient switch when the platform rejects the change', async () => {
  await openDetail('VOMAR', 2);
  mockResponse('editdefaultpatient', { errCode: '0', data: '0' });
  const defaultPatientSwitch = screen.getByLabelText('设置为默认就诊患者');
  await fireEvent.press(defaultPatientSwitch);
  await screen.findByText('设置失败');
  expect(defaultPatientSwitch).not.toBeChecked();
  expect(hostCallArguments('resetDefaultPatient')).toEqual([]);
});

test("reports the new default patient to the host with the platform's own values", async () => {
  const member = {
    pid: 7,
    name: '周桂芳',
    sex: '女',
    patientSn: 'E1',
    idType: 2,
    editFlag: null,
    isDefault: '0',
  };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  mockResponse('getpatientdetail', { errCode: '0', data: { name: '周桂芳', sex: '女', idNo: 'E1' } });
  mockResponse('editdefaultpatient', { errCode: '0', data: '1' });
  await openDetail('VOMAR', 0);
  await fireEvent.press(screen.getByLabelText('设置为默认就诊患者'));
  await waitFor(() => expect(hostCallArguments('resetDefaultPatient')).toHaveLength(1));
  expect(JSON.parse(String(hostCallArguments('resetDefaultPatient')[0]))).toEqual({
    ...member,
    isDefault: '1',
    bindCardCount: 0,
    bindCardFlag: '0',
    authenticatedIdNos: [{ idType: '2', idNo: 'E1', status: '', idTypeName: '护照 ' }],
  });
});

test.each([
  ['refuses the details', { errCode: '500', errMsg: '系统维护中' }, '系统维护中'],
  ['returns no details', { errCode: '0' }, '暂未获取到数据，请稍候重试'],
])('shows the member as listed when the platform %s', async (_, response, message) => {
  mockResponse('getpatientdetail', response);
  await openDetail('VOMAR', 0);
  screen.getByText(message);
  screen.getByText('2张卡');
  await fireEvent.press(screen.getByText('查看/修改'));
  await screen.findByText('保存');
  expect(screen.queryByLabelText('过敏史')).toBeNull(); // an empty field would look as if there were no allergies
});

test("doesn't restore the old allergies with the next edit if the changed details fail to load", async () => {
  await openDetail('VOMAR', 0);
  await press('查看/修改');
  await fireEvent.changeText(await screen.findByLabelText('过敏史'), '青霉素、磺胺');
  mockResponse('getpatientdetail', { errCode: '500', errMsg: '系统维护中' });
  await press('保存');
  await screen.findByText('系统维护中');
  expect(lastRequestWith('headIcon')).toMatchObject({ allergicHistory: '青霉素、磺胺' });
  await press('查看/修改');
  await press('保存');
  await waitFor(() => expect(lastRequestWith('headIcon')).not.toHaveProperty('allergicHistory'));
});

test.each(['member list', 'member details'])(
  'keeps ID documents that are missing from the %s',
  async source => {
    const member = {
      pid: 'p1',
      name: '周桂芳',
      idType: '2',
      patientSn: 'E1',
      sex: '2',
      birthday: '1958-07-11',
    };
    const authenticatedIdNos = [
      { idType: '2', idNo: 'E1', status: '1', idTypeName: '护照' },
      { idType: '5', idNo: 'J1', status: '0', idTypeName: '军官证' },
    ];
    const completeMember = { ...member, authenticatedIdNos };
    const incompleteMember = { ...member, authenticatedIdNos: authenticatedIdNos.slice(0, 1) };
    const isListComplete = source === 'member details';
    mockResponse('querypatientlist', { errCode: '0', data: [isListComplete ? completeMember : member] });
    mockResponse('getpatientdetail', {
      errCode: '0',
      data: isListComplete ? incompleteMember : completeMember,
    });
    await openService('Mine_ManageMember', { app: 'RILOM' });
    for (const text of ['就诊人详情', '查看/修改就诊人信息', '保存']) await press(text);
    await waitFor(() => expect(lastRequestWith('headIcon')).toMatchObject({ authenticatedIdNos }));
  },
);

test.each([
  ['the platform refuses the details', { errCode: '500', errMsg: '系统维护中' }, []],
  [
    'the account already has a holder',
    { errCode: '0', data: {} },
    [{ pid: 'p2', name: '林知夏', relationship: '本人' }],
  ],
])(
  'does not save a member of unknown relationship as the account holder when %s',
  async (_, details, others) => {
    const member = {
      pid: 'p1',
      name: '林小满',
      sex: '1',
      birthday: '1990-02-03',
      patientSn: 'E1',
      idType: '2',
    };
    mockResponse('querypatientlist', { errCode: '0', data: [member, ...others] });
    mockResponse('getpatientdetail', details);
    mockResponse('editpatient', { errCode: '0' });
    await openDetail('VOMAR', 0);
    await press('查看/修改');
    await press('保存');
    await screen.findByText('修改成功!');
    expect(lastRequestWith('headIcon')).toMatchObject({ pid: 'p1', name: '林小满' });
    expect(lastRequestWith('headIcon')).not.toHaveProperty('relationship');
  },
);

test.each([
  ['normal', '删除成功!'],
  ['lost', /^没有收到结果/],
])('removes a deleted member and notifies the host (%s)', async (scenario, message) => {
  await openDetail('PAVEK', 2, scenario);
  expect(screen.getByText('女')).toBeTruthy();
  expect(screen.getByText('00175520')).toBeTruthy(); // the PAVEK edition does not mask card numbers
  await fireEvent.press(screen.getByText('删除成员'));
  await fireEvent.press(await screen.findByText('确定'));
  await screen.findByText(message);
  await waitFor(() => expect(screen.queryByText('周桂芳')).toBeNull());
  expect(hostCallArguments('changeMemberInfoList')).toEqual(['deleteMember']);
});

test.each([
  ['删除成员', 'with a response', 'normal'],
  ['删除成员', 'without a response', 'lost'],
  ['删除就诊卡', 'with a response', 'normal'],
  ['删除就诊卡', 'without a response', 'lost'],
  ['删除就诊卡', 'without any further responses', 'then offline'],
])('%s deletes the saved reports from the phone (%s)', async (buttonLabel, _, scenario) => {
  await openDetail('VOMAR', 2, scenario);
  // Make all requests fail, so that the app can't find out whether the deletion succeeded.
  if (scenario === 'then offline') mockResponse('');
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await fireEvent.press(screen.queryByLabelText(buttonLabel) ?? screen.getByText(buttonLabel));
  await fireEvent.press(await screen.findByText('确定'));
  await waitFor(async () => expect(await fileExists('reports/1.pdf')).toBe(false));
});

test('notifies the host that a member may have changed when the response is lost', async () => {
  await openDetail('PAVEK', 2, 'lost');
  await fireEvent.press(screen.getByText(/^查看.修改/));
  await fireEvent.press(await screen.findByText('保存'));
  await waitFor(() => expect(hostCallArguments('changeMemberInfoList')).toEqual(['changeMember']));
});

test.each([
  ['with a response', 'normal'],
  ['without a response', 'lost'],
])('notifies the host that a card was deleted (%s)', async (_, scenario) => {
  await openDetail('VOMAR', 2, scenario);
  await fireEvent.press(screen.getByLabelText('删除就诊卡'));
  await fireEvent.press(await screen.findByText('确定'));
  await waitFor(() => expect(hostCallArguments('addOrDeleteCard')).toEqual(['{"cardNo":"00175520"}']));
  expect(hostCallArguments('changeMemberInfoList')).toEqual([]);
});

test.each(['删除成员', '删除就诊卡'])(
  '%s: sends no request when the confirmation is cancelled',
  async buttonLabel => {
    await openDetail('VOMAR', 0);
    const requestCount = hostCallArguments('signParams').length;
    await fireEvent.press(screen.queryByLabelText(buttonLabel) ?? screen.getByText(buttonLabel));
    await screen.findByText(/确定要删除吗/);
    if (deviceOS === 'ios') await fireEvent.press(screen.getByText('取消'));
    else await act(async () => hostEmit('hardwareBackPress'));
    await waitBriefly();
    expect(screen.queryByText(/确定要删除吗/)).toBeNull();
    expect(hostCallArguments('signParams')).toHaveLength(requestCount);
  },
);

test('lets the host show the error, and keeps the detail page open, when a deletion fails because the account signed in on another device', async () => {
  await openDetail('VOMAR', 2);
  mockResponse('delpatient', { errCode: '58', errMsg: '已在其他设备登录' });
  await fireEvent.press(screen.getByText('删除成员'));
  await fireEvent.press(await screen.findByText('确定'));
  await waitFor(() => expect(hostCallArguments('singleAppLogin')).toEqual(['已在其他设备登录']));
  expect(screen.queryByText('已在其他设备登录')).toBeNull();
  expect(screen.getByText('绑定医疗卡')).toBeTruthy();
});

test('verifies a never-verified member with one face check, even if the platform marks the verification as expired', async () => {
  let verifiedFlag = '0';
  const member = { pid: 'p-1003', name: '周桂芳', idType: '1', bindCardFlag: '1' };
  mockResponse('querypatientlist', () => ({
    errCode: '0',
    data: [{ ...member, identityStatus: verifiedFlag, authoritySwitch: verifiedFlag }],
  }));
  mockResponse('auditnotify', () => {
    verifiedFlag = '1';
    return { errCode: '0' };
  });
  await openDetail('VOMAR', 0);
  await fireEvent.press(screen.getByText('立即认证'));
  await screen.findByText('实人认证介绍');
  await fireEvent.press(screen.getAllByText('立即认证').at(-1) as never);
  await fireEvent.press(await screen.findByText('通过'));
  await waitFor(() => expect(screen.queryByText('立即认证')).toBeNull());
  await waitBriefly(); // wait for the member list to reload
  expect(screen.queryByText('立即认证')).toBeNull();
});

test('renews an expired verification', async () => {
  await openDetail('VOMAR', 4);
  screen.getByText('成员认证失效，重新认证');
  await press('立即认证');
  await screen.findByText('实人认证介绍');
  await fireEvent.press(screen.getAllByText('立即认证').at(-1) as never);
  await press('通过');
  await waitFor(() => expect(screen.queryByText('成员认证失效，重新认证')).toBeNull());
});

test('marks a member as verified only after a successful face check', async () => {
  await openDetail('VOMAR', 2);
  const runFaceCheck = async (outcome: string) => {
    await fireEvent.press(screen.getByText('立即认证'));
    await screen.findByText('实人认证介绍');
    await fireEvent.press(screen.getAllByText('立即认证').at(-1) as never);
    await fireEvent.press(await screen.findByText(outcome));
  };
  await runFaceCheck('未通过');
  await screen.findByText('认证失败');
  await waitFor(() => expect(screen.queryByLabelText('请稍候')).toBeNull());
  expect(screen.getByText('成员还未进行实人认证')).toBeTruthy();
  await runFaceCheck('通过');
  await waitFor(() => expect(screen.queryByText('成员还未进行实人认证')).toBeNull());
});

test('explains how to allow camera access on Android when the permission was permanently denied', async () => {
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue('never_ask_again');
  await openDetail('VOMAR', 2);
  await fireEvent.press(screen.getByText('立即认证'));
  await screen.findByText('实人认证介绍');
  await fireEvent.press(screen.getAllByText('立即认证').at(-1) as never);
  // Android shows a message about the camera permission. On iOS, the face check opens without that message, because the
  // host requests camera access itself.
  await screen.findByText(deviceOS === 'android' ? /访问你的相机/ : '通过');
  jest.restoreAllMocks();
});
