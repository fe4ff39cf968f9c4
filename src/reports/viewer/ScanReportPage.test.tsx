import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { BackHandler, NativeModules, Platform } from 'react-native';
import { nativeModules } from '../../../playground/host/modules';
import {
  hostCallArguments,
  mockResponse,
  nativeViews,
  openService,
  waitBriefly,
} from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { host } from '../../trelliskit/host';
import { changes } from '../../trelliskit/request/changes';

const isIos = Platform.OS === 'ios';
const getReportHtml = () => String(nativeViews('RNCWebView')[0]?.props.newSource.html);
const swipe = (step: 1 | -1) =>
  fireEvent(nativeViews('RCTScrollView')[0] as never, 'momentumScrollEnd', {
    nativeEvent: { contentOffset: { x: 750 * (1 + step) } },
  });

const openViewer = async (params = {}) => {
  await openService('Scan_reports', { app: 'KILEP', ...params });
  await screen.findByText(/\/\d+$/);
};
const createLaunchParams = (records: object[], otherParams = {}) => ({
  sickModelArray: JSON.stringify(records),
  dataCount: String(records.length),
  currentIndex: '0',
  ...otherParams,
});
const report = { hospitalNo: 'H', patientId: 'P', reportType: '1', existFlag: '0', reportName: '血常规' };

test('swiping shows the next report, and a report that fails to load does not affect the others', async () => {
  await openViewer({ currentIndex: '5' });
  expect(hostCallArguments('buryPointWithInfo')).toEqual([{ current_page: 'RN_Scanreport_2', features: '' }]);
  await swipe(1);
  expect(await screen.findByText('7/45')).toBeTruthy();
  await screen.findByText(/检验系统正在升级/);
  expect(screen.getByText('重新加载')).toBeTruthy();
  await swipe(-1);
  await waitFor(() => expect(getReportHtml()).toContain('data:image/jpeg'));
  expect(screen.getByText('6/45')).toBeTruthy();
});

test('on Android, zooming a report and moving the zoomed report do not swipe to another report', async () => {
  if (isIos) return; // iOS resolves these gestures itself
  await openViewer();
  await waitFor(() => expect(nativeViews('RNCWebView')).toHaveLength(1));
  const getProps = (kind: string) => nativeViews(kind)[0]?.props;
  const touch = (event: string, fingerCount: number) =>
    fireEvent(nativeViews('RCTScrollView')[0] as never, event, {
      nativeEvent: { touches: Array(fingerCount).fill({}) },
    });
  await touch('touchStart', 2);
  expect(getProps('RCTScrollView')?.scrollEnabled).toBe(false);
  await touch('touchEnd', 1);
  expect(getProps('RCTScrollView')?.scrollEnabled).toBe(false);
  await touch('touchEnd', 0);
  expect(getProps('RCTScrollView')?.scrollEnabled).toBe(true);
  for (const isZoomed of [true, false]) {
    const nativeEvent = { data: `zoomed ${isZoomed}`, url: 'about:blank' };
    await fireEvent(nativeViews('RNCWebView')[0] as never, 'message', { nativeEvent });
    expect(getProps('RNCWebView')?.nestedScrollEnabled).toBe(isZoomed);
  }
});

test('loads the next page after the last loaded report, and shows a toast at either end of the list', async () => {
  await openViewer({ currentIndex: '19' });
  await swipe(1);
  expect(await screen.findByText('21/45')).toBeTruthy();
  expect(hostCallArguments('signParams')).toContainEqual(
    expect.objectContaining({ pageNum: 2, pageSize: '20' }),
  );

  await openViewer(createLaunchParams([report]));
  await swipe(-1);
  expect(await screen.findByText(isIos ? '已经是第一页了' : '已经是第一页')).toBeTruthy();
  await swipe(1);
  expect(await screen.findByText(isIos ? '已经是最后一页了' : '已经是最后一页')).toBeTruthy();
});

test("ignores a report's late response after the user has swiped to the next report", async () => {
  const originalFetch = globalThis.fetch;
  let releaseResponse = () => {};
  const responseReleased = new Promise<void>(resolve => {
    releaseResponse = resolve;
  });
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    if (String(request[1]?.body).includes('"LATE"')) await responseReleased;
    return originalFetch(...request);
  });
  await openViewer(
    createLaunchParams([
      { ...report, reportNo: 'LATE' },
      { ...report, reportNo: 'SOON' },
    ]),
  );
  await swipe(1);
  await waitFor(() => expect(getReportHtml()).toContain('"reportNo":"SOON"'));
  releaseResponse();
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(getReportHtml()).toContain('"reportNo":"SOON"');
  jest.restoreAllMocks();
});

test('the open report is neither replaced nor reloaded after a change elsewhere, such as an upload', async () => {
  const records = ['FIRST', 'OPEN'].map(reportNo => ({ ...report, reportNo }));
  await openViewer(createLaunchParams(records, { currentIndex: '1' }));
  await waitFor(() => expect(getReportHtml()).toContain('"reportNo":"OPEN"'));
  const requestCount = hostCallArguments('signParams').length;
  await act(async () => changes.notify());
  await waitBriefly();
  expect(getReportHtml()).toContain('"reportNo":"OPEN"');
  expect(hostCallArguments('signParams')).toHaveLength(requestCount);
});

test('loads the list itself when given no reports, and lets the user close the service if that fails', async () => {
  const queryParams = { ParmasDic: JSON.stringify({ hospitalNo: 'H', patientId: 'P', visitType: '2' }) };
  await openViewer(createLaunchParams([], { ...queryParams, visitType: '2' }));
  expect(screen.getByText('1/3')).toBeTruthy();

  await openService('Scan_reports', createLaunchParams([], { ...queryParams, scenario: 'down' }));
  await fireEvent.press(await screen.findByText('好的'));
  await waitFor(() => expect(hostCallArguments('popView')).toEqual(['系统维护中，请稍后再试']));
});

test('when opened from a push notification, the back key closes the service only from the first screen', async () => {
  const listeners: (() => unknown)[] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.unshift(listener as () => unknown);
    return { remove: () => void listeners.splice(listeners.indexOf(listener as () => unknown), 1) };
  });
  const pressBack = () => act(async () => void listeners.find(listener => listener()));
  await openViewer({ app: 'PAVEK', isPush: '1' });
  await fireEvent.press(await screen.findByText('查看彩色报告'));
  await pressBack();
  expect(hostCallArguments('popView')).toEqual([]);
  await pressBack();
  expect(hostCallArguments('popView')).toEqual(['popView_push']);
  jest.restoreAllMocks();
});

test.each(['3', '4'])(
  'sends the shown report once to the consultation that requested it (sourceModule %s)',
  async sourceModule => {
    const usesCallback = !isIos && sourceModule === '3';
    const closeScreen = jest.fn();
    Object.assign(nativeModules.TaveloApp as object, { closeScreen });
    const viewController = { operateNative: jest.fn() };
    if (isIos) nativeModules.LookMedicalReportViewController = viewController;
    const onSelection = jest.fn();
    const unsubscribe = host.on('接收病历', received => onSelection(received));
    await openViewer(createLaunchParams([report], { sourceModule, appName: 'A' }));
    await waitFor(() => expect(getReportHtml()).toContain('林知夏'));
    for (const _ of [1, 2]) await fireEvent.press(screen.getByText('确定'));
    const selection = [{ type: 'reportRecord', visitDic: { ...report, pdfFileIsExist: '1' }, appName: 'A' }];
    expect(onSelection.mock.calls).toEqual([[selection]]);
    if (isIos)
      expect(viewController.operateNative.mock.calls).toEqual([
        ['sendMedicalReport', JSON.stringify(selection)],
      ]);
    expect(hostCallArguments('consultCallback')).toEqual(usesCallback ? [JSON.stringify(selection)] : []);
    expect(closeScreen).toHaveBeenCalledTimes(usesCallback ? 1 : 0);
    unsubscribe();
    nativeModules.LookMedicalReportViewController = undefined;
  },
);

test("opens the host's page only once on a double tap", async () => {
  await openViewer(createLaunchParams([report], { app: 'VOMAR' }));
  for (const _ of [1, 2]) await fireEvent.press(await screen.findByText('指标追踪'));
  expect(hostCallArguments('IndexTracking')).toHaveLength(1);
});

test('tells the user when the hospital has no images of an examination', async () => {
  mockResponse('/getphotographicfilm', { errCode: '0' });
  await openViewer(createLaunchParams([{ ...report, reportType: '2' }], { app: 'PAVEK' }));
  await fireEvent.press(await screen.findByText('查看影像'));
  await screen.findByText('暂无影像');
});

test("does not say that a prescription has no images when the prescription hasn't loaded", async () => {
  const prescription = { ...report, reportType: '5', reportNo: 'FAILS' };
  await openViewer(createLaunchParams([prescription], { app: 'VEKOR' }));
  await fireEvent.press(await screen.findByText('查看影像'));
  await screen.findByText('报告尚未加载');
});

test.each([
  [{ reportNo: 'FAILS' }, '检验系统正在升级，请稍后再试（702）', '报告尚未加载'],
  [{ hospitalNo: '' }, '林知夏', '该报告缺少医院信息，请选择其他报告'],
])(
  'shows a toast instead of sending a report that failed to load or is incomplete (%j)',
  async (recordFields, expectedText, expectedToast) => {
    await openViewer(createLaunchParams([{ ...report, ...recordFields }], { sourceModule: '3' }));
    await waitFor(() =>
      expect(screen.queryByText(expectedText) || getReportHtml().includes(expectedText)).toBeTruthy(),
    );
    await fireEvent.press(screen.getByText('确定'));
    expect(await screen.findByText(expectedToast)).toBeTruthy();
    expect(hostCallArguments('consultCallback')).toEqual([]);
  },
);

// Query options for finding a toast while the download menu is open. The open menu makes the toast count as hidden.
const includeHiddenOptions = { includeHiddenElements: true };

const findPdfView = () =>
  waitFor(() => {
    const [pdfView] = nativeViews('RNPDFPdfView');
    if (!pdfView) throw new Error('no PDF is shown');
    return pdfView;
  });

test('treats a PDF as downloaded only after its file has been written', async () => {
  await openViewer();
  await fireEvent.press(await screen.findByText('彩色报告下载'));
  jest.spyOn(NativeModules.ReactNativeBlobUtil, 'writeFile').mockRejectedValueOnce(new Error('disk full'));
  await fireEvent.press(await screen.findByText('下载到本手机'));
  expect(await screen.findByText('下载失败', includeHiddenOptions)).toBeTruthy();
  await fireEvent.press(screen.getByText('下载到本手机'));
  expect(await screen.findByText('下载成功', includeHiddenOptions)).toBeTruthy();
  await fireEvent.press(await screen.findByText('查看报告'));
  expect(await screen.findByText('PDF')).toBeTruthy();
  const { path } = (await findPdfView()).props;
  expect(phoneFiles.get(path)?.toString('latin1', 0, 5)).toBe('%PDF-');
});

test("prompts for a locked PDF's password, and deletes a corrupt PDF so that it can be downloaded again", async () => {
  await openViewer();
  phoneFiles.clear();
  for (const text of ['彩色报告下载', '下载到本手机', '查看报告'])
    await fireEvent.press(await screen.findByText(text));
  const failPdf = async (reason: string) =>
    fireEvent(await findPdfView(), 'change', { nativeEvent: { message: `error|${reason}` } });
  const wrongPasswordError = 'Password required or incorrect password.';
  await failPdf(wrongPasswordError);
  await fireEvent.changeText(screen.getByLabelText('密码'), '770029');
  await fireEvent.press(screen.getByText('打开'));
  expect((await findPdfView()).props.password).toBe('770029');
  await failPdf(wrongPasswordError);
  // The hospital may have locked the file with the X of an ID number in the other letter case.
  await fireEvent.changeText(screen.getByLabelText('密码'), '77002x');
  await fireEvent.press(screen.getByText('打开'));
  expect((await findPdfView()).props.password).toBe('77002x');
  await failPdf(wrongPasswordError);
  expect((await findPdfView()).props.password).toBe('77002X');
  await failPdf(wrongPasswordError);
  expect(screen.getByText('密码错误，请重新输入')).toBeTruthy();
  await fireEvent.press(screen.getByText('打开'));
  expect(phoneFiles.size).toBe(1);
  await failPdf('file is not in PDF format');
  expect(screen.getByText('文件无法打开，请重新下载')).toBeTruthy();
  expect(phoneFiles.size).toBe(0);
});
