import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  holdBack,
  hostCallArguments,
  mockResponse,
  openService,
  press,
  restoreResponses,
} from '../../../../playground/testing';
import { changes } from '../../../trelliskit/request/changes';

test("shows each member's ID documents, card count and verification status", async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR' });
  await screen.findByText('林知夏');
  for (const text of ['成员列表', '110************029', '已认证', '默认', '2张卡', '出生证', '未绑卡'])
    expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByText('管理授权')).toHaveLength(4);
  expect(hostCallArguments('buryPointWithInfo')).toEqual([
    { current_page: 'RN_MemberListPage', features: '' },
  ]);
});

test('calls members "patients" and shows a usage hint in the RILOM edition', async () => {
  await openService('bindCard', { app: 'RILOM', scenario: 'empty' });
  expect(await screen.findByText('暂无就诊人')).toBeTruthy();
  expect(screen.getByText('就诊人列表')).toBeTruthy();
  expect(screen.getByText('添加就诊人')).toBeTruthy();
  expect(screen.getByText(/如需绑定/)).toBeTruthy();
});

test('still shows members whose documents or cards are malformed', async () => {
  const documents = [null, { idType: 2, idNo: 'E12345678' }];
  const data = [
    null,
    { pid: 7, name: '林一', patientSn: 'E1', authenticatedIdNos: documents },
    { pid: 8, name: '林二', patientSn: 'E2', authenticatedIdNos: JSON.stringify([{ idType: '12' }]) },
  ];
  mockResponse('querypatientlist', { errCode: '0', data });
  const listCardVos = [null, { id: 1, cardNo: 1234567890, cardName: '就诊卡' }];
  mockResponse('getpatientdetail', { errCode: '0', data: { idNo: 'E1', listCardVos } });
  await openService('Mine_ManageMember');
  await screen.findByText('E12************678');
  await screen.findByText('出生证');
  await fireEvent.press(screen.getAllByText('成员详情')[0] as never);
  await screen.findByText('123******890');
});

test.each([
  ['62', '暂无成员'],
  ['500', '系统维护中'],
])(
  'shows the empty state only when the error code means that there are no members (%s)',
  async (errCode, message) => {
    mockResponse('querypatientlist', { errCode, errMsg: '系统维护中' });
    await openService('Mine_ManageMember');
    await screen.findByText(message);
    expect(screen.queryByText('暂无成员')).toEqual(errCode === '62' ? expect.anything() : null);
  },
);

test('ignores a stale response that arrives after a newer one', async () => {
  mockResponse('querypatientlist', { errCode: '0', data: [] });
  const releaseResponse = holdBack('querypatientlist');
  await openService('Mine_ManageMember');
  restoreResponses();
  await act(async () => changes.notify());
  await screen.findByText('林知夏');
  await releaseResponse();
  expect(screen.getByText('林知夏')).toBeTruthy();
});

test('does not offer a face check for an expired verification', async () => {
  const member = { pid: '7', name: '陈立', idType: '1', bindCardFlag: '1', identityStatus: '1' };
  mockResponse('querypatientlist', { errCode: '0', data: [{ ...member, authoritySwitch: '0' }] });
  await openService('Mine_ManageMember', { isFace: '1' });
  await screen.findByText('认证已失效');
  expect(screen.queryByRole('button', { name: '实人认证' })).toBeNull();
});

test('offers to create the first member when the response contains no list', async () => {
  mockResponse('', { errCode: '0', data: null });
  await openService('bindCard', { app: 'TIGAM' });
  await screen.findByText('创建新成员');
});

test("opens card binding for the host's `currentPid` when the list loads on a retry", async () => {
  mockResponse('');
  await openService('bindCard', { app: 'TIGAM', currentPid: '7' });
  await screen.findByText('网络异常，请稍候重试');
  restoreResponses();
  mockResponse('querypatientlist', { errCode: '0', data: [{ pid: 7, name: '林小满' }] });
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('选择医院和绑卡方式');
});

test('offers a retry when the first load fails, and keeps the members when a reload fails', async () => {
  mockResponse('');
  await openService('Mine_ManageMember');
  await screen.findByText('网络异常，请稍候重试');
  restoreResponses();
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('林知夏');
  mockResponse('');
  await act(async () => changes.notify());
  await screen.findByText('网络异常，请稍候重试');
  expect(screen.getByText('林知夏')).toBeTruthy();
});

test("in selection mode, passes a member's record to the host as received, and only if the member has a card", async () => {
  const member = { pid: 7, name: '周桂芳', sex: '女', relationship: '我', headIcon: null, bindCardFlag: '1' };
  const authenticatedIdNos = [{ idType: 2, idNo: 'E1' }];
  const memberWithoutCard = { pid: 8, name: '林小满', bindCardFlag: '0' };
  mockResponse('querypatientlist', {
    errCode: '0',
    data: [{ ...member, authenticatedIdNos }, memberWithoutCard],
  });
  await openService('bindCard', { mineBarCode: '1' });
  await press('林小满');
  await screen.findByText('该患者未绑卡，不可选');
  expect(hostCallArguments('selectedOne')).toEqual([]);
  await press('周桂芳');
  await waitFor(() => expect(hostCallArguments('selectedOne')).toHaveLength(1));
  expect(JSON.parse(String(hostCallArguments('selectedOne')[0]))).toEqual({ ...member, authenticatedIdNos });
  expect(screen.queryByText('成员详情')).toBeNull();
});
