import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { frontService } from '../../playground/host/frontService';
import {
  holdBack,
  hostCallArguments,
  lastRequestWith,
  mockPhotos,
  mockResponse,
  openScreens,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import type { MemberInfo } from '../patients';
import * as photos from '../trelliskit/device/photos';
import { deviceOS } from '../trelliskit/device/platform';
import { nativeModules } from '../trelliskit/host/nativeModules';
import { changes } from '../trelliskit/request/changes';
import { fieldsOf, parseJson } from '../trelliskit/rules/json';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/service/hooks';
import { registrationRoutes } from '.';
import { cancelRegistration, type Origin } from './registration';

beforeEach(() => {
  const photoContents = ['AAAA', 'BBBB'];
  jest
    .spyOn(photos, 'choosePhotos')
    .mockImplementation(async () => [await photos.savePhoto(photoContents.shift() ?? 'CCCC')]);
});

const enterText = async (label: string | RegExp, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

const openCardBinding = (app: string, launchParams = {}) =>
  openService('bindCard', { app, currentPid: 'p-1003', ...launchParams });

const goBack = () => fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);

async function addPhoto(side: string) {
  await fireEvent.press(await screen.findByLabelText(`添加${side}`));
  await press('相册图片');
  await screen.findByLabelText(`查看${side}`);
}

async function addCertificatePhotos(app: string, currentPid = 'p-1001') {
  await openCardBinding(app, { currentPid });
  await press('初诊建档');
  await addPhoto('人像面');
  await press('下一步');
  await screen.findByText('请上传证件照');
  await addPhoto('国徽面');
  await press('下一步');
}

async function verifyPhone(label: string, mobile: string, code = '123456') {
  await enterText(label, mobile);
  await press('获取验证码');
  await enterText('验证码', code);
  await press('确定');
}

test('lets the user review the recognised details, then submits them with the photos', async () => {
  await addCertificatePhotos('VEKOR');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('林知夏');
  const [patientCredentFront, patientCredentBack] = [
    'data:image/jpeg;base64,AAAA',
    'data:image/jpeg;base64,BBBB',
  ];
  const recognitionFields = { certificateType: '1', patientCredentFront, patientCredentBack };
  expect(lastRequestWith('patientCredentBack')).toMatchObject({
    ...recognitionFields,
    recordPatternType: '1',
  });
  await press('我已阅读并同意');
  await press('下一步');
  await screen.findByText('请阅读并同意《首诊建档须知》');
  await press('我已阅读并同意');
  await press('下一步');
  await screen.findByText('患者姓名：');
  await press('提交');
  await screen.findByText('汉族');
  expect(lastRequestWith('patientName')).toMatchObject({
    patientName: '林知夏',
    identityCard: '110101199203140029',
  });
  await enterText('2.联系电话【1】', '13800001234');
  await press('提交');
  await screen.findByText('请获取验证码进行手机号校验');
  await verifyPhone('2.联系电话【1】', '+86 138-0000-1234', '000000');
  await screen.findByText('请输入正确的验证码');
  await enterText('验证码', '您的验证码是123456，5分钟内有效');
  await press('确定');
  await screen.findByText('已校验');
  await press('* 3.职业');
  await press('教师');
  await press('未婚');
  await enterText('5.过敏史', '青霉素');
  mockResponse('uploadfirstvisitpicture', { errCode: '500', errMsg: '图片服务繁忙' });
  await press('提交');
  // The photo upload has failed, so the registration isn't submitted.
  await screen.findByText(/图片服务繁忙/);
  expect(lastRequestWith('insertType')).toBeUndefined();
  restoreResponses();
  mockResponse('getfirstvisitdetail'); // the submission succeeds, but loading its details fails
  await press('重试');
  await screen.findByText('已提交');
  restoreResponses();
  await press('重新加载');
  await screen.findByText('待审核');
  expect(lastRequestWith('insertType')).toMatchObject({
    insertType: '2',
    patientName: '林知夏',
    identityCard: '110101199203140029',
    nationName: '汉族',
    professionName: '教师',
    whetherMarry: '0',
    phoneNumberOne: '13800001234',
    recordPatternType: '1',
    patientCredentFrontUrl: 'picture-1',
    patientCredentBackUrl: 'picture-2',
    patientHeadUrl: 'picture-3',
  });
  const requests = hostCallArguments('signParams').map(fields => Object(fields));
  expect(requests.filter(({ pictureType }) => pictureType).slice(-3)).toMatchObject([
    { pictureType: '1', pictureBase64: patientCredentFront },
    { pictureType: '2', pictureBase64: patientCredentBack },
    { pictureType: '3', pictureBase64: patientCredentFront },
  ]);
  await goBack();
  await screen.findByText('周桂芳');
  expect(hostCallArguments('addOrDeleteCard')).toEqual(['增加医疗卡']);
});

test('warns when the ID card belongs to another person, and clears the photos when the document type changes', async () => {
  await openCardBinding('VEKOR');
  await press('初诊建档');
  await addPhoto('人像面');
  await addPhoto('国徽面');
  await press('下一步');
  await screen.findByText('证件上是“林知夏”，不是所选的“周桂芳”本人。');
  await press('重新拍摄');
  expect(screen.queryByLabelText('患者姓名')).toBeNull();
  await press('身份证');
  await press('护照');
  await screen.findByLabelText('添加个人信息页');
});

test("does not take the placeholder 默认成员 for the patient's name", async () => {
  const member = { pid: 'p', name: '默认成员', bindCardFlag: '0' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  await addCertificatePhotos('VEKOR', 'p');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('林知夏');
  await openCardBinding('DORAV', { currentPid: 'p' });
  await press('初诊建档');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('');
});

test("names the selected member, not the ID card's owner, when the card belongs to another person", async () => {
  const member = { pid: 'p', name: '默认成员', idType: '1', patientSn: '11010119880103001X' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  await addCertificatePhotos('VEKOR', 'p');
  await screen.findByText('证件上的号码“110101199203140029”与“默认成员”已保存的身份证号不一致。');
});

test.each([
  ['古丽努尔·阿卜杜热合曼', 'somebody else', '首诊建档登记表'],
  ['古丽努尔．阿卜杜热合曼', 'somebody else', '首诊建档登记表'],
  ['Alexandra Konstantinopoulou-Whitfield', 'the member', '首诊建档登记表'],
  ['林知夏林知夏林知夏林知', 'somebody else', '请输入合理的姓名'],
])('entering the name %s, which belongs to %s, shows %s', async (name, nameOwner, expectedText) => {
  const memberName = nameOwner === 'the member' ? name : '林知夏';
  const member = { pid: 'p', name: memberName, sex: '2', birthday: '1992-03-14', bindCardFlag: '0' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  await openCardBinding('DORAV', { currentPid: 'p' });
  await press('初诊建档');
  await enterText('患者姓名', name);
  await enterText('身份证号', '110101199203140029');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  if (expectedText === '首诊建档登记表') await press('提交');
  await screen.findByText(expectedText);
});

test('lets soldiers type the Chinese characters of their ID numbers with the Pinyin keyboard of iOS', async () => {
  const documents = [{ recordPatternType: '1', firstVisitConfigTwoLevelVos: [{ documentType: '2' }] }];
  const data = {
    certificateDtos: [{ certificateType: '2', certificateName: '军人证' }],
    firstVisitConfigTwoLevelCommonVos: documents,
  };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data });
  await openCardBinding('DORAV');
  await press('初诊建档');
  const number = await screen.findByLabelText('证件号码');
  for (const text of ['j', 'jun\u2006zi', '军字第 0012345号']) {
    await fireEvent.changeText(number, text);
    expect(number.props.value).toBe(text);
  }
  await enterText('家庭地址', '云栖路88号');
  for (const text of ['性别', '女', '出生日期', '确定', '下一步', '提交']) await press(text);
  await waitFor(() =>
    expect(lastRequestWith('identityCard')).toMatchObject({ identityCard: '军字第0012345号' }),
  );
});

test('derives the sex and birthday from an ID number that was entered before the user selected the ID card', async () => {
  const documents = ['1', '2'].map(documentType => ({ documentType }));
  const data = {
    certificateDtos: [
      { certificateType: '1', certificateName: '身份证' },
      { certificateType: '2', certificateName: '军人证' },
    ],
    firstVisitConfigTwoLevelCommonVos: [{ recordPatternType: '1', firstVisitConfigTwoLevelVos: documents }],
  };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data });
  await openCardBinding('DORAV');
  for (const text of ['初诊建档', '身份证', '军人证']) await press(text);
  await enterText('证件号码', '110101 19920314 0029');
  for (const text of ['军人证', '身份证']) await press(text);
  await screen.findByText('1992-03-14');
});

test("sends a member's unchanged name exactly as the platform stores it", async () => {
  const member = { pid: 'p', name: '周 桂芳', sex: '2', birthday: '1992-03-14', bindCardFlag: '0' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  await openCardBinding('DORAV', { currentPid: 'p' });
  await press('初诊建档');
  await enterText('身份证号', '110101199203140029');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('提交');
  await screen.findByText('首诊建档登记表');
  expect(lastRequestWith('identityCard')).toMatchObject({ patientName: '周 桂芳' });
});

test("takes a long passport number, and doesn't prefill the member's sex and birthday", async () => {
  const member = { pid: 'p', name: '周桂芳', sex: '2', birthday: '1988-01-03', bindCardFlag: '0' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  const hospitalConfig = {
    certificateDtos: [{ certificateType: '6', certificateName: '护照' }],
    firstVisitConfigTwoLevelCommonVos: [
      { recordPatternType: '1', firstVisitConfigTwoLevelVos: [{ documentType: '6' }] },
    ],
  };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data: hospitalConfig });
  await openCardBinding('DORAV', { currentPid: 'p' });
  await press('初诊建档');
  await enterText('证件号码', 'hkg2026-ab-1234567890-xy');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await screen.findByText('请输入性别');
  for (const text of ['性别', '女', '出生日期', '确定', '下一步', '提交']) await press(text);
  await screen.findByText('首诊建档登记表');
  expect(lastRequestWith('identityCard')).toMatchObject({ identityCard: 'HKG2026-AB-1234567890-XY' });
});

test('shows a notice and keeps the input when the patient already has a card', async () => {
  await addCertificatePhotos('VEKOR');
  await enterText('患者姓名', '已办卡');
  await press('下一步');
  await press('提交');
  await press('确定');
  expect(screen.getByLabelText('患者姓名').props.value).toBe('已办卡');
});

test.each([
  ['请先到窗口核对信息', '请先到窗口核对信息'],
  [null, '出错了，请稍候重试'],
])("shows the hospital's important message (%s) in a dialog that must be confirmed", async (errMsg, text) => {
  await addCertificatePhotos('VEKOR');
  mockResponse('whetherregisterorbinding', { errCode: '3528', errMsg });
  await press('下一步');
  await press('提交');
  await screen.findByText(text);
  await press('确定');
  expect(screen.getByLabelText('患者姓名').props.value).toBe('林知夏');
});

test('does not submit when a photo upload returns no URL, and requires a changed phone number to be verified again', async () => {
  await addCertificatePhotos('PELOV');
  await press('下一步');
  await press('提交');
  await verifyPhone('1.联系电话', '13800001234');
  await screen.findByText('已校验');
  mockResponse('uploadfirstvisitpicture', { errCode: '0', data: '' });
  await press('提交');
  await screen.findByText('图片上传失败');
  await press('取消');
  restoreResponses();
  await enterText('1.联系电话', '13800005678');
  await press('提交');
  await screen.findByText('请获取验证码进行手机号校验');
  expect(lastRequestWith('insertType')).toBeUndefined();
  await verifyPhone('1.联系电话', '13800005678');
  await screen.findByText('已校验');
  mockResponse('insertpatientinformation', { errCode: '500', errMsg: '系统繁忙' });
  await press('提交');
  await screen.findByText('系统繁忙');
  const countUploads = () =>
    hostCallArguments('signParams').filter(fields => Object(fields).pictureType).length;
  const previousUploadCount = countUploads();
  restoreResponses();
  await press('提交');
  await screen.findByText('待审核');
  expect(countUploads()).toBe(previousUploadCount); // submitting again does not upload the photos again
});

test("prefills an adult's ID number and continues with it when the hospital has configured no document types, photos or terms", async () => {
  await openCardBinding('DORAV');
  await press('初诊建档');
  expect((await screen.findByLabelText('身份证号')).props.value).toBe('110101195807110025');
  expect(screen.getByText('1958-07-11')).toBeTruthy();
  // Sex and birthday come from the ID number and can't be edited.
  expect(screen.getByText('女')).toBeTruthy();
  expect(screen.queryByRole('button', { name: /^(性别|出生日期)/ })).toBeNull();
  await press('《首诊建档须知》');
  await press('不同意');
  await press('取消'); // declining the terms prompts the user to leave; cancel to stay on the form
  expect(hostCallArguments('popView')).toEqual([]);
  await press('《首诊建档须知》');
  await press('同意');
  await enterText('家庭地址', '云栖路88号');
  await enterText('身份证号', 'abc');
  await press('下一步');
  await screen.findByText('请输入正确的身份证号码');
  expect(screen.getByRole('button', { name: /^性别/ })).toBeTruthy();
  await enterText('身份证号', '110101 19580711 0025');
  mockResponse('whetherregisterorbinding', { errCode: '3506' });
  await press('下一步');
  await press('提交');
  await press('确定'); // dismiss the notice that the patient already has a card
  expect(lastRequestWith('patientName')).toMatchObject({ identityCard: '110101195807110025' });
  // The hospital has no terms of its own, so the user accepted the app's default terms. Consent to the default terms
  // must not be reported to the platform or to analytics.
  expect(lastRequestWith('templateId')).toBeUndefined();
  expect(lastRequestWith('current_page', 'buryPointWithInfo')).not.toMatchObject({
    current_page: 'RN_PatientCounseling_Agree',
  });
});

test('does not prefill the ID card number with the number of another document type', async () => {
  await openCardBinding('DORAV', { currentPid: 'p-1004' });
  await press('初诊建档');
  expect((await screen.findByLabelText('身份证号')).props.value).toBe('');
});

test('starts at the first step, which links to the history, even if the member is already registered', async () => {
  const storedRegistration = { firstVisitId: 'f', patientName: '周桂芳', status: '6' };
  mockResponse('getfirstvisitlist', { errCode: '0', data: [storedRegistration] });
  mockResponse('getfirstvisitdetail', { errCode: '0', data: storedRegistration });
  await openCardBinding('VEKOR');
  await press('初诊建档');
  await addPhoto('人像面');
  await press('填报记录');
  await screen.findByText('已完成');
  await goBack();
  expect(screen.getByLabelText('查看人像面')).toBeTruthy();
});

const twoSidedPassportConfig = {
  certificateDtos: [{ certificateType: '6', certificateName: '护照' }],
  firstVisitConfigTwoLevelCommonVos: [
    {
      recordPatternType: 1,
      uploadDocumentFlag: 1,
      firstVisitConfigTwoLevelVos: [{ documentType: 6, documentFront: 1, documentBack: 1 }],
    },
  ],
};

test.each([
  ['an ID card', undefined, '国徽面', '人像面', { cardType: '1', cardName: '' }],
  ['a passport', twoSidedPassportConfig, '个人信息页', '证件封面', { cardType: '2', cardName: '护照' }],
])(
  "puts the photo from the host's camera into the requested side of %s",
  async (_, hospitalConfig, side, otherSide, expectedRequest) => {
    if (hospitalConfig) mockResponse('queryfirstvisitconfig', { errCode: '0', data: hospitalConfig });
    await openCardBinding('VEKOR');
    await press('初诊建档');
    await fireEvent.press(await screen.findByLabelText(`添加${side}`));
    mockPhotos('front or back');
    await press('拍照');
    const requests = [...hostCallArguments('IDCardCameraModule'), ...hostCallArguments('creamIdcard')];
    expect(requests.map(raw => parseJson(raw))).toEqual([expectedRequest]);
    await screen.findByLabelText(`查看${side}`);
    expect(screen.getByLabelText(`添加${otherSide}`)).toBeTruthy();
  },
);

test('lets the user add a photo after leaving the camera, even if the host never says that the user left', async () => {
  mockPhotos(); // the user takes no photo
  const camera = nativeModules.IDCardCameraModule;
  if (camera) jest.spyOn(camera, 'openCamera').mockReturnValueOnce(new Promise(() => {}));
  await openCardBinding('VEKOR');
  await press('初诊建档');
  await fireEvent.press(await screen.findByLabelText('添加人像面'));
  await press('拍照');
  await addPhoto('人像面');
});

test('shows the registration limit message, not the missing photo error, when the account has reached its limit', async () => {
  await openCardBinding('VEKOR');
  await press('初诊建档');
  mockResponse('judgefirstvisitnumber', { errCode: '3504', errMsg: '' });
  await press('下一步');
  await screen.findByText(/^您已提交5次首诊建档表/);
  // The loading overlay must not cover the dialog.
  expect(screen.queryByLabelText('请稍候')).toBeNull();
});

afterEach(() => jest.useRealTimers());

test('ignores the recognition result for a photo that has since been replaced', async () => {
  jest.useFakeTimers();
  const releaseResponse = holdBack('idcardocr');
  await addCertificatePhotos('VEKOR');
  await screen.findByText('正在识别');
  await press('不再等待');
  await fireEvent.press(screen.getByLabelText('删除人像面'));
  await addPhoto('人像面');
  await releaseResponse();
  expect(screen.queryByLabelText('患者姓名')).toBeNull();
  await press('下一步');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('林知夏');
});

test('does not open the form when the user abandons the duplicate check and edits the name', async () => {
  await addCertificatePhotos('VEKOR');
  jest.useFakeTimers();
  const releaseResponse = holdBack('whetherregisterorbinding');
  await press('下一步');
  await press('提交');
  await press('不再等待');
  await enterText('患者姓名', '林夏');
  await releaseResponse();
  expect(screen.queryByText('首诊建档登记表')).toBeNull();
});

test('leaves the name and ID number empty when recognition returns no data', async () => {
  mockResponse('idcardocr', { errCode: '0', data: null });
  await addCertificatePhotos('VEKOR', 'p-1004');
  const nameInput = await screen.findByLabelText('患者姓名');
  expect(nameInput.props.value).toBe('');
  // The field's limit is raised so that the selected member's long name fits.
  const longName = 'Alexandra Konstantinopoulou-Whitfield';
  if (deviceOS === 'android') expect(nameInput.props.maxLength).toBe(longName.length);
  else {
    await fireEvent.changeText(nameInput, `${longName}s`);
    expect(nameInput.props.value).toBe(longName);
  }
  expect(screen.getByLabelText('身份证号').props.value).toBe('');
});

test("doesn't compare the Latin name on a passport with the member's Chinese name", async () => {
  const passportConfig = {
    certificateDtos: [{ certificateType: '6', certificateName: '护照' }],
    firstVisitConfigTwoLevelCommonVos: [
      {
        recordPatternType: '1',
        uploadDocumentFlag: '1',
        firstVisitConfigTwoLevelVos: [{ documentType: '6', frontCallOcrFalg: '1' }],
      },
    ],
  };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data: passportConfig });
  mockResponse('idcardocr', {
    errCode: '0',
    data: { patientName: 'ZHOU GUIFANG', identityCard: 'E12345678' },
  });
  await openCardBinding('VEKOR');
  await press('初诊建档');
  await addPhoto('个人信息页');
  await press('下一步');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('ZHOU GUIFANG');
});

test("isn't prefilled after photos of a document without text recognition", async () => {
  await openCardBinding('VEKOR');
  for (const text of ['初诊建档', '身份证', '护照']) await press(text);
  await addPhoto('个人信息页');
  await press('下一步');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('');
  await press('下一步');
  await screen.findByText('请输入性别');
});

test("doesn't take a photographed document for an ID card if the hospital's settings lack its name", async () => {
  const data = { ...twoSidedPassportConfig, certificateDtos: [] };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data });
  await openCardBinding('VEKOR');
  await press('初诊建档');
  for (const side of ['证件封面', '个人信息页']) await addPhoto(side);
  await press('下一步');
  await screen.findByLabelText('证件号码');
});

test('deletes the ID document photos when the user leaves the registration', async () => {
  const deletePhoto = jest.spyOn(photos, 'deletePhoto');
  await addCertificatePhotos('VEKOR');
  await screen.findByLabelText('患者姓名');
  expect(deletePhoto).not.toHaveBeenCalled();
  await goBack();
  await press('确定');
  await goBack();
  await press('确定');
  // Three photos are deleted: the two that the user added, and one that the ID card recognition returned.
  await waitFor(() => expect(deletePhoto).toHaveBeenCalledTimes(3));
});

test.each(['bindCard', 'Mine_ManageMember'])(
  '%s shows the registration that a push message refers to once the user opens first-visit registration',
  async moduleName => {
    const pushInfo = JSON.stringify({ firstVisitId: 'told' });
    mockResponse('getfirstvisitdetail', { errCode: '0', data: { status: '7', rejectReason: '照片反光' } });
    await openService(moduleName, { app: 'VEKOR', currentPid: 'p-1003', isPush: '1', pushInfo });
    await press('初诊建档');
    await screen.findByText('照片反光');
    expect(lastRequestWith('firstVisitId')).toMatchObject({ firstVisitId: 'told' });
    await act(async () => changes.notify());
    await waitBriefly();
    await goBack();
    await screen.findByText('上传证件照');
    await goBack();
    await screen.findByText('选择医院和绑卡方式');
    expect(hostCallArguments('addOrDeleteCard')).toEqual([]);
  },
);

function Tester() {
  const navigate = useNavigate();
  useMount(() => {
    const { originalPage, patient } = fieldsOf(frontService().launch);
    navigate('FirstVisitRegistrationRootPage_VEKOR', {
      ...{ originalPage: originalPage as Origin, hospitalNo: 'h' },
      patient: parseJson<MemberInfo>(patient),
    });
  });
  return null;
}
/** Opens the registration screens directly, without going through the screen for adding a hospital card. */
const openRegistration = (originalPage: Origin, fields: Record<string, string>) =>
  openScreens({ Tester, ...registrationRoutes }, [], { originalPage, ...fields });

test('a resumed draft keeps its input and verified phone number, and can be submitted', async () => {
  await openRegistration('1', { app: 'PELOV' });
  await press('同意');
  await press('儿童建档');
  await enterText('患者姓名', '林 小满');
  await enterText('身份证号', '110101199203140029');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await screen.findByText('您已超过18岁');
  const idNumber = createChildIdNumber();
  await enterText('身份证号', idNumber);
  await press('下一步');
  await press('提交');
  await verifyPhone('1.联系电话', '13800001234');
  await press('暂存');
  await screen.findByText('林小满');
  await goBack();
  // Check that the draft reopens in the form for children, although the start page defaults to the form for adults.
  await press('填报记录');
  await press('林小满');
  await screen.findByDisplayValue(idNumber);
  await press('下一步');
  await press('提交');
  await screen.findByText('已校验');
  await press('提交');
  await screen.findByText('待审核');
  expect(lastRequestWith('insertType')).toMatchObject({
    insertType: '2',
    recordPatternType: '2',
    patientName: '林小满',
    phoneNumberOne: '13800001234',
    firstVisitId: expect.stringContaining('first-visit'),
  });
  // The submitted draft must disappear from the history screen, so that the user cannot submit it twice.
  await goBack();
  await goBack();
  await screen.findByText('待审核');
  expect(screen.queryByText('暂存')).toBeNull();
});

test('submits a resumed draft and requests its patient ID under the same ID, even if the details omit it', async () => {
  const row = { firstVisitId: 'f', patientName: '林知夏', status: '1' };
  const info = { sex: '2', identityCard: '110101199203140029', familyAddress: '云栖路88号' };
  const draft = { ...info, patientName: '林知夏', status: '1', phoneNumberOne: '13800001234' };
  mockResponse('getfirstvisitlist', { errCode: '0', data: [row] });
  mockResponse('getfirstvisitdetail', { errCode: '0', data: draft });
  await openRegistration('1', { app: 'PELOV' });
  for (const text of ['同意', '填报记录', '林知夏', '下一步', '提交']) await press(text);
  await screen.findByText('已校验');
  mockResponse('getfirstvisitdetail', { errCode: '0', data: { ...draft, status: '6' } });
  await press('提交');
  await press('获取ID');
  expect(lastRequestWith('insertType')).toMatchObject({ insertType: '2', firstVisitId: 'f' });
  expect(lastRequestWith('firstVisitId')).toEqual({ firstVisitId: 'f' });
});

test('shows the status of a submitted registration even if the response contains no ID', async () => {
  await openCardBinding('DORAV');
  await press('初诊建档');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('提交');
  await verifyPhone('1.联系电话', '13800001234');
  await screen.findByText('已校验');
  const standInFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    const response = await standInFetch(url, request);
    return String(url).endsWith('insertpatientinformation') ? Response.json({ errCode: '0' }) : response;
  };
  await press('提交');
  await screen.findByText('待审核');
});

test("requires the passport number instead of an ID number when a child's passport was photographed", async () => {
  const passportOption = { documentType: 6, documentFront: 1 };
  const childConfig = {
    ...{ recordPatternType: 2, homepageButton: '儿童建档', uploadDocumentFlag: 1 },
    firstVisitConfigTwoLevelVos: [passportOption],
  };
  const certificateDtos = [{ certificateType: '6', certificateName: '护照' }];
  const hospitalConfig = { certificateDtos, firstVisitConfigTwoLevelCommonVos: [childConfig] };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data: hospitalConfig });
  await openRegistration('1', { app: 'PELOV' });
  await press('同意');
  await press('儿童建档');
  await addPhoto('个人信息页');
  await press('下一步');
  await enterText('证件号码', '   ');
  await enterText('患者姓名', 'Anna Lee');
  await press('性别');
  await press('女');
  await press('下一步');
  await screen.findByText('请输入证件号码');
});

test("shows the resident ID number when resuming a child's draft that has a document photo", async () => {
  const identityCard = createChildIdNumber();
  const row = { firstVisitId: 'f', patientName: '林小满', status: '1' };
  const certificateFields = { certificateType: '8', patientCredentFrontUrl: 'picture-1' };
  mockResponse('getfirstvisitlist', { errCode: '0', data: [row] });
  mockResponse('getfirstvisitdetail', {
    errCode: '0',
    data: { ...row, ...certificateFields, recordPatternType: '2', identityCard, sex: '1' },
  });
  await openRegistration('1', { app: 'PELOV' });
  for (const text of ['同意', '填报记录', '林小满']) await press(text);
  expect((await screen.findByLabelText('身份证号')).props.value).toBe(identityCard);
  // The draft's `sex` is male ('1'), but the ID number belongs to a female (女). The ID number takes priority.
  expect(screen.getByText('女')).toBeTruthy();
});

test("resumes a foreign child's draft with the passport number and the full name", async () => {
  await openRegistration('1', { app: 'PELOV' });
  await screen.findByText('同意');
  expect(lastRequestWith('templateCode')).toMatchObject({ hospitalNo: 'h' });
  await press('同意');
  expect(lastRequestWith('templateId')).toMatchObject({ hospitalNo: 'h' });
  await press('儿童建档');
  await press('证件类型');
  await press('护照');
  await enterText('患者姓名', ' Anna  Lee-Whitfield ');
  await press('性别');
  await press('女');
  await enterText('证件号码', 'E12345678');
  await press('出生日期');
  await press('确定');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('提交');
  mockResponse('sendcode');
  await enterText('1.联系电话', '13800001234');
  await press('获取验证码');
  // The toast is outside the modal dialog, so the query must include hidden elements.
  await screen.findByText('获取验证码接口异常', { includeHiddenElements: true });
  await enterText('验证码', '123456');
  await press('确定');
  await press('暂存');
  await press('Anna Lee-Whitfield');
  expect((await screen.findByLabelText('证件号码')).props.value).toBe('E12345678');
  await press('下一步');
  await press('提交');
  await screen.findByText('已校验');
});

test('cancels a registration only after the user confirms', async () => {
  await openRegistration('1', { app: 'PELOV' });
  await press('同意');
  const respondToCancel = jest.fn(() => ({ errCode: '0' }));
  mockResponse('cancelfirstvisit', respondToCancel);
  for (const buttonText of ['取消', '确定']) {
    const onResult = jest.fn();
    await act(async () => void cancelRegistration(frontService(), 'first-visit-1').then(onResult));
    await press(buttonText);
    await waitFor(() => expect(onResult).toHaveBeenCalledWith(buttonText === '确定'));
  }
  await waitBriefly(); // let any pending requests finish before counting the cancellations
  expect(respondToCancel).toHaveBeenCalledTimes(1);
});

async function submitChildWithoutResponse() {
  await openRegistration('1', { app: 'PELOV', scenario: 'lost' });
  await press('同意');
  await press('儿童建档');
  await enterText('患者姓名', '林小满');
  await enterText('身份证号', createChildIdNumber());
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('提交');
  await verifyPhone('1.联系电话', '13800001234');
  await press('提交');
  await press('留在本页');
}

test('searches for the registration when a submission gets no response, and does not resubmit it once found', async () => {
  await submitChildWithoutResponse();
  await goBack();
  await press('取消');
  expect(screen.getByLabelText('1.联系电话').props.value).toBe('13800001234');
  await press('提交');
  await screen.findByText('待审核');
  expect(hostCallArguments('signParams').filter(fields => Object(fields).insertType)).toHaveLength(1);
  await goBack();
  await waitFor(() => expect(screen.queryByLabelText('1.联系电话')).toBeNull());
  expect(screen.queryByText('确定放弃此次首诊建档信息吗？')).toBeNull();
});

test('says that a new phone number is not saved if the user entered it after a lost response', async () => {
  await submitChildWithoutResponse();
  await verifyPhone('1.联系电话', '13800005678');
  await press('提交');
  await screen.findByText('上一次提交已成功，但之后的修改没有保存，如需更改请到医院办理。');
  await press('知道了');
  await screen.findByText('待审核');
});

/** Returns a valid ID number of a person who turns 18 tomorrow. */
function createChildIdNumber() {
  const birthday = new Date();
  birthday.setFullYear(birthday.getFullYear() - 18, birthday.getMonth(), birthday.getDate() + 1);
  const birthdayParts = [birthday.getFullYear(), birthday.getMonth() + 1, birthday.getDate()].map(part =>
    String(part).padStart(2, '0'),
  );
  const digits = `110101${birthdayParts.join('')}002`;
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
  const sum = weights.reduce((total, weight, index) => total + weight * Number(digits[index]), 0);
  return digits + '10X98765432'[sum % 11];
}

test('registers a newborn without an ID number and keeps the photo with the draft', async () => {
  await openRegistration('1', { app: 'PELOV' });
  await press('同意');
  await press('新生儿建档');
  await addPhoto('出生证明');
  await press('下一步');
  await enterText('患者姓名', '林小宝');
  await press('性别');
  await press('男');
  await press('出生日期');
  await press('确定');
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('提交');
  await verifyPhone('1.联系电话', '13800001234');
  await press('暂存');
  await press('林小宝');
  await screen.findByLabelText('查看出生证明');
  await press('下一步');
  await press('提交');
  await press('删除此次填报');
  await press('取消');
  await verifyPhone('1.联系电话', '13800005678');
  await press('提交');
  await screen.findByText('待审核');
  const submission = lastRequestWith('insertType');
  expect(submission).toMatchObject({
    ...{ recordPatternType: '3', phoneNumberOne: '13800005678' },
    ...{ patientCredentFrontUrl: 'picture-1', patientCredentBackUrl: '' },
  });
  expect([Object(submission).certificateType, Object(submission).identityCard]).toEqual([
    undefined,
    undefined,
  ]);
});

test('prefills the patient when opened for a consultation, and closes the service at the end', async () => {
  const hospitalConfig = {
    certificateDtos: [{ certificateType: '1', certificateName: '身份证' }],
    firstVisitConfigTwoLevelCommonVos: [
      { recordPatternType: '1', firstVisitConfigTwoLevelVos: [{ documentType: '1' }] },
    ],
    identityInformationShowFlag: '0',
    buildCommitShowFlag: '1',
  };
  mockResponse('queryfirstvisitconfig', { errCode: '0', data: hospitalConfig });
  const identityCard = '110101199203140029';
  const patient = JSON.stringify({ name: '林知夏', patientSn: identityCard });
  await openRegistration('2', { app: 'NOPIM', patient });
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('林知夏');
  expect(screen.getByLabelText('身份证号').props.value).toBe(identityCard);
  await enterText('家庭地址', '云栖路88号');
  await press('下一步');
  await press('* 1.所属民族');
  await press('回族');
  await press('已婚');
  await verifyPhone('3.联系电话【1】', '13800001234');
  await enterText('4.联系电话【2】', '13800005678');
  await enterText('工作单位名称', '已通过');
  await press('提交');
  await press('取消');
  expect(lastRequestWith('insertType')).toBeUndefined();
  await press('提交');
  await press('确定');
  await press('获取ID');
  // The message appears twice: on the page and in a toast.
  expect(await screen.findAllByText('患者ID生成中，请稍后获取')).toHaveLength(2);
  mockResponse('getpatientId', { errCode: '0', data: '0008812345' });
  await press('获取ID');
  await screen.findByText('患者ID  0008812345');
  expect(lastRequestWith('insertType')).toMatchObject({
    ...{ nationName: '回族', whetherMarry: '1', whetherJob: '1', organizationName: '已通过' },
    ...{ phoneNumberOne: '13800001234', phoneNumberTwo: '13800005678', birthday: '1992-03-14' },
  });
  await goBack();
  expect(hostCallArguments('popView')).toHaveLength(1);
});
