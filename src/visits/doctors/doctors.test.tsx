import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostCallArguments, mockResponse, openService } from '../../../playground/testing';
import { host } from '../../trelliskit/host';
import { changes } from '../../trelliskit/request/changes';

const getLastRequest = () => Object(hostCallArguments('signParams').at(-1));
const createMemberList = (...names: string[]) =>
  JSON.stringify(names.map((name, index) => ({ pid: `p-100${index + 1}`, name })));

test("opens a doctor's visits, then a visit's reports of one type", async () => {
  await openService('Mine_MyDoctor', { app: 'KILEP', memberList: createMemberList('林知夏') });
  await fireEvent.press(await screen.findByText('200次'));
  await screen.findByText('2026.12.04-2026.12.11');
  expect(screen.queryByRole('tab')).toBeNull();
  expect(JSON.parse(String(hostCallArguments('sendShareParms')[0]))).toMatchObject({
    doctorId: 'D0',
    pid: 'p-1001',
    patientName: '林知夏',
  });
  expect(getLastRequest()).toMatchObject({ doctorId: 'D0', pid: 'p-1001', pageNum: 1 });
  const [otherButton] = screen.getAllByText('其他');
  await fireEvent.press(otherButton as never);
  await waitFor(() => expect(getLastRequest()).toMatchObject({ visitId: 'V2', reportType: '-1' }));
});

test('requests reports from the hospital where the visit took place', async () => {
  const list = [{ visitId: 'V9', hospitalNo: 'H9', patientId: 'P9', icons: 'recipe:1' }];
  mockResponse('/queryvisitrecordofdoctorpage', { errCode: '0', data: { list } });
  await openService('Mine_MyDoctor', { app: 'KILEP', memberList: createMemberList('林知夏') });
  await fireEvent.press(await screen.findByText('200次'));
  await fireEvent.press(await screen.findByText('处方'));
  const expected = { visitId: 'V9', hospitalNo: 'H9', patientId: 'P9', reportType: '5' };
  await waitFor(() =>
    expect(hostCallArguments('signParams')).toContainEqual(expect.objectContaining(expected)),
  );
});

test('offers no rating of a visit opened from a doctor, and reloads its documents after the user rated one', async () => {
  await openService('Mine_MyDoctor', { app: 'KILEP', memberList: createMemberList('林知夏') });
  await fireEvent.press(await screen.findByText('200次'));
  await fireEvent.press(await screen.findByText('2026.12.04-2026.12.11'));
  await screen.findByText('就诊详情');
  await screen.findByText('胃窦黏膜活检');
  expect(screen.queryByText('立即评价')).toBeNull();
  const list = [{ reportName: '心脏彩超' }];
  mockResponse('/queryvisitdocindexpage', { errCode: '0', data: { list } });
  await act(async () => host.emit('reportVoteSuccess'));
  await screen.findByText('心脏彩超');
});

test('requests the data of the row tapped last when two doctors or two visits are tapped in succession', async () => {
  await openService('Mine_MyDoctor', { app: 'KILEP', memberList: createMemberList('林知夏') });
  const [firstDoctorRow, secondDoctorRow] = await screen.findAllByText(/^\d+次$/);
  await fireEvent.press(firstDoctorRow as never);
  await waitFor(() => expect(getLastRequest()).toMatchObject({ doctorId: 'D0' }));
  await fireEvent.press(secondDoctorRow as never);
  await waitFor(() => expect(getLastRequest()).toMatchObject({ doctorId: 'D1' }));
  const stayRow = await screen.findByText('2026.12.04-2026.12.11');
  await fireEvent.press(screen.getByText('2026.12.20'));
  await waitFor(() => expect(getLastRequest()).toMatchObject({ visitId: 'V0' }));
  await fireEvent.press(stayRow);
  await waitFor(() => expect(getLastRequest()).toMatchObject({ visitId: 'V1' }));
});

test("loads the members from the hospital's own system when its card binding mode is 2", async () => {
  mockResponse('gethospbindmode', { errCode: '0', data: { bindMode: '2' } });
  mockResponse('querypatientinfolist', {
    errCode: '0',
    data: [{ name: '陆小明' }, { pid: 'p-9', name: '陆明' }],
  });
  await openService('Mine_MyDoctor', { app: 'VOMAR' });
  await screen.findByText('暂无医生');
  await fireEvent.press(screen.getByRole('tab', { name: '陆明' }));
  await waitFor(() => expect(getLastRequest()).toMatchObject({ pid: 'p-9', pageSize: 40 }));
});

test("loads each member's doctors separately", async () => {
  await openService('Mine_MyDoctor', { app: 'VOMAR' });
  await screen.findByText('200次');
  await fireEvent.press(screen.getByRole('tab', { name: '林小满' }));
  await screen.findByText('暂无医生');
  expect(getLastRequest()).toMatchObject({ pid: 'p-1002', pageNum: 1, pageSize: 40 });
});

test('keeps the same member selected when a reload adds another member above', async () => {
  const data = [
    { pid: 'p1', name: '林知夏' },
    { pid: 'p2', name: '周桂芳' },
  ];
  mockResponse('querypatientlist', () => ({ errCode: '0', data }));
  await openService('Mine_MyDoctor', { app: 'KILEP' });
  await screen.findByRole('tab', { name: '林知夏' });
  data.unshift({ pid: 'p3', name: '陈立' });
  await act(async () => changes.notify());
  await screen.findByRole('tab', { name: '陈立' });
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('林知夏');
});

test('shows the empty state for an account without members', async () => {
  mockResponse('querypatientlist', { errCode: '62', errMsg: '未查询到成员信息' });
  await openService('Mine_MyDoctor', { app: 'KILEP' });
  await screen.findByText('暂无医生');
});

test('shows an error instead of the empty state when offline', async () => {
  await openService('Mine_MyDoctor', { app: 'VOMAR', scenario: 'offline' });
  await screen.findByText('配置信息获取失败，请稍后重试');
  expect(screen.queryByText('暂无医生')).toBeNull();
});

test('shows the first and last date of an emergency visit in the list, and the first in its details', async () => {
  const visitTimes = { startDateTime: '2026-12-24 22:10:00', endDateTime: '2026-12-25 06:00:00' };
  const diagnoses = { diagnosis: '["急性胃肠炎"]', mainDiagnosis: '急性胃肠炎' };
  const openVisit = { visitId: 'V8', visitType: '1', startDateTime: '2026-12-20 08:00:00' };
  const list = [openVisit, { visitId: 'V9', visitType: '3', ...diagnoses, ...visitTimes }];
  mockResponse('/queryvisitrecordofdoctorpage', { errCode: '0', data: { list } });
  await openService('Mine_MyDoctor', { app: 'KILEP', memberList: createMemberList('林知夏') });
  await fireEvent.press(await screen.findByText('200次'));
  await screen.findByText('2026.12.20-暂无日期');
  await fireEvent.press(screen.getByText('2026.12.24-2026.12.25'));
  await screen.findByText('就诊详情');
  for (const text of ['急诊', '急性胃肠炎', '2026.12.24']) expect(screen.getAllByText(text)).toHaveLength(1);
});
