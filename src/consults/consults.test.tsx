import { act, fireEvent, renderHook, screen, waitFor, within } from '@testing-library/react-native';
import { AppState, Platform } from 'react-native';
import { frontService } from '../../playground/host/frontService';
import { hostEmit } from '../../playground/host/modules';
import { notifyPlatform } from '../../playground/host/notifyPlatform';
import {
  holdBack,
  hostCallArguments,
  inService,
  lastRequestWith,
  mockPhotos,
  mockResponse,
  nativeViews,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import { startService } from '../shell/startService';
import { syncClock } from '../trelliskit/device/clock';
import { changes } from '../trelliskit/request/changes';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { unregisterService } from '../trelliskit/service/serviceStack';
import { JsonStorage } from '../trelliskit/storage';
import { dayFromToday, dayStatusOf, hoursText, isFreeOfCharge, type ScheduleSlot } from './doctors/schedule';
import { useToday } from './today';

beforeEach(async () => {
  await JsonStorage.delete('isShowTipsKey'); // start each test without stored consent
});

async function openInternetHospital(launchParams: Record<string, string> = {}) {
  await openService('InternetHospital', { app: 'PAVEK', ...launchParams });
  await press('同意以上内容');
}

/**
 * Opens the application form for the first doctor's 09:00 slot. To use the free-of-charge 14:00 slot instead, pass its
 * label, which starts with "下午" (afternoon), as `hours`.
 */
async function openBookingForm(hours = '上午09:00-09:30', launchParams: Record<string, string> = {}) {
  await openInternetHospital(launchParams);
  await press('陈思远');
  await screen.findByText(hours);
  const bookButtons = screen.getAllByText('预约');
  await fireEvent.press((hours.startsWith('下午') ? bookButtons.at(-2) : bookButtons[1]) as never);
  await screen.findByText('复诊申请');
}

const answerAllergyQuestion = (answer: '是' | '否') =>
  fireEvent.press(screen.getAllByText(answer)[0] as never);

async function fillInForm(illness: string, name = '林知夏') {
  await press('请选择');
  await press(name);
  await fireEvent.changeText(await screen.findByLabelText('病情描述'), illness);
  await press(/^请确认您的本次就诊为复诊/);
}

/** Simulates the questionnaire page posting its completion message. */
async function endQuestionnaire(data: string) {
  const [page] = await waitFor(() => {
    expect(nativeViews('RNCWebView')).toHaveLength(1);
    return nativeViews('RNCWebView');
  });
  await fireEvent(page as never, 'message', { nativeEvent: { data, url: page?.props.newSource.uri } });
  await screen.findByText('（已填写）');
}

test('asks for consent only once on a phone, even if the account changes', async () => {
  await openInternetHospital({ userId: 'one' });
  await openService('InternetHospital', { app: 'PAVEK', userId: 'another' });
  await screen.findByText('陈思远');
  // The consent dialog opens after a delay. Wait longer than this delay before checking that the dialog is absent.
  await act(() => new Promise<void>(resolve => setTimeout(resolve, 500)));
  expect(screen.queryByText('同意以上内容')).toBeNull();
});

test('submits the patient, slot and records shown in the form, then starts the payment', async () => {
  await openBookingForm();
  await answerAllergyQuestion('是');
  await fireEvent.changeText(screen.getByLabelText('过敏史描述'), '青霉素');
  await answerAllergyQuestion('否');
  await fillInForm('');
  await press('请选择');
  await press('选择复诊相关就诊记录');
  await fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await fireEvent.press(screen.getAllByRole('checkbox')[1] as never);
  await press('确定');
  // The selected diagnoses prefill the illness description.
  await waitFor(() =>
    expect(screen.getByLabelText('病情描述').props.value).toBe('慢性非萎缩性胃炎,上消化道出血'),
  );
  await press('自费支付');
  await screen.findByText('请于30分钟内完成支付，超时自动失效');
  // The platform's order details lack the patient's sex. The payment screen takes it from the submitted form.
  await screen.findByText('上午09:00-09:30');
  screen.getByText('林知夏  女');
  expect(lastRequestWith('illnessDesc')).toMatchObject({
    consultType: 3,
    pid: 'p-1001',
    reserveId: expect.stringMatching(/^reserve-/),
    doctorUserId: 'doc-0',
    diagnosis: '慢性非萎缩性胃炎,上消化道出血',
    allergiesDesc: '无',
    purposeConfigId: 'purpose-0',
    attachIds: [],
    visits: [
      expect.objectContaining({
        visitId: 'visit-0',
        appCode: frontService().launch.app,
        visitTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
      }),
      expect.objectContaining({ visitId: 'visit-1' }),
    ],
  });
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await press('取消'); // dismisses the warning about leaving without paying
  await press('确定并支付');
  await screen.findByText('未支付');
  expect(hostCallArguments('weixinAppointment')).toEqual([expect.stringMatching(/^order-/)]);
});

test("submits the application to the chosen doctor if the doctor's profile lacks the ID", async () => {
  mockResponse('getdoctorinfo', {
    errCode: '0',
    data: { realName: '陈思远', doctorId: 'doc-0', price: '30' },
  });
  await openBookingForm();
  await fillInForm('胃痛两天了');
  await press('自费支付');
  await screen.findByText('确定并支付');
  expect(lastRequestWith('illnessDesc')).toMatchObject({ dUserId: 'D0' });
});

test("ignores another patient's report selected in a different service", async () => {
  await openBookingForm();
  await fillInForm('');
  await press('请选择');
  await screen.findByText('选择复诊相关就诊记录');
  const otherService = startService({ moduleName: 'Scan_reports' });
  const report = { type: 'reportRecord', visitDic: { reportName: '别人的血常规' } } as const;
  await act(async () => otherService.host.emit('接收病历', [report]));
  await act(async () => unregisterService(otherService));
  await waitBriefly();
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  expect(screen.getByLabelText('病情描述').props.value).toBe('');
});

test("keeps the input for another patient, except for the first patient's records and the text generated from them", async () => {
  await openBookingForm();
  await fillInForm('');
  mockPhotos('a rash');
  await fireEvent.press(screen.getByLabelText('添加图片'));
  await press('拍照');
  await press('调整用药');
  await press('慢性胃病复诊问卷');
  await endQuestionnaire('backBeforePage');
  await press('报告解读');
  await press('请选择');
  await fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('确定');
  await screen.findByText('重新选择');
  const illnessInput = screen.getByLabelText('病情描述');
  await fireEvent.changeText(illnessInput, `胃痛三天 ${illnessInput.props.value}`);
  const selectPatient = async (currentNamePattern: RegExp, name: string) => {
    await press(currentNamePattern);
    await press(name);
    await waitFor(() => expect(screen.queryByText('选择就诊人')).toBeNull());
  };
  const readFormInput = () => ({
    illness: screen.getByLabelText('病情描述').props.value,
    hasRecords: !!screen.queryByText('重新选择'),
    photoCount: screen.queryAllByLabelText(/^图片/).length,
    isReportPurposeSelected: !!screen.queryByRole('radio', { checked: true, name: '报告解读' }),
    agreed: screen.getByRole('checkbox').props.accessibilityState.checked,
  });
  expect(readFormInput()).toEqual({
    illness: '胃痛三天 慢性非萎缩性胃炎',
    hasRecords: true,
    photoCount: 1,
    isReportPurposeSelected: true,
    agreed: true,
  });
  await selectPatient(/^林知夏/, '周桂芳');
  expect(readFormInput()).toEqual({
    illness: '胃痛三天 ',
    hasRecords: false,
    photoCount: 1,
    isReportPurposeSelected: true,
    agreed: true,
  });
  await press('请选择');
  await screen.findByText('目前只支持查看或选择本人病历');
  await press('调整用药');
  await screen.findByText('（未填写）');
  await selectPatient(/^周桂芳/, '林知夏');
  await screen.findByText('（已填写）');
});

test('refuses ineligible members, and clears the selection when the selected member is edited', async () => {
  await openBookingForm();
  await press('请选择');
  await press('林小满');
  await screen.findByText('需要去“绑定卡号--成员列表页面--绑卡“补充就诊卡信息。');
  await press('确定');
  await press(/^Alexandra/); // does nothing, because she is a friend and not a relative
  await press('林知夏');
  await press(/^林知夏 女 34岁/);
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('修改林知夏'));
  await press('保存');
  await screen.findByText('取消编辑');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await screen.findByText('复诊申请');
  expect(screen.queryByText(/^林知夏/)).toBeNull();
});

test("RILOM explains why a member can't be selected, with its own name for the member list", async () => {
  await openBookingForm(undefined, { app: 'RILOM' });
  await press('请选择');
  await press('林小满');
  await screen.findByText('需要去“绑定卡号--就诊人列表页面--绑卡“补充就诊卡信息。');
  await press('确定');
  await press(/^Alexandra/);
  await screen.findByText(/^复诊服务仅支持/);
});

test.each([
  ['stays selected after an unrelated change', true, () => act(async () => changes.notify())],
  [
    'stays selected after a rejected edit',
    true,
    async () => {
      mockResponse('/editpatient', { errCode: '1', errMsg: '系统繁忙' });
      await press('保存');
      await screen.findByText('系统繁忙');
    },
  ],
  [
    'must be selected again after an edit that got no response',
    false,
    async () => {
      mockResponse('/editpatient');
      await press('保存');
      await screen.findByText(/^没有收到结果/);
    },
  ],
])('a patient whose edit form was opened %s', async (_, staysSelected, attemptChange) => {
  const goBack = () => fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await openBookingForm();
  await press('请选择');
  await press('林知夏');
  await press(/^林知夏 女 34岁/);
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('修改林知夏'));
  await screen.findByText('保存');
  await attemptChange();
  await goBack();
  await screen.findByText('取消编辑');
  await goBack();
  await screen.findByText('复诊申请');
  expect(!!screen.queryByText(/^林知夏/)).toBe(staysSelected);
});

test.each([
  [
    'RILOM',
    { birthday: '1992-05-06', sex: '2', authenticatedIdNos: [expect.objectContaining({ idNo: 'E1' })] },
  ],
  ['PAVEK', { birthday: undefined, sex: undefined, authenticatedIdNos: undefined }],
])('editing a member keeps the details stored on the platform (%s)', async (app, expected) => {
  const documents = [{ idType: '3', idNo: 'E1', idTypeName: '护照' }];
  const memberList = [{ pid: 'p-1001', name: '林知夏', authenticatedIdNos: documents }];
  mockResponse('/querypatientlist', { errCode: '0', data: memberList });
  await openBookingForm(undefined, { app });
  await press('请选择');
  const detail = {
    pid: 'p-1001',
    name: '林知夏',
    sex: '2',
    birthday: '1992-05-06',
    authenticatedIdNos: documents,
  };
  mockResponse('/getpatientdetail', { errCode: '0', data: detail });
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('修改林知夏'));
  await press('家人');
  await press('保存');
  await screen.findByText('修改成功!');
  const { relationship, birthday, sex, authenticatedIdNos, idNo } = Object(lastRequestWith('relationship'));
  const sentDetails = { relationship, birthday, sex, authenticatedIdNos, idNo };
  expect(sentDetails).toEqual({ relationship: '家人', idNo: undefined, ...expected }); // a passport isn't sent as `idNo`
});

test('asks for neither sex, birthday, consent nor card when the host opens the new-member form', async () => {
  await openInternetHospital({
    targetPageParams: JSON.stringify({ targetPage: 'CreateNewCounseltantPage' }),
  });
  await fireEvent.changeText(await screen.findByLabelText('姓名'), '林小月');
  await fireEvent.changeText(screen.getByLabelText('证件号码'), '110101201802030024');
  expect(screen.queryByText('性别')).toBeNull();
  await press('家人');
  await press('保存');
  await waitFor(() => expect(screen.queryByText('创建新成员')).toBeNull());
  expect(screen.queryByText('立即绑卡')).toBeNull();
  expect(lastRequestWith('self', 'signParams_aes')).toMatchObject({ self: '0', headIcon: '' });
  expect(lastRequestWith('self', 'signParams_aes')).not.toHaveProperty('birthday');
  expect(JSON.parse(String(hostCallArguments('changeMemberInfoList')))).toMatchObject({ self: '0' });
});

test("lets a child's parent open the privacy policy from the consent prompt", async () => {
  await openBookingForm();
  await press('请选择');
  await press('添加就诊人');
  await fireEvent.changeText(await screen.findByLabelText('姓名'), '林小月');
  await press('家人');
  await fireEvent.changeText(screen.getByLabelText('证件号码'), '110101201802030024');
  await press('保存');
  await screen.findByText(/^我是未成年人父母或监护人/);
  expect(screen.queryByText(/^我是年满14周岁/)).toBeNull();
  await press('点击查阅《隐私政策》');
  await screen.findByText('隐私政策');
});

test('accepts only one or two ticked visits, and ignores visits ticked on another tab', async () => {
  await openBookingForm();
  await fillInForm('胃痛三天了');
  await press('请选择');
  // Select three visits, one more than the limit. This takes four taps, because the third row is a physical exam and
  // cannot be selected.
  for (const checkbox of (await screen.findAllByRole('checkbox')).slice(0, 4))
    await fireEvent.press(checkbox);
  await press('确定');
  await screen.findByText('最多只能选择2条就诊记录');
  expect(lastRequestWith('pageSize')).toMatchObject({ pid: 'p-1001', pageNum: 1 });
  await press('互联网病历');
  await screen.findAllByText('慢性胃炎,反流性食管炎');
  await press('确定');
  await screen.findByText('请选择一个或多个就诊记录');
  await press('好的');
  await fireEvent.press(screen.getAllByRole('checkbox')[0] as never);
  await press('确定');
  await screen.findByText('重新选择');
  expect(screen.getByLabelText('病情描述').props.value).toBe('胃痛三天了'); // the typed description is kept
});

test('books a slot for the selected day, doctor and doctor category', async () => {
  await openInternetHospital();
  await press('名医名家');
  await press('消化内科');
  await press('陈思远');
  const laterDayButton = (await screen.findAllByLabelText(/ 有号$/))[1];
  const [day = ''] = String(laterDayButton?.props.accessibilityLabel).split(' ');
  await fireEvent.press(laterDayButton as never);
  await waitFor(() =>
    expect(lastRequestWith('scheduleTime')).toMatchObject({ scheduleTime: day, sourceType: '2' }),
  );
  await press('已满');
  await screen.findByText('该时段已约满，请预约其他时间的排班');
  await press('确定');
  await fireEvent.press(screen.getAllByText('预约')[1] as never);
  await screen.findByText('复诊申请');
  expect(lastRequestWith('scheduleId')).toMatchObject({
    doctorId: 'D0',
    doctorUserId: 'doc-0',
    scheduleId: `doc-0-${day}-2`,
  });
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  // The payment screen must show the order's `payAmount`, not the slot's price.
  mockResponse('/geteasyvisitdetail', { errCode: '0', data: { status: '1', payAmount: '180' } });
  await press('自费支付');
  await screen.findByText('¥180.00');
  screen.getByText(day);
  screen.getByText('上午09:00-09:30');
});

/** Returns the chat rooms that the host was asked to open, on iOS or Android. */
const getOpenedRooms = () => [
  ...hostCallArguments('rongSubsequent').map(text => JSON.parse(String(text))),
  ...hostCallArguments('OpenRongCloudVC').map(arg => Object(arg).chatModel),
];

test('shows no age of 0 on a visit, and passes the order to the host exactly as it came', async () => {
  const order = {
    furthConsultOrderId: 'c1',
    status: '40',
    patientName: '林小月',
    sex: '2',
    age: 0,
    payAmount: 30,
    waitCount: '3',
  };
  mockResponse('/getwaitvisit', { errCode: '0', data: { list: [order] } });
  await openInternetHospital();
  await press('我的就诊');
  await screen.findByText('林小月 女');
  await press('进入诊室');
  await waitFor(() => expect(getOpenedRooms()).toHaveLength(1));
  const { activityType, ...room } = getOpenedRooms()[0];
  expect(room).toEqual({ ...order, consultBillId: 'c1', isPayStatus: '0' });
});

test('an abandoned payment can be completed from the visit list, and only then opens the room', async () => {
  await openBookingForm(undefined, { targetPageParams: JSON.stringify({ targetPage: 'DoctorListPage' }) });
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  await press('自费支付');
  await press('确定并支付');
  await press('未支付');
  // `targetPage` opened the doctor list at launch. Check that going to the home screen does not reopen the list.
  await press('预约复诊');
  await screen.findByText('互联网医院');
  await waitBriefly();
  expect(screen.queryByText('全部职称')).toBeNull();

  await press('我的就诊');
  await screen.findAllByText('立即支付');
  await fireEvent.press(screen.getAllByText('立即支付')[0] as never);
  await press('确定并支付');
  expect(getOpenedRooms()).toEqual([]);
  await press('已支付');
  await waitFor(() => expect(getOpenedRooms()).toHaveLength(1));
  const [firstBillId, secondBillId] = hostCallArguments('weixinAppointment');
  expect(secondBillId).toBe(firstBillId);
  expect(getOpenedRooms()).toMatchObject([
    { consultBillId: secondBillId, isPayStatus: '1', status: '20', price: '30' },
  ]);
  await press('离开诊室');
  await screen.findByRole('tab', { name: '我的就诊 2' }); // the 2 is the unread message count from the stand-in host
});

test('shows the number of unread messages at launch until the host sends a new one', async () => {
  await openInternetHospital({ msgCount: '3' });
  screen.getByRole('tab', { name: '我的就诊 3' });
  await act(async () => hostEmit('changeUnreadMsgCount', 0));
  screen.getByRole('tab', { name: '我的就诊' });
});

test('does not offer payment again while an earlier payment is unconfirmed', async () => {
  await openInternetHospital();
  await press('我的就诊');
  await press('立即支付');
  await press('确定并支付');
  await press('没有回应');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await screen.findByText('支付确认中');
  expect(screen.queryByText('立即支付')).toBeNull();
  await press('支付确认中');
  await screen.findByText('预约详情');
  await screen.findByText('30元'); // the screen shows the order's price, not the amount paid so far
  expect(screen.queryByText('立即支付')).toBeNull();
  const [orderId] = hostCallArguments('weixinAppointment');
  await notifyPlatform('done', { event: `paid ${orderId}` });
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByText('取消预约');
});

test('does not offer payment for a cancelled order, even if the cancel request got no response', async () => {
  await openInternetHospital({ scenario: 'lost' });
  await press('我的就诊');
  await press('待支付');
  await press('取消预约');
  await press('确定');
  await press('我知道了');
  await screen.findByText('用户取消预约');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await waitFor(() => expect(screen.queryByText('立即支付')).toBeNull());
});

test('treats a consultation as cancelled only after the platform confirms', async () => {
  await openInternetHospital();
  await press('我的就诊');
  await press('待支付');
  await press('取消预约');
  await press('取消');
  await waitBriefly();
  expect(lastRequestWith('reason')).toBeUndefined();
  mockResponse('/cancelconsultatpayment', { errCode: '0', data: null });
  await press('取消预约');
  await press('确定');
  await screen.findByText('取消失败，请稍候重试');
  restoreResponses();
  await press('我知道了');
  await press('取消预约');
  await press('确定');
  await screen.findByText('取消成功！');
  await waitFor(() => expect(screen.queryByText('待支付')).toBeNull());
  await press('历史就诊');
  await screen.findAllByText('已完成');
});

test.each([
  [
    'RILOM',
    { GetMemberList: '2.5.0', EditPatient: '2.0.2', Gethistroyvisit: '2.5.0', Getdoctorinfo: '2.5.1' },
  ],
  [
    'TIGAM',
    { GetMemberList: '2.0.1', AddPatient: '2.0.4', Gethistroyvisit: '2.0.0', Getdoctorinfo: '2.0.0' },
  ],
  ['PAVEK', { GetMemberList: '2.0.0', AddPatient: '4.0.1', Gethistroyvisit: '2.0.0', Savereserve: '2.0.3' }],
])(
  'in the %s edition each operation uses the version from the last endpoint table that defines it',
  async (app, expectedVersions) => {
    await openService('InternetHospital', { app });
    const actualVersions = Object.keys(expectedVersions).map(key => [
      key,
      frontService().endpoints[key]?.version,
    ]);
    expect(Object.fromEntries(actualVersions)).toEqual(expectedVersions);
    // The endpoint tables of both reports and orders define this operation. The orders table comes later, so its
    // version is used.
    expect(frontService().endpoints.GetPatrecipeorderdetail?.version).toBe('2.0.0');
    expect(frontService().endpoints.GetBindcardConfig?.url).toMatch(
      /[^/]\/furthnursing\/patientorder\/getbindcardconfig$/,
    );
  },
);

test.each([
  ['returns no departments', { errCode: '0' }, ''],
  ['returns an error', { errCode: '1', errMsg: '科室维护中' }, '科室维护中'],
  ['gets no response', undefined, '网络异常，请稍候重试'],
])('still lists the doctors when the department request %s', async (_, response, message) => {
  mockResponse('/scheduleconfig/getdeptlist', response);
  await openInternetHospital();
  await fireEvent.press((await screen.findAllByText('消化内科'))[0] as never);
  await screen.findAllByText('最近可预约日期');
  expect(lastRequestWith('type')).not.toHaveProperty('deptCode');
  if (message) screen.getByText(message);
});

test('shows a single retry button when both departments and doctors fail to load', async () => {
  const errorResponse = { errCode: '500', errMsg: '系统维护中' };
  mockResponse('/scheduleconfig/getdeptlist', errorResponse);
  mockResponse('/furthconsult/getdoctorlist', errorResponse);
  await openInternetHospital();
  await press('全部医生');
  await screen.findByText('系统维护中');
  expect(screen.getAllByText('重新加载')).toHaveLength(1);
});

test("in the doctor list, the back arrow returns to the home screen and Android's back key to the departments", async () => {
  await openInternetHospital();
  await press('名医名家');
  await press('消化内科');
  await screen.findByText('全部职称');
  if (Platform.OS === 'android') {
    await act(async () => hostEmit('hardwareBackPress'));
    await screen.findByText('请输入科室名称');
    await press('消化内科');
    await screen.findByText('全部职称');
  }
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await screen.findByText('互联网医院');
});

test('one step back leads from the doctor list to the home screen if the host passes isNucleicAcidAssay "0"', async () => {
  await openInternetHospital({ isNucleicAcidAssay: '0' });
  await press('名医名家');
  await press('消化内科');
  await screen.findByText('全部职称');
  if (Platform.OS === 'android') await act(async () => hostEmit('hardwareBackPress'));
  else await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await screen.findByText('互联网医院');
});

test('one step back closes the search even if a filter panel was open behind it', async () => {
  await openInternetHospital();
  await fireEvent.press(await screen.findByLabelText('热门医生 全部医生'));
  await press('全部职称');
  await press('请输入医生或疾病');
  await screen.findByText('搜索');
  if (Platform.OS === 'android') await act(async () => hostEmit('hardwareBackPress'));
  else await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await waitFor(() => expect(screen.queryByText('搜索')).toBeNull());
});

test('waits for the visit purposes to load before submitting the application', async () => {
  const releasePurposes = holdBack('/purpose/getpurposelist');
  await openBookingForm();
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  await press('自费支付');
  await waitBriefly();
  expect(lastRequestWith('illnessDesc')).toBeUndefined();
  await releasePurposes(); // once the purposes load, the application is submitted without a second tap
  await screen.findByText('在线支付');
  expect(lastRequestWith('illnessDesc')).toMatchObject({ purposeConfigId: 'purpose-0' });
});

test('requires a mandatory questionnaire and sends its answers with the application', async () => {
  await openBookingForm();
  mockResponse('/selectpatientlist'); // the questionnaire opens even without the patient's details
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  await screen.findByText('无法连接网络，请稍候重试');
  await press('调整用药');
  await press('自费支付');
  await screen.findByText('请填写调查问卷');
  await press('慢性胃病复诊问卷');
  const value = [{ question: '胃痛', answer: '饭后' }];
  await endQuestionnaire(JSON.stringify({ functionName: 'backBeforePage', value }));
  await press('自费支付');
  await screen.findByText('在线支付');
  expect(lastRequestWith('illnessDesc')).toMatchObject({ purposeConfigId: 'purpose-2', rowDatas: value });
});

test('sends allergies and photos with the application, but not a removed record', async () => {
  await openBookingForm();
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  for (const yesOption of screen.getAllByText('是')) await fireEvent.press(yesOption);
  await press('自费支付');
  await screen.findByText('请填写过敏史描述');
  await fireEvent.changeText(screen.getByLabelText('过敏史描述'), '青霉素');
  mockPhotos('a rash');
  await fireEvent.press(screen.getByLabelText('添加图片'));
  await press('拍照');
  await screen.findByLabelText('图片1');
  await press('请选择');
  for (const checkbox of (await screen.findAllByRole('checkbox')).slice(0, 2))
    await fireEvent.press(checkbox);
  await press('确定');
  await fireEvent.press(await screen.findByLabelText('移除 慢性非萎缩性胃炎'));
  await press('自费支付');
  await screen.findByText('在线支付');
  expect(lastRequestWith('illnessDesc')).toMatchObject({
    isAllergies: '1',
    allergiesDesc: '青霉素',
    specailSlowFlag: '1',
    attachIds: [expect.stringMatching(/^picture-/)],
    diagnosis: '上消化道出血',
    visits: [expect.objectContaining({ visitId: 'visit-1' })],
  });
});

test('warns when a member has an empty age on record, but still allows the application', async () => {
  const member = { pid: 'p-old', name: '林大山', age: '', sex: '1', relationship: '家人', bindCardFlag: '1' };
  mockResponse('/querypatientlist', { errCode: '0', data: [member] });
  await openBookingForm();
  await press('请选择');
  await press('林大山');
  await press('确定');
  await fireEvent.changeText(await screen.findByLabelText('病情描述'), '头晕三天，血压偏高');
  await press(/^请确认您的本次就诊为复诊/);
  await press('自费支付');
  await screen.findByText(/^缺失性别和年龄/);
  await press('确定');
  await press('自费支付');
  await screen.findByText('在线支付');
});

test('selects a member without a warning if the platform sends no age or sex', async () => {
  const member = { pid: 'p-old', name: '林大山', relationship: '家人', bindCardFlag: '1' };
  mockResponse('/querypatientlist', { errCode: '0', data: [member] });
  await openBookingForm();
  await press('请选择');
  await press('林大山');
  await screen.findByText('复诊申请');
});

test('accepts an application for a newborn without a card when no card is required', async () => {
  const newborn = {
    pid: 'p-new',
    name: '林小月',
    sex: '女',
    birthday: dayText(dayOf(new Date())),
    relationship: '家人',
    bindCardFlag: '0',
  };
  mockResponse('/querypatientlist', { errCode: '0', data: [newborn] });
  mockResponse('/getbindcardconfig', { errCode: '0', data: '0' });
  await openBookingForm();
  await fillInForm('两天没有喝奶，精神还好', '林小月');
  await press('自费支付');
  await screen.findByText('在线支付');
  expect(lastRequestWith('illnessDesc')).toMatchObject({ pid: 'p-new', sex: '2', age: '0' });
});

test('submits a free-of-charge slot without payment, even when the reservation is resumed later', async () => {
  await openBookingForm('下午14:00-14:30');
  await screen.findByText('提交');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  // Switch to another tab and back, to check that the doctor's screen remembers the reserved slot's price.
  await press('介绍评价');
  await press('出诊信息');
  await press('继续提交');
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  await press('提交');
  await waitFor(() => expect(getOpenedRooms()).toMatchObject([{ status: '20', price: '0.00' }]));
});

test.each([
  ['of the slot', '45', ['陈思远'], '¥45.00'],
  ['of a famous doctor', undefined, ['名医名家', '消化内科', '陈思远'], '¥200.00'],
])(
  'shows the price %s on the payment screen when the order detail fails to load',
  async (_, price, steps, amount) => {
    mockResponse('/savereserve', { errCode: '0', data: { reserveId: 'reserve-new', price } });
    mockResponse('/addorder', {
      errCode: '0',
      data: { furthConsultOrderId: 'order-new', billPayStatus: '1' },
    });
    mockResponse('/geteasyvisitdetail');
    await openInternetHospital();
    for (const step of steps) await press(step);
    await screen.findByText('上午09:00-09:30');
    await fireEvent.press(screen.getAllByText('预约')[1] as never);
    await screen.findByText('复诊申请');
    await fillInForm('慢性胃炎三年，想续开一个月的药');
    await press('自费支付');
    await screen.findByText(amount);
    // Check that the screen does not treat the order as expired: the pay button must still be shown.
    await screen.findByText('确定并支付');
  },
);

test.each([
  ['without an ID', undefined, 'reserve-here', '¥45.00'],
  ['with the ID of a later reservation', 'reserve-elsewhere', 'reserve-elsewhere', '¥30.00'],
])(
  'uses the right reservation ID and price when a reserved slot reloads %s',
  async (_, reserveId, expected, price) => {
    mockResponse('/savereserve', () => {
      const day = dayText(dayFromToday(0));
      const scheduleList = [
        { scheduleConfigId: `doc-0-${day}-2`, scheduleStatus: '4', startTime: `${day} 09:00:00`, reserveId },
      ];
      mockResponse('/getdoctordetail', { errCode: '0', data: { scheduleList } });
      return { errCode: '0', data: { reserveId: 'reserve-here', price: '45' } };
    });
    await openBookingForm();
    await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
    await press('继续提交');
    await screen.findByText(price);
    await fillInForm('慢性胃炎三年，想续开一个月的药');
    await press('自费支付');
    await waitFor(() => expect(lastRequestWith('illnessDesc')).toMatchObject({ reserveId: expected }));
  },
);

test.each([
  ['get no response', undefined],
  ['are refused', { errCode: '500', errMsg: '系统维护中' }],
])('submits the application without a purpose when the visit purposes %s', async (_, response) => {
  mockResponse('/purpose/getpurposelist', response);
  const releasePurposes = holdBack('/purpose/getpurposelist');
  await openBookingForm();
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  await press('自费支付');
  await releasePurposes();
  await screen.findByText('在线支付');
  const { purposeConfigId, questionUrl } = Object(lastRequestWith('illnessDesc'));
  expect([purposeConfigId, questionUrl]).toEqual([undefined, undefined]);
});

test('lets the user find the reservation and the order when the requests that created them get no response', async () => {
  await openInternetHospital({ scenario: 'lost' });
  await press('陈思远');
  await screen.findByText('上午09:00-09:30');
  await fireEvent.press(screen.getAllByText('预约')[1] as never);
  await press('继续提交');
  await screen.findByText('复诊申请');
  const illness = '慢性胃炎三年，想续开一个月的药';
  await fillInForm(illness);
  await press('自费支付');
  await press('去查看');
  await screen.findAllByText('立即支付');
  await screen.findByText(illness);
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  expect(screen.getByLabelText('病情描述').props.value).toBe(illness);
});

test('opens the visit list for payment when the new order has no ID', async () => {
  await openBookingForm();
  await fillInForm('慢性胃炎三年，想续开一个月的药');
  mockResponse('/addorder', { errCode: '0', data: { billPayStatus: '1' } });
  await press('自费支付');
  await screen.findAllByText('立即支付');
  expect(screen.queryByText('在线支付')).toBeNull();
});

test('keeps the form filled in after a refused booking, and opens the next application empty', async () => {
  await openBookingForm();
  await fillInForm('拒绝这次申请');
  await press('自费支付');
  await screen.findByText('当前医生已停诊，请预约其他医生');
  expect(screen.getByLabelText('病情描述').props.value).toBe('拒绝这次申请');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await press('确定');
  await waitFor(() => expect(screen.queryByLabelText('病情描述')).toBeNull());
  await fireEvent.press((await screen.findAllByText('预约'))[0] as never);
  await press('请选择');
  await press('林知夏');
  expect((await screen.findByLabelText('病情描述')).props.value).toBe('');
});

test('reports failed check-ins, and shows the visit as checked in after a successful one', async () => {
  await openInternetHospital();
  await press('网络诊室');
  for (const errCode of ['1', '0']) {
    mockResponse('/furthconsult/report', { errCode, errMsg: '未到报到时间' });
    await press('报到');
    await screen.findByText('未到报到时间');
    await press('我知道了');
  }
  mockResponse('/furthconsult/report', { errCode: '0' });
  await press('报到');
  await screen.findByText('报到失败，请稍候重试');
  restoreResponses();
  await press('我知道了');
  await press('报到');
  await screen.findByText('报到成功');
  await press('我知道了');
  await waitFor(() => expect(screen.queryByText('报到')).toBeNull());
  expect(screen.getAllByText('已报到')).toHaveLength(2);
});

test('opens the consultation named in a push message', async () => {
  const targetPageParams = JSON.stringify({
    targetPage: 'VisitInfoDetailPage',
    furthConsultOrderId: 'order-none',
  });
  await openInternetHospital({ targetPageParams });
  await screen.findByText('未找到该预约');
  await act(async () => hostEmit('nativeRefreshConsultList'));
  expect(lastRequestWith('furthConsultOrderId')).toMatchObject({ furthConsultOrderId: 'order-none' });
});

test('the visits tab closes the service with "popView", even if a push message opened the service', async () => {
  await openInternetHospital({ isPush: '1' });
  await fireEvent.press(screen.getByRole('tab', { name: /^我的就诊/ }));
  await fireEvent.press(screen.getByLabelText('返回'));
  expect([hostCallArguments('popView'), hostCallArguments('popRootView')]).toEqual([[''], []]);
});

test('filters doctors by title and by favourites, and marks a favourite once the platform confirms', async () => {
  await openInternetHospital();
  await fireEvent.press(await screen.findByLabelText('热门医生 全部医生'));
  await press('全部职称');
  // On iOS, a screen reader can't reach options inside another control.
  expect(within(screen.getByLabelText('关闭筛选')).queryByRole('radio', { name: '主任医师' })).toBeNull();
  await press('主任医师');
  await waitFor(() =>
    expect(lastRequestWith('profession')).toMatchObject({ profession: '主任医师', type: '3' }),
  );
  await fireEvent.press(await screen.findByLabelText('收藏陈思远'));
  await screen.findByLabelText('取消收藏陈思远');
  await press('全部');
  await press('我收藏的医生');
  await waitFor(() => expect(screen.getAllByLabelText(/^取消收藏/)).toHaveLength(1));
});

test('keeps the slots bookable when the user marks the doctor as a favourite', async () => {
  await openInternetHospital();
  await press('陈思远');
  await screen.findByText('上午09:00-09:30');
  const releaseSlots = holdBack('/getdoctordetail');
  await fireEvent.press(screen.getByLabelText('收藏'));
  await screen.findByLabelText('取消收藏');
  await fireEvent.press(screen.getAllByText('预约')[1] as never);
  await screen.findByText('复诊申请');
  await releaseSlots();
});

test('keeps days under the right weekdays when the platform omits some, and preselects today', async () => {
  const today = dayText(dayFromToday(0));
  const days = [4, 0].map(index => ({
    schedleDate: dayText(dayFromToday(index)),
    doctorUserId: 'D0',
    status: '1',
  }));
  mockResponse('/getschedlecalendar', { errCode: '0', data: days });
  await openInternetHospital();
  await press('陈思远');
  const dayButtons = await screen.findAllByRole('radio');
  expect(dayButtons.map(({ props }) => props.accessibilityLabel)).toEqual(
    Array.from(
      { length: 14 },
      (_, index) => `${dayText(dayFromToday(index))} ${index === 0 || index === 4 ? '有号' : '没有排班'}`,
    ),
  );
  expect(screen.getByRole('radio', { checked: true }).props.accessibilityLabel).toBe(`${today} 有号`);
  expect(lastRequestWith('scheduleTime')).toMatchObject({ scheduleTime: today });
});

test('shows calendar days whose dates have slashes, and requests their slots with the dates as received', async () => {
  const days = [4, 0].map(index => ({
    schedleDate: dayFromToday(index).join('/'),
    doctorUserId: 'D0',
    status: '1',
  }));
  mockResponse('/getschedlecalendar', { errCode: '0', data: days });
  await openInternetHospital();
  await press('陈思远');
  await screen.findByLabelText(`${dayText(dayFromToday(4))} 有号`);
  expect(lastRequestWith('scheduleTime')).toMatchObject({ scheduleTime: dayFromToday(0).join('/') });
});

test('a reloaded calendar overrides day statuses derived from previously loaded slots', async () => {
  const [today, laterDay] = [0, 2].map(index => dayText(dayFromToday(index)));
  const setCalendarStatus = (dayStatus: string) =>
    mockResponse('/getschedlecalendar', {
      errCode: '0',
      data: [today, laterDay].map(schedleDate => ({ schedleDate, doctorUserId: 'D0', status: dayStatus })),
    });
  setCalendarStatus('2');
  await openInternetHospital();
  await press('陈思远');
  await fireEvent.press(await screen.findByLabelText(`${laterDay} 约满`));
  await fireEvent.press(await screen.findByLabelText(`${today} 有号`));
  await screen.findByLabelText(`${laterDay} 有号`);
  setCalendarStatus('3');
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByLabelText(`${laterDay} 停诊`);
});

test('useToday returns the new date after midnight, even if the phone was asleep and its timers stood still', async () => {
  jest.useFakeTimers({ now: new Date('2026-12-31T15:59:50Z') });
  const addAppStateListener = jest.spyOn(AppState, 'addEventListener');
  const { result } = await renderHook(useToday, inService);
  expect(result.current).toBe('2026-12-31');
  await act(async () => jest.advanceTimersByTime(12_000));
  expect(result.current).toBe('2027-01-01');
  jest.setSystemTime(new Date('2027-01-01T23:00:00Z'));
  await act(async () => addAppStateListener.mock.lastCall?.[1]('active'));
  expect(result.current).toBe('2027-01-02');
  jest.useRealTimers();
});

test('reloads the doctors when a search closes or the current filter is selected again', async () => {
  await openInternetHospital();
  await fireEvent.press(await screen.findByLabelText('热门医生 全部医生'));
  await screen.findByText('全部职称');
  const findFirstPageRequests = () =>
    hostCallArguments('signParams').filter(fields => Object(fields).pageNum === 1);
  await waitFor(() => expect(findFirstPageRequests()).toHaveLength(1));
  await press('全部职称');
  await fireEvent.press(screen.getAllByText('全部职称').at(-1) as never);
  await waitFor(() => expect(findFirstPageRequests()).toHaveLength(2));
  await press('请输入医生或疾病');
  const searchInput = await screen.findByPlaceholderText('请输入医生或疾病');
  await fireEvent.changeText(searchInput, '陈思远');
  await fireEvent(searchInput, 'submitEditing');
  await waitFor(() => expect(findFirstPageRequests().at(-1)).toMatchObject({ searchName: '陈思远' }));
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await waitFor(() => expect(findFirstPageRequests().at(-1)).not.toHaveProperty('searchName'));
});

test.each([
  ['请输入科室名称', '消化内科', '/getstandardhospdepts'],
  ['请输入医生或疾病', '陈思远', '/getdoctorlist'],
])('the search button retries a search that got no response: %s', async (placeholder, text, path) => {
  await openInternetHospital();
  if (placeholder === '请输入科室名称') await press('名医名家');
  else await fireEvent.press(await screen.findByLabelText('热门医生 全部医生'));
  await press(placeholder);
  await fireEvent.changeText(await screen.findByPlaceholderText(placeholder), text);
  mockResponse(path);
  await press('搜索');
  await screen.findByText('网络异常，请稍候重试');
  restoreResponses();
  await press('搜索');
  await waitFor(() => expect(screen.queryByText('网络异常，请稍候重试')).toBeNull());
  await screen.findAllByText(text);
});

test('selects the right department when two departments share a name', async () => {
  const departments = ['101', '102'].map(deptCode => ({ deptCode, deptName: '消化内科' }));
  const groups = [{ oneDeptName: '内科', twoDeptVos: departments }];
  mockResponse('/scheduleconfig/getdeptlist', { errCode: '0', data: groups });
  mockResponse('/appearscheduledept', { errCode: '0', data: departments });
  await openInternetHospital();
  await fireEvent.press((await screen.findAllByText('消化内科'))[1] as never);
  await waitFor(() => expect(lastRequestWith('deptCode')).toMatchObject({ deptCode: '102' }));
  await fireEvent.press(await screen.findByRole('button', { name: '消化内科', expanded: false }));
  expect(screen.getAllByRole('radio', { checked: true })).toHaveLength(1);
});

test('opens the department that the search found, even if the doctor list uses its code for another department', async () => {
  mockResponse('/getstandardhospdepts', { errCode: '0', data: [{ deptCode: '102', deptName: '消化内科' }] });
  await openInternetHospital();
  await press('名医名家');
  await press('请输入科室名称');
  await fireEvent.changeText(await screen.findByPlaceholderText('请输入科室名称'), '消化');
  await press('搜索');
  await press('消化内科');
  await waitFor(() => expect(lastRequestWith('pageNum')).toMatchObject({ deptCode: '101' }));
});

test('allows another scan after an unreadable QR code', async () => {
  await openInternetHospital({ targetPageParams: JSON.stringify({ targetPage: 'ScanQueryCodePage' }) });
  const scanCode = async (codeStringValue: string | null) => {
    const [camera] = await waitFor(() => {
      expect(nativeViews('CKCamera')).toHaveLength(1);
      return nativeViews('CKCamera');
    });
    await fireEvent(camera as never, 'readCode', { nativeEvent: { codeStringValue } });
  };
  await scanCode(null);
  await screen.findByText('扫描失败，请将手机对准二维码重新尝试');
  await press('确定');
  await scanCode('https://hospital.example/?dUserIdD0');
  await screen.findByText('上午09:00-09:30');
});

const createSlot = (scheduleStatus: string, sourceCount: number, reserveCount = 0) =>
  ({ scheduleStatus, sourceCount, reserveCount }) as ScheduleSlot;
test.each([
  ['4', []],
  ['3', [createSlot('5', 5), createSlot('5', 5)]],
  ['2', [createSlot('3', 2, 2), createSlot('1', 5)]],
  ['1', [createSlot('5', 5), createSlot('4', 3, 2)]],
])("derives day status %s from the day's slots", (expectedStatus, slots) => {
  expect(dayStatusOf(slots)).toBe(expectedStatus);
});

test('treats an appointment as free only if its price is explicitly zero', () => {
  expect(['0.00', '30', ''].map(isFreeOfCharge)).toEqual([true, false, false]);
});

test('labels a slot that starts at 12:00 as morning', () => {
  expect(hoursText('2026-12-25 12:00:00', '2026-12-25 12:30:00')).toBe('上午12:00-12:30');
  expect(hoursText('2026-12-25 12:01:00', '2026-12-25 12:30:00')).toBe('下午12:01-12:30');
  expect(hoursText('2026/3/1 8:05', '2026/3/1 8:35')).toBe('上午08:05-08:35');
});

test("useToday returns the platform's date again after the user has corrected the phone's clock", async () => {
  const platformDate = 'Mon, 28 Dec 2026 04:00:00 GMT';
  jest.useFakeTimers({ now: new Date('2026-12-27T04:00:00Z') }); // the phone is a day behind
  syncClock(platformDate);
  const addAppStateListener = jest.spyOn(AppState, 'addEventListener');
  const { result, rerender } = await renderHook(useToday, inService);
  jest.setSystemTime(new Date(platformDate));
  await act(async () => addAppStateListener.mock.lastCall?.[1]('active'));
  syncClock(platformDate); // the next response
  await rerender({});
  expect(result.current).toBe('2026-12-28');
  jest.useRealTimers();
});
