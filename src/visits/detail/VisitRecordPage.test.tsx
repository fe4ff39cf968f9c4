import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostCallArguments, mockResponse, openService } from '../../../playground/testing';
import { host } from '../../trelliskit/host';

const originalFetch = globalThis.fetch;
afterEach(() => {
  globalThis.fetch = originalFetch;
});

const getLastRequest = () => Object(hostCallArguments('signParams').at(-1));

test("requests a visit's documents by type, and opens the viewer at the tapped document", async () => {
  await openService('Med_VisitRecord', { app: 'PAVEK' });
  await screen.findByText('胃窦黏膜活检');
  expect(getLastRequest()).toMatchObject({ visitId: 'V1', pageNum: 0, pageSize: '20', visitTypes: ['1'] });
  await fireEvent.press(screen.getByText('检查'));
  await waitFor(() => expect(screen.queryByText('胃窦黏膜活检')).toBeNull());
  await fireEvent.press(await screen.findByText('十二导联心电图'));
  await screen.findByText('2/4');
});

test('lists a document without a name by its class or type', async () => {
  const list = [{ reportType: '1', reportClass: '生化检验' }, { reportType: 5, reportName: null }, {}];
  mockResponse('/queryvisitdocindexpage', { errCode: '0', data: { list } });
  await openService('Med_VisitRecord', { VisiteDic: JSON.stringify({ visitId: 'V1' }) });
  for (const text of ['生化检验', '处方', '未分类']) await screen.findByText(text);
});

test('keeps the visit card and offers a retry when loading a document type fails', async () => {
  await openService('Med_VisitRecord', { app: 'VOMAR' });
  await screen.findByText('胃窦黏膜活检');
  globalThis.fetch = () => Promise.reject(new Error('offline'));
  await fireEvent.press(screen.getByText('病理'));
  const retryButton = await screen.findByText('重新加载');
  screen.getByText('2026.12.04-2026.12.11');
  globalThis.fetch = originalFetch;
  await fireEvent.press(retryButton);
  await screen.findByText('胃窦黏膜活检');
  expect(getLastRequest()).toMatchObject({ reportType: '4' });
});

test('hides each invitation once the host reports that it was completed', async () => {
  await openService('Med_VisitRecord', { app: 'PAVEK' });
  await fireEvent.press(await screen.findByText('立即评价'));
  expect(JSON.parse(String(hostCallArguments('Evaluate')[0]))).toMatchObject({
    RnPage: 'visiteRecord',
    parmas: { visitId: 'V1', doctorName: '沈怀瑾' },
  });
  await act(async () => host.emit('reportVoteSuccess'));
  expect(screen.queryByText('立即评价')).toBeNull();
  await fireEvent.press(screen.getByText('立即填写'));
  expect(hostCallArguments('FollowUp')).toHaveLength(1);
  await act(async () => host.emit('reportFollowUpSuccess'));
  expect(screen.queryByText('立即填写')).toBeNull();
});

test('hides a declined rating invitation, and returns to the host when opened from a push notification', async () => {
  await openService('Med_VisitRecord', { app: 'VOMAR', isPush: '1' });
  await fireEvent.press(await screen.findByText('不评价'));
  expect(screen.queryByText('立即评价')).toBeNull();
  expect(hostCallArguments('Evaluate')).toEqual([expect.stringContaining('notEvaluate')]);
  await fireEvent.press(screen.getByLabelText('返回'));
  expect(hostCallArguments('popView')).toEqual(['popView_push']);
});

test.each([
  [{ mainDiagnosis: '' }, { mainDiagnosis: '暂无诊断结果' }],
  [{}, {}],
])(
  'passes the visit to the host as it came, except for an empty main diagnosis (%j)',
  async (diagnosisFields, expectedFields) => {
    const visit = { visitId: 'V1', reportCount: 3, isEvaluate: 1, diagnosis: '胃炎' };
    await openService('Med_VisitRecord', { VisiteDic: JSON.stringify({ ...visit, ...diagnosisFields }) });
    await fireEvent.press(await screen.findByText('立即评价'));
    expect(JSON.parse(String(hostCallArguments('Evaluate')[0])).parmas).toEqual({
      ...visit,
      ...expectedFields,
    });
    // A visit without the field may still have a diagnosis, so the screen doesn't say that there is none.
    expect(screen.queryAllByText('暂无诊断结果')).toHaveLength('mainDiagnosis' in diagnosisFields ? 1 : 0);
  },
);

test('treats an unrecognised document kind as the "all" tab', async () => {
  const visit = { visitId: 'V1', icons: 'examine:1,other:3' };
  await openService('Med_VisitRecord', { VisiteDic: JSON.stringify(visit) });
  const tab = (name: string) => screen.getByRole('tab', { name });
  await fireEvent.press(await screen.findByRole('tab', { name: '其他' }));
  expect(tab('其他')).not.toBeSelected();
  await fireEvent.press(tab('检验'));
  await fireEvent.press(tab('其他'));
  expect(screen.getAllByRole('tab', { selected: true })).toHaveLength(2);
  expect(tab('检验')).not.toBeSelected();
});

test('shows an empty state when the host passes no valid visit', async () => {
  await openService('Med_VisitRecord', { VisiteDic: '{' });
  await screen.findByText('暂无就诊记录');
});
