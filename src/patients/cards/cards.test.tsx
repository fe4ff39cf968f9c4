import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import {
  holdBack,
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  nativeViews,
  openService,
  restoreResponses,
  waitBriefly,
} from '../../../playground/testing';
import { deviceOS } from '../../trelliskit/device/platform';
import { host } from '../../trelliskit/host';

const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const openCards = (app: string, currentPid = 'p-1003') => openService('bindCard', { app, currentPid });

/**
 * Returns the `hostLog` entry for the last card binding request. Requests appear in `hostLog` because the host signs
 * them. The entry's `arg` holds the request's fields.
 */
const findLastBindingRequest = () => hostLog.findLast(({ arg }) => Object(arg).cardType && Object(arg).plat);

test('explains that a card is bound to another account, keeps the form and binds another number on retry', async () => {
  await openCards('MUROS');
  await press('就诊卡');
  await type('就诊卡号', '1234567074');
  await press('提交');
  await screen.findByText(/您的卡已经被其他手机账号绑定/);
  await press('确定');
  expect(hostCallArguments('addOrDeleteCard')).toEqual([]);
  expect(screen.getByLabelText('就诊卡号').props.value).toBe('1234567074');
  await type('就诊卡号', '1234567890');
  await press('提交');
  await waitFor(() => expect(hostCallArguments('addOrDeleteCard')).toEqual(['增加医疗卡']));
  expect(findLastBindingRequest()).toMatchObject({
    op: 'signParams',
    arg: { cardNo: '1234567890', idType: '1' },
  });
});

test.each([
  ['3314', /您的卡已经被其他手机账号绑定/, true],
  // Like 3314, error code 77 means that the card belongs to someone else's account. For code 77, the MUROS edition
  // shows the platform's error message and does not offer to take over the card.
  ['77', /该卡已被绑定/, false],
])(
  'shows an error and does not bind a card that belongs to another account (%s)',
  async (errCode, message, hasDialog) => {
    await openCards('MUROS');
    mockResponse('bindcard', { errCode, errMsg: '该卡已被绑定' });
    await press('就诊卡');
    await type('就诊卡号', '1234567890');
    await press('提交');
    await screen.findByText(message);
    expect(screen.queryAllByText('确定')).toHaveLength(Number(hasDialog));
    expect(hostCallArguments('addOrDeleteCard')).toEqual([]);
  },
);

test("shows the platform's message when an ID card belongs to another account", async () => {
  await openCards('VEKOR');
  mockResponse('bindcard', { errCode: '74', errMsg: '该卡已被绑定' });
  await press('身份证');
  await press('提交');
  await screen.findByText('该卡已被绑定');
});

test('leaves a card with the other account when the user declines to take it over', async () => {
  await openCards('PAVEK');
  await press('同意以上内容');
  await press('就诊卡');
  await type('就诊卡号', '0012345077');
  await press('下一步');
  await screen.findByText('138****1234');
  await press('获取验证码');
  await type('短信验证码', '123456');
  await press('提交');
  await press('取消');
  await waitBriefly();
  expect(findLastBindingRequest()?.arg).toMatchObject({ cardNo: '0012345077' });
  expect(findLastBindingRequest()?.arg).not.toHaveProperty('forceFlag');
});

test('shows the notice again for another hospital, even when reloading the hospital list fails', async () => {
  await openCards('PAVEK');
  await press('同意以上内容');
  await press('更换');
  await press('未开启'); // Tap a hospital marked "未开启" (not enabled). The tap must not select the hospital.
  await press('PAVEK医院东院区');
  await press('同意以上内容');
  // The notice is always that of the hospital in the launch parameters.
  expect(lastRequestWith('templateCode')).not.toMatchObject({ hospitalNo: expect.stringContaining('-EAST') });
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  mockResponse('hospitalcards');
  const releaseResponse = holdBack('selecttemplate');
  await fireEvent.press(screen.getAllByText('绑卡')[0] as never);
  await screen.findByLabelText('请稍候'); // the loading overlay shows while the response is held back
  await releaseResponse();
  await press('同意以上内容');
  await screen.findByText('网络异常，请稍候重试');
});

test.each([
  ['patientSn', 'VOMAR', '手机号验证'], // the identity check, which needs the ID number
  ['idNo', 'MUROS', '110101195807110025'],
])('knows the ID number of a member who is listed with %s only', async (field, app, nextText) => {
  const member = { pid: 'p-1003', name: '周桂芳', idType: '1', editFlag: '1', [field]: '110101195807110025' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  await openCards(app);
  await press('就诊卡');
  await screen.findByText(nextText);
});

test('VOMAR starts the identity check without a selected method or phone number', async () => {
  await openCards('VOMAR');
  await press('就诊卡');
  await press('确定');
  await screen.findByText('请选择校验方式');
  await press('手机号验证');
  await press('确定');
  await screen.findByText('请选择手机号');
  await press('*******1234');
  await press('确定');
  await screen.findByText('院内预留手机号校验');
});

test("switching the ID document type fills in that document's number, read-only if the hospital has confirmed it", async () => {
  await openCards('TIGAM', 'p-1002');
  await press('就诊卡');
  expect((await screen.findByLabelText('证件号码')).props.value).toBe('R110482206');
  await press('证件类型');
  await press('居民户口簿');
  await screen.findByText('110023871');
  expect(screen.queryByLabelText('证件号码')).toBeNull();
  await press('证件类型');
  await press('出生医学证明');
  expect((await screen.findByLabelText('证件号码')).props.value).toBe('R110482206');
});

test('offers only manual entry of a health code when an Android host has no scanner', async () => {
  const { TaveloApp } = host.modules;
  jest.replaceProperty(
    host.modules,
    'TaveloApp',
    TaveloApp && { ...TaveloApp, startQrcodeScanner: undefined },
  );
  await openCards('VOMAR');
  await press('健康码');
  await screen.findByPlaceholderText('请填写健康码');
  expect(screen.queryAllByLabelText('扫描健康码')).toHaveLength(deviceOS === 'ios' ? 1 : 0);
  jest.restoreAllMocks();
});

test("scans a health code, with the host's scanner on Android, and sends it in upper case", async () => {
  Object.assign(globalThis, { prompt: () => '3301aabbccdd' });
  await openCards('VOMAR');
  await press('健康码');
  await fireEvent.press(await screen.findByLabelText('扫描健康码'));
  if (deviceOS === 'ios') {
    const [camera] = await waitFor(() => {
      expect(nativeViews('CKCamera')).toHaveLength(1);
      return nativeViews('CKCamera');
    });
    await fireEvent(camera as never, 'readCode', { nativeEvent: { codeStringValue: '3301aabbccdd' } });
  }
  await screen.findByText('330************cdd');
  await press('提交');
  await waitFor(() => expect(hostCallArguments('addOrDeleteCard')).toHaveLength(1));
  expect(findLastBindingRequest()).toMatchObject({
    op: 'signParams',
    arg: { cardNo: '3301AABBCCDD', cardType: '7' },
  });
});

test('VOMAR hands first-visit registration to the host and closes the card catalogue when the host finishes', async () => {
  await openCards('VOMAR');
  await press('初诊建档');
  await waitFor(() =>
    expect(hostCallArguments('gotoH5FirstVisitRegistration')).toEqual(['{"serviceCode":"10074"}']),
  );
  await act(async () => void hostEmit('finishCurrentH5Pages'));
  await waitFor(() => expect(screen.queryByText('初诊建档')).toBeNull());
});

const maintenanceResponse = { errCode: '500', errMsg: '系统维护中，请稍后再试' };

test.each([
  [
    'VOMAR',
    ['就诊卡'],
    'getbingcardpatientmobile',
    /未获取到患者医院预留手机号/,
    { errCode: '0' },
    '手机号验证',
  ],
  ['NAPEL', ['身份证', '下一步'], 'getrandomverifyqs', /系统维护中/, maintenanceResponse, '消化内科'],
  [
    'MUROS',
    ['身份证', '下一步'],
    'getbingcardpatientmobile',
    /系统维护中/,
    maintenanceResponse,
    '138****1234',
  ],
])(
  '%s: offers a retry when the platform fails to start the identity verification',
  async (app, steps, path, message, response, nextText) => {
    await openCards(app);
    mockResponse(path, response);
    for (const step of steps) await press(step);
    await screen.findByText(message);
    restoreResponses();
    await press('重新加载');
    await screen.findByText(nextText);
  },
);

test('shows only an explanation and a back button when the hospital has no phone number on file', async () => {
  await openCards('MUROS');
  mockResponse('getbingcardpatientmobile', { errCode: '0', data: [] });
  await press('身份证');
  await press('下一步');
  await screen.findByText(/未能找到您在我院预留的手机号码/);
  expect(screen.queryByText('提交')).toBeNull();
  await press('好的');
  await screen.findByText('绑定身份证');
});

test('does not validate a correct SMS code again when only the binding failed', async () => {
  await openCards('MUROS');
  await press('身份证');
  await press('下一步');
  await type('短信验证码', '123456');
  let validationCount = 0;
  const acceptCodeOnce = () => ({ errCode: '0', data: validationCount++ ? '0' : '1' });
  mockResponse('validcode', acceptCodeOnce);
  mockResponse('bindcard');
  await press('提交');
  await press('留在本页');
  restoreResponses();
  mockResponse('validcode', acceptCodeOnce);
  await press('提交');
  await press('仍然提交');
  await waitFor(() => expect(hostCallArguments('addOrDeleteCard')).toEqual(['增加医疗卡']));
});

test('sends the answers to identity questions exactly as the platform offered them', async () => {
  const visitDates = ['2026/11/03', '2026-3-1'];
  const questions = visitDates.map((visitDate, index) => ({
    questionNo: `${index}`,
    title: '就诊日期',
    questionSelectes: [visitDate],
  }));
  await openCards('NAPEL');
  mockResponse('getrandomverifyqs', { errCode: '0', data: questions });
  await press('身份证');
  for (const visitDate of visitDates) {
    await press('下一步');
    await press(visitDate);
  }
  await press('提交');
  await screen.findByText('好的');
  expect(lastRequestWith('questionAnswers')).toMatchObject({
    questionAnswers: visitDates.map(questionAnswer => ({ questionAnswer })),
  });
});

test('keeps the selected answers after a wrong answer to an identity question', async () => {
  await openCards('NAPEL');
  await press('身份证');
  await press('下一步');
  await press('消化内科');
  await press('下一步');
  await press('陈思远');
  await press('提交');
  await press('好的');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await waitBriefly();
  expect(screen.getByRole('radio', { name: '消化内科' })).toBeChecked();
});
