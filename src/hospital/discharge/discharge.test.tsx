import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import {
  holdBack,
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { memberOperations } from '../../patients';

test("opens a stay, downloads its PDF and opens a medicine's usage; shows the tips where the hospital hides the dosage", async () => {
  await openService('TigamOutHosBringMedical', { app: 'VOMAR' });
  await fireEvent.press(await screen.findByText('2026-11-03 - 2026-11-18'));
  await screen.findByText('每次1片，每日1次，早餐前');
  await screen.findByText(/^胸痛时舌下含服1片/);
  await fireEvent.press(screen.getByText('彩色报告下载'));
  await fireEvent.press(await screen.findByText('下载到本手机'));
  await screen.findByText('查看报告');
  expect([...phoneFiles.keys()]).toEqual([expect.stringMatching(/00328817\/stay-0\.pdf$/)]);
  await fireEvent.press(screen.getByText('关闭'));
  await fireEvent.press(screen.getByText(/^阿司匹林肠溶片/));
  await screen.findByText('14天');
  // The stand-in platform sends `shieldfalg: '2'` for this medicine, which hides the "用药时间" (when to take) row.
  expect(screen.queryByText('【用药时间】')).toBeNull();
  expect(lastRequestWith('drugCode')).toMatchObject({
    drugCode: 'H1',
    hospitalNo: '73152946X8', // the launch parameter, even if the stay was at another hospital
    outpatientFlag: '5',
    patientId: '',
    reportNo: '',
  });
});

test("shows the chosen member's stays under that member's name, and requests none for a member without a card", async () => {
  await openService('TigamOutHosBringMedical', { app: 'TIGAM', pid: 'p-1003', name: '周桂芳' });
  await screen.findByText('暂无出院记录');
  await fireEvent.press(screen.getByLabelText('就诊人 周桂芳'));
  await fireEvent.press(await screen.findByText('林小满'));
  await screen.findByText('您需要绑定医疗卡，才能使用此功能');
  expect(lastRequestWith('visitTypes')).toMatchObject({ pid: 'p-1003' });
  await fireEvent.press(screen.getByLabelText('就诊人 林小满'));
  await fireEvent.press(await screen.findByText('林知夏'));
  await fireEvent.press(await screen.findByText('2026-11-03 - 2026-11-18'));
  await screen.findByText('就诊人');
  expect(screen.getAllByText('林知夏')).toBeTruthy();
  expect(screen.queryByText('周桂芳')).toBeNull();
  // Usage statistics are sent three times: at launch, and after each of the two member selections above. On this
  // screen, only the statistics requests have a `serviceCode`.
  expect(hostCallArguments('signParams').filter(fields => Object(fields).serviceCode)).toHaveLength(3);
  expect(memberOperations.GetMemberList(frontService()).version).toBe('2.0.0');
});

test('reloads the stays when the current member is chosen again, and shows a message when there are no members', async () => {
  await openService('TigamOutHosBringMedical', { app: 'VOMAR' });
  await screen.findByText('2026-11-03 - 2026-11-18');
  const countStayRequests = () =>
    hostCallArguments('signParams').filter(fields => Object(fields).visitTypes).length;
  for (const requestCountBefore of [1, 2]) {
    expect(countStayRequests()).toBe(requestCountBefore);
    await fireEvent.press(screen.getByLabelText('就诊人 林知夏'));
    await screen.findByText('选择就诊人');
    await fireEvent.press(screen.getAllByText('林知夏').at(-1) as never);
    await waitFor(() => expect(countStayRequests()).toBe(requestCountBefore + 1));
  }
  await openService('TigamOutHosBringMedical', { app: 'VOMAR', scenario: 'empty' });
  await fireEvent.press(await screen.findByLabelText('就诊人 林知夏'));
  await screen.findByText('暂无就诊人');
});

test('shows an error when the member list fails to load', async () => {
  await openService('TigamOutHosBringMedical', { app: 'VOMAR' });
  mockResponse('querypatientlist');
  await fireEvent.press(await screen.findByLabelText('就诊人 林知夏'));
  await screen.findByText('网络异常，请稍候重试');
});

test('says nothing about the members when the user stops waiting for them', async () => {
  await openService('TigamOutHosBringMedical', { app: 'VOMAR' });
  const patientButton = await screen.findByLabelText('就诊人 林知夏');
  holdBack('querypatientlist');
  jest.useFakeTimers();
  await fireEvent.press(patientButton);
  await act(async () => jest.advanceTimersByTime(5000));
  jest.useRealTimers();
  await press('不再等待');
  await waitBriefly();
  expect(screen.queryByText('暂无就诊人')).toBeNull();
});

test('opens a stay passed by the host directly, and requests medicine usage with its report number', async () => {
  const itemDic = JSON.stringify({ patientId: 'P9', reportNo: 'R9', visitId: 'V9', visitDept: '骨科' });
  await openService('TigamOutHosBringMedical', {
    app: 'TIGAM',
    isFromNativeList: '1',
    itemDic,
    name: '周桂芳',
  });
  await screen.findByText('周桂芳');
  expect(hostCallArguments('buryPointWithInfo')).toEqual([
    { current_page: 'RN_TigamOutHosBringMedical_RootPage', features: '10048' },
    { current_page: 'RN_TigamOutHosBringMedical_OutHospitalInfoPage', features: '10048' },
  ]);
  await fireEvent.press(await screen.findByText(/^阿司匹林肠溶片/));
  await screen.findByText('用药详情');
  const doseRow = screen.getAllByText('【用法用量】').at(-1)?.parent;
  expect(doseRow).toHaveTextContent('【用法用量】每次1片，每日1次，早餐前');
  expect(lastRequestWith('drugCode')).toMatchObject({ patientId: 'P9', reportNo: 'R9' });
  expect(screen.queryByText('彩色报告下载')).toBeNull();
});

test("finds a medicine's guide by name, and keeps the previous results when a search fails", async () => {
  await openService('MedicationGuide', { app: 'VOMAR' });
  await screen.findByText('林知夏-最近用药');
  await screen.findByText('华法林钠片');
  await fireEvent.press(screen.getByText('搜药品'));
  const searchInput = await screen.findByLabelText('请输入您要搜索的药品名称');
  await fireEvent.press(screen.getByText('搜索'));
  await fireEvent.changeText(searchInput, '阿莫西林');
  await fireEvent.press(screen.getByText('搜索'));
  await screen.findByText('无搜索结果');
  mockResponse('/serachspecialdrug', { errCode: '0', data: { list: [{ drugName: '阿莫西林胶囊' }] } });
  await fireEvent.press(screen.getByText('搜索'));
  await screen.findByText('阿莫西林胶囊');
  mockResponse('/serachspecialdrug');
  await fireEvent.changeText(searchInput, '门冬');
  await fireEvent.press(screen.getByText('搜索'));
  await screen.findByText('网络异常，请稍候重试');
  screen.getByText('阿莫西林胶囊');
  restoreResponses();
  await fireEvent.press(screen.getByText('搜索'));
  await fireEvent.press(await screen.findByText('门冬胰岛素注射液'));
  await screen.findByText('三餐前即刻皮下注射，注射后10分钟内进餐。');
  expect(lastRequestWith('criteria')).toMatchObject({ criteria: '门冬', pageNo: '1', pageSize: '150' });
});
