import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter, StyleSheet } from 'react-native';
import { nativeModules } from '../../playground/host/modules';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  nativeViews,
  openScreens,
  press,
  pullToRefresh,
} from '../../playground/testing';
import { memberEndpoints } from '../patients';
import { reportEndpoints } from '../reports';
import { deviceOS } from '../trelliskit/device/platform';
import { host } from '../trelliskit/host';
import { changes } from '../trelliskit/request/changes';
import { onlineDiagnosisOf } from '../trelliskit/rules/diagnosis';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/service/hooks';
import { Button } from '../trelliskit/views';
import { choosingEndpoints, choosingRoutes } from '.';
import { parseOnlineVisit } from './records/selectableRecord';

function DocumentPickerOpener() {
  const navigate = useNavigate();
  useMount(() => {
    navigate('SelectReport', { visit: { visitId: 'own', treatmentPlat: '3' }, sourceModule: '1' });
    return undefined;
  });
  return null;
}

test('selects only the ticked document when two documents share an ID', async () => {
  const createDocument = (reportName: string) => ({
    docId: 'same',
    hospitalNo: 'H9',
    dataResource: '2',
    reportName,
  });
  const groups = [['记录本身'], ['血常规', '尿常规']];
  const reportTypeDocs = groups.map((reportNames, index) => ({
    reportType: `${index}`,
    docIndexs: reportNames.map(createDocument),
  }));
  mockResponse('/case/sbcase/detail', { errCode: '0', data: { reportTypeDocs } });
  const onSelection = jest.fn();
  const unsubscribe = host.on('接收病历', selection => onSelection(selection));
  await openScreens({ Tester: DocumentPickerOpener, ...choosingRoutes });
  await fireEvent.press(await screen.findByLabelText('选择 尿常规'));
  expect(screen.queryByText('记录本身')).toBeNull();
  await press('确定');
  unsubscribe();
  const visitDic = expect.objectContaining({ reportName: '尿常规', hospitalNo: 'H9', treatmentPlat: '3' });
  expect(onSelection).toHaveBeenCalledWith([expect.objectContaining({ type: 'reportRecord', visitDic })]);
});

test("shows an error instead of an empty page for a visit without details, and keeps a loaded visit's documents", async () => {
  const document = { docId: 'd1', dataResource: '2', reportName: '血常规' };
  mockResponse('/case/sbcase/detail', { errCode: '0' });
  await openScreens({ Tester: DocumentPickerOpener, ...choosingRoutes });
  await screen.findByText('暂未获取到数据，请稍候重试');
  const reportTypeDocs = [{ reportType: '1', docIndexs: [document] }];
  mockResponse('/case/sbcase/detail', { errCode: '0', data: { reportTypeDocs } });
  await press('重新加载');
  await screen.findByText('血常规');
  mockResponse('/case/sbcase/detail', { errCode: '0' });
  await act(async () => changes.notify());
  await screen.findByText('暂未获取到数据，请稍候重试');
  expect(screen.getByText('血常规')).toBeTruthy();
});

function MemberPickerOpener() {
  const navigate = useNavigate();
  useMount(() => void navigate('SelectCounseltantsPage', { callBack() {} }));
  return null;
}

test('shows why the members could not be loaded, and keeps the loaded members when a reload fails', async () => {
  const errorResponse = { errCode: '9', errMsg: '系统繁忙' };
  mockResponse('querypatientlist', errorResponse);
  await openScreens({ Tester: MemberPickerOpener, ...choosingRoutes }, [choosingEndpoints, memberEndpoints]);
  await screen.findByText('系统繁忙');
  expect(screen.getByText('添加就诊人')).toBeTruthy();
  mockResponse('querypatientlist', { errCode: '0', data: [{ pid: 'p1', name: '林知夏' }] });
  await press('重新加载');
  await screen.findByText('林知夏');
  mockResponse('querypatientlist', errorResponse);
  await act(async () => changes.notify());
  await screen.findByText('系统繁忙');
  expect(screen.getByText('林知夏')).toBeTruthy();
});

test('shows no error when the platform reports an account without members', async () => {
  mockResponse('querypatientlist', { errCode: '62', errMsg: '未查询到成员信息' });
  await openScreens({ Tester: MemberPickerOpener, ...choosingRoutes }, [choosingEndpoints, memberEndpoints]);
  await screen.findByText('添加就诊人');
  expect(screen.queryByText('未查询到成员信息')).toBeNull();
});

function MemberEditorOpener() {
  const navigate = useNavigate();
  // The member is a minor, because `EditCounseltantInfoPage` must save minors without asking for consent.
  const item = { pid: 'p1', name: '林小满', sex: '1', birthday: '2018-02-03', idType: '2', patientSn: 'E1' };
  const openEditor = (relationship?: string) =>
    navigate('EditCounseltantInfoPage', { item: { ...item, relationship }, callBack() {} });
  return (
    <>
      <Button text="家人" onPress={() => openEditor('家人')} />
      <Button text="未知" onPress={() => openEditor()} />
    </>
  );
}

test.each([
  ['家人', 'leaves the relationship empty', { errCode: '0', data: { pid: 'p1', relationship: '' } }, '家人'],
  ['未知', 'refuses the details', { errCode: '500', errMsg: '系统维护中' }, undefined],
])(
  'does not save a member (%s) as the account holder when the platform %s',
  async (buttonText, _, response, expected) => {
    mockResponse('getpatientdetail', response);
    mockResponse('editpatient', { errCode: '0' });
    await openScreens({ Tester: MemberEditorOpener, ...choosingRoutes }, [
      choosingEndpoints,
      memberEndpoints,
    ]);
    await press(buttonText);
    await press('保存');
    await screen.findByText('修改成功!');
    expect(Object(lastRequestWith('headIcon')).relationship).toBe(expected);
  },
);

test.each([
  ['no account holder', [], '本人'],
  ['an account holder', [{ pid: 'p2', name: '林知夏', relationship: '本人' }], undefined],
])(
  'saves a member without a relationship correctly if the account has %s',
  async (_, otherMembers, expected) => {
    const memberList = [{ pid: 'p1', name: '林小满' }, ...otherMembers];
    mockResponse('querypatientlist', { errCode: '0', data: memberList });
    mockResponse('getpatientdetail', { errCode: '0', data: { pid: 'p1' } });
    mockResponse('editpatient', { errCode: '0' });
    await openScreens({ Tester: MemberEditorOpener, ...choosingRoutes }, [
      choosingEndpoints,
      memberEndpoints,
    ]);
    await press('未知');
    await press('保存');
    await screen.findByText('修改成功!');
    expect(Object(lastRequestWith('headIcon')).relationship).toBe(expected);
  },
);

test("keeps a member's ID documents if the platform omits one from the member's details", async () => {
  const authenticatedIdNos = [{ idType: '1', idNo: '110101199203140029', status: '1' }];
  mockResponse('getpatientdetail', { errCode: '0', data: { pid: 'p-1001', authenticatedIdNos } });
  await openScreens({ Tester: MemberPickerOpener, ...choosingRoutes }, [choosingEndpoints, memberEndpoints], {
    moduleName: 'InternetHospital',
    app: 'RILOM',
  });
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('修改林知夏'));
  await press('保存');
  await screen.findByText('修改成功!');
  expect(lastRequestWith('headIcon')).toMatchObject({
    authenticatedIdNos: [{ idType: '1' }, { idType: '6' }],
  });
});

/** Opens a record screen the way a host does, with its inputs in the launch parameters. */
const openPage = (
  name: 'RootRecord' | 'SimpleVisitRecordTabList' | 'SelectReport' | 'InternetSelectReport',
  launchParams = {},
  endpoints: Parameters<typeof openScreens>[1] = [],
) => {
  const defaultLaunchParams = { app: 'PAVEK', pid: 'p-1001', sourceModule: '1', appName: '2' };
  return openScreens({ [name]: choosingRoutes[name], ...choosingRoutes }, endpoints, {
    ...defaultLaunchParams,
    ...launchParams,
  });
};

test('loads the documents of the visit in the launch parameters, with a token in the request', async () => {
  const fetchSpy = jest.spyOn(globalThis, 'fetch');
  const rowData = JSON.stringify({ visitId: 'visit-1', treatmentPlat: '1' });
  await openPage('SelectReport', { rowData });
  await screen.findByText('血常规');
  const urls = fetchSpy.mock.calls.map(([url]) => String(url));
  expect(urls).toContainEqual(expect.stringMatching(/&token=platform-token&.*&visitId=visit-1&/));
});

test('loads an online visit by its consultation order ID', async () => {
  await openPage('InternetSelectReport', { rowData: JSON.stringify({ furthConsultOrderId: 'order-old-1' }) });
  await screen.findByText('西药处方');
  expect(lastRequestWith('furthConsultOrderId')).toMatchObject({ furthConsultOrderId: 'order-old-1' });
});

test('the simple list shows document counts and lets the user select from its tab of self-entered records', async () => {
  await openPage('SimpleVisitRecordTabList');
  await screen.findAllByText('检验 2');
  await press('自建病历');
  await waitFor(() => expect(screen.queryByText('检验 2')).toBeNull());
  const onSelection = jest.fn();
  const unsubscribe = host.on('接收病历', selection => onSelection(selection));
  await fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('确定');
  unsubscribe();
  const visitDic = expect.objectContaining({ treatmentPlat: '3' });
  expect(onSelection).toHaveBeenCalledWith([expect.objectContaining({ type: 'visiteRecord', visitDic })]);
});

test('switches to documents grouped by type when the view type event is emitted', async () => {
  await openPage('RootRecord');
  await screen.findByText('急诊');
  await act(async () => void host.emit('视图类型', false));
  await press('住院');
  await waitFor(() => expect(lastRequestWith('dataSource')).toMatchObject({ visitTypes: ['1'] }));
  await press('检查');
  await press('胃镜');
  await screen.findByText('十二导联心电图');
});

test('requests the list of all visits with exactly the fields and types that the platform expects', async () => {
  await openPage('RootRecord');
  await waitFor(() => expect(lastRequestWith('dataSource')).toBeDefined());
  const userFields = {
    app: '816472059_1',
    hospitalNo: '816472059',
    pid: 'p-1001',
    userId: expect.any(String),
  };
  expect(lastRequestWith('dataSource')).toEqual({
    ...userFields,
    pageNum: 1,
    pageSize: '20',
    dataSource: '1',
  });
});

test('opens a visit from the list in services without a form that asks for records', async () => {
  await openPage('RootRecord');
  await press('上消化道出血');
  await screen.findByText('血常规');
});

test('passes visits selected in the nursing service to the forms in this app, but not to the host', async () => {
  const viewController = { operateNative: jest.fn() };
  if (deviceOS === 'ios') nativeModules.LookMedicalReportViewController = viewController;
  const onSelection = jest.fn();
  const unsubscribe = host.on('接收病历', selection => onSelection(selection));
  await openPage('RootRecord', { moduleName: 'NurseService', sourceModule: '3' });
  await fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('确定');
  unsubscribe();
  expect(onSelection).toHaveBeenCalledWith([expect.objectContaining({ type: 'visiteRecord' })]);
  expect(viewController.operateNative).not.toHaveBeenCalled();
  expect(hostCallArguments('consultCallback')).toEqual([]);
  nativeModules.LookMedicalReportViewController = undefined;
});

test('clears the ticks when a filter changes or the list is refreshed', async () => {
  await openPage('RootRecord');
  const findVisit = async () => (await screen.findAllByRole('checkbox'))[0] as never;
  await fireEvent.press(await findVisit());
  // The first match for "住院" (inpatient) is the filter button. Later matches are in the list rows.
  await fireEvent.press(screen.getAllByText('住院')[0] as never);
  await press('全部');
  await waitFor(async () => expect(await findVisit()).not.toBeChecked());
  await fireEvent.press(await findVisit());
  expect(await findVisit()).toBeChecked();
  await pullToRefresh();
  await waitFor(async () => expect(await findVisit()).not.toBeChecked());
  await press('确定');
  await screen.findByText('请选择一个或多个就诊记录');
});

test("the list without tabs keeps a visit's own treatmentPlat", async () => {
  const list = [
    { visitId: 'online', visitType: '0', diagnosis: '胃炎', treatmentPlat: 2 },
    { visitId: 'unmarked', visitType: '0', diagnosis: '头痛' },
  ];
  mockResponse('json', { errCode: '0', data: { list } });
  const onSelection = jest.fn();
  const unsubscribe = host.on('接收病历', selection =>
    onSelection(selection.map(({ visitDic }) => visitDic.treatmentPlat)),
  );
  await openPage('RootRecord');
  await fireEvent.press(await screen.findByLabelText(/^选择.*胃炎/));
  await fireEvent.press(screen.getByLabelText(/^选择.*头痛/));
  await press('确定');
  unsubscribe();
  expect(onSelection).toHaveBeenCalledWith(['2', '1']);
});

test("requests the records of the patient named in the doctor's order if the host passed no member ID", async () => {
  const order = { patientName: '林知夏', patientSn: 'SN1', patientId: '00328817' };
  const orderInfoJsonStr = JSON.stringify(order);
  const { RootRecord } = choosingRoutes;
  await openScreens({ RootRecord }, [], { app: 'NOVAL_Doctor', orderInfoJsonStr });
  await waitFor(() =>
    expect(lastRequestWith('patientIds')).toMatchObject({ patientName: '林知夏', reportTypes: [6] }),
  );
  expect(lastRequestWith('patientIds')).not.toHaveProperty('pid');
});

test.each(['NOVAL_Doctor', 'LOPAN_DOCTOR'])(
  'shows the staff version of the empty state when no patient is given (%s)',
  async app => {
    await openPage('RootRecord', { app, pid: '' });
    await screen.findByText('暂未获取到该患者在医院的就诊记录');
  },
);

test('explains how to select a record at a hospital that stores records as documents', async () => {
  await openPage('RootRecord', { moduleName: 'InternetHospital', hospitalNo: 'MOLEV-14' });
  await screen.findByText('请先打开要选择的病历，再点击右上角的“确定”');
  await press('确定');
  await screen.findByText('请选择一个或多个就诊记录');
});

test('lists a medical record with the date of the visit, and opens it although its list entry has no report type', async () => {
  const times = { visitDateTime: '2026-12-02 08:00:00', reportDateTime: '2026-12-05 16:30:00' };
  const list = [{ visitId: 'V7', hospitalNo: 'MOLEV-14', reportName: '胸闷三天', ...times }];
  mockResponse('getvisitrecordpage', { errCode: '0', data: { list } });
  mockResponse('queryoutpatientdetail?plat=RN&partner=qv100000&format=json', {
    errCode: '0',
    data: { cardinalSymptom: '上楼时胸闷' },
  });
  const launchParams = { moduleName: 'InternetHospital', hospitalNo: 'MOLEV-14' };
  await openPage('RootRecord', launchParams, [reportEndpoints]);
  await screen.findByText('2026-12-02');
  await press('胸闷三天');
  await waitFor(() =>
    expect(nativeViews('RNCWebView').map(({ props }) => props.newSource.html)).toContainEqual(
      expect.stringContaining('上楼时胸闷'),
    ),
  );
});

test('converts an online visit to the same shape as other visits', () => {
  expect(onlineDiagnosisOf(['["胃炎","反流"]'])).toBe('胃炎,反流');
  expect(onlineDiagnosisOf(['头痛 [轻度', '胃炎'])).toBe('头痛 [轻度');
  const visit = { diagnosis: [], medicaNo: '1', recipeNo: '0', checkNo: '2', clinicTime: '2026-12-02 09:00' };
  expect(parseOnlineVisit({ ...visit, onlineVisitId: 'v1', furthConsultOrderId: 'order-1' })).toMatchObject({
    visitId: 'v1',
    visitRecordId: 'order-1',
    icons: 'medical_record:1,check:2',
    diagnosisArray: ['病历 1', '检验 2'],
    startDateTime: '2026-12-02',
    treatmentPlat: '2',
    dataResoure: '',
  });
});

test("keeps the platform's date format in a selected visit", () => {
  expect(parseOnlineVisit({ clinicTime: '2026/3/1 8:05' })).toMatchObject({
    startDateTime: '2026/3/1',
    endDateTime: '2026/3/1',
  });
});

function QuestionnaireOpener() {
  const navigate = useNavigate();
  useMount(() => {
    const url = 'https://platform.example/questionnaire';
    navigate('Questionnaire', { title: '问卷', url, filled: false, done() {} });
    return undefined;
  });
  return null;
}

/** Returns how much space the view's containers leave free below it. */
const freeSpaceBelow = (view: ReturnType<typeof nativeViews>[number] | null | undefined): number =>
  view ? (StyleSheet.flatten(view.props.style)?.paddingBottom ?? 0) + freeSpaceBelow(view.parent) : 0;

test("a questionnaire ends above Android's navigation bar", async () => {
  await openScreens({ Tester: QuestionnaireOpener, ...choosingRoutes }, [], { navBarHeight: '48' });
  await waitFor(() => expect(nativeViews('RNCWebView')).toHaveLength(1));
  expect(freeSpaceBelow(nativeViews('RNCWebView')[0])).toBe(deviceOS === 'android' ? 48 : 0);
});

test('on Android, a questionnaire ends above the keyboard', async () => {
  await openScreens({ Tester: QuestionnaireOpener, ...choosingRoutes });
  await waitFor(() => expect(nativeViews('RNCWebView')).toHaveLength(1));
  const [page] = nativeViews('RNCWebView');
  const layout = { x: 0, y: 60, width: 360, height: 740 };
  let container = page?.parent;
  while (container && !container.props.onLayout) container = container.parent;
  await fireEvent(container as never, 'layout', { nativeEvent: { layout }, persist() {} });
  const endCoordinates = { screenX: 0, screenY: 500, width: 360, height: 300 };
  await act(async () => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  await waitFor(() => expect(freeSpaceBelow(page)).toBe(deviceOS === 'android' ? 300 : 0));
});
