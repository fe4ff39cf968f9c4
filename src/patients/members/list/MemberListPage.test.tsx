import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answerAsAlways, answerWith, askedOfHost, openService } from '../../../../playground/testing';
import { changes } from '../../../trelliskit/request/changes';

test('members show with their documents, cards and verification', async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR' });
  await screen.findByText('林知夏');
  for (const text of ['成员列表', '110************029', '已认证', '默认', '2张卡', '出生证', '未绑卡'])
    expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByText('管理授权')).toHaveLength(4);
  expect(askedOfHost('buryPointWithInfo')).toEqual([{ current_page: 'RN_MemberListPage', features: '' }]);
});

test('RILOM calls them patients and explains the list', async () => {
  await openService('bindCard', { app: 'RILOM', scenario: 'empty' });
  expect(await screen.findByText('暂无就诊人')).toBeTruthy();
  expect(screen.getByText('就诊人列表')).toBeTruthy();
  expect(screen.getByText('添加就诊人')).toBeTruthy();
  expect(screen.getByText(/如需绑定/)).toBeTruthy();
});

test('an account whose members are missing in the answer can have its first', async () => {
  answerWith('', { errCode: '0', data: null });
  await openService('bindCard', { app: 'TIGAM' });
  await screen.findByText('创建新成员');
});

test('what the host asked for opens after a failure too', async () => {
  answerWith('');
  await openService('bindCard', { app: 'TIGAM', currentPid: 'p-1002' });
  await screen.findByText('网络异常，请稍候重试');
  answerAsAlways();
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('选择医院和绑卡方式');
});

test('a failure can be tried again; a failed reload keeps the members', async () => {
  answerWith('');
  await openService('Mine_ManageMember');
  await screen.findByText('网络异常，请稍候重试');
  answerAsAlways();
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('林知夏');
  answerWith('');
  await act(async () => changes.note());
  await screen.findByText('网络异常，请稍候重试');
  expect(screen.getByText('林知夏')).toBeTruthy();
});

test('in selection mode the host gets a member with a card', async () => {
  await openService('bindCard', { mineBarCode: '1' });
  await fireEvent.press(await screen.findByText('林小满'));
  await screen.findByText('该患者未绑卡，不可选');
  expect(askedOfHost('selectedOne')).toEqual([]);
  await fireEvent.press(screen.getByText('周桂芳'));
  await waitFor(() => expect(askedOfHost('selectedOne')).toHaveLength(1));
  expect(JSON.parse(String(askedOfHost('selectedOne')[0]))).toMatchObject({ pid: 'p-1003' });
  expect(screen.queryByText('成员详情')).toBeNull();
});
