import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { frontService } from '../../playground/host/frontService';
import { hostLog } from '../../playground/host/modules';
import {
  holdBack,
  hostCallArguments,
  mockPhotos,
  mockResponse,
  nativeViews,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import { phoneFiles } from '../../playground/testing/phone';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { JsonStorage } from '../trelliskit/storage';
import { pendingPhotosKey } from '../trelliskit/storage/account';
import { draftOf } from './form/draft';
import {
  documentKeyOf,
  documentsOf,
  isNewPhoto,
  parseRecordDetail,
  withoutDuplicateDocuments,
} from './record';
import { findNewRecord } from './recordList';
import { useUploads } from './uploads';

/**
 * Returns the fields of each request that contains `field`. The host signs requests, so the fields are read from the
 * calls to the host.
 */
const requestsWith = (field: string) =>
  hostCallArguments('signParams').filter(fields => Object(fields)[field] !== undefined);

async function addPhotos(contents: string | string[], ...buttonTexts: string[]) {
  mockPhotos(...[contents].flat());
  await fireEvent.press(await screen.findByRole('button', { name: /^(拍下病历或报告|添加图片)$/ }));
  await press('从手机相册选择');
  await screen.findByText('报告分类');
  for (const buttonText of buttonTexts) await press(buttonText);
}

async function fillInNewRecord(diagnosis: string) {
  await press('新病历');
  await press('必填');
  await press('确定');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), diagnosis);
}

/** Opens the service, and fills in the first record of a member who has none yet. */
async function fillInNewRecordWithPhoto(diagnosis: string) {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('林小满');
  await screen.findByText('暂无自建病历');
  await fillInNewRecord(diagnosis);
  await addPhotos('kept', '下一步');
}

test('saves a record and its classified photos for the member whose tab was open', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('林小满');
  await screen.findByText('暂无自建病历');
  await fillInNewRecord('急性支气管炎');
  await addPhotos('first', '检查', 'CT', '下一步');
  await addPhotos('second', '检验', '下一步');
  expect(screen.getByLabelText('图片1 CT')).toBeTruthy();
  expect(screen.getByLabelText('图片2 未分类')).toBeTruthy();
  const releaseUpload = holdBack('uploaddoc');
  await press('保存');
  await screen.findByText('急性支气管炎');
  await releaseUpload();
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(2));

  const [creationRequest] = requestsWith('diagnosis');
  expect(creationRequest).toMatchObject({
    pid: 'p-1002',
    visitType: '0',
    doctorViewFlag: '1',
    endDateTime: '',
  });
  const base64Of = (content: string) => Buffer.from(content).toString('base64');
  expect(requestsWith('doc')).toEqual([
    { doc: base64Of('first'), visitId: expect.stringMatching(/./), reportClass: 'CT', reportType: '2' },
    { doc: base64Of('second'), visitId: expect.stringMatching(/./), reportClass: '未分类', reportType: '-1' },
  ]);
  await waitFor(() => expect(screen.queryByText('上传中...')).toBeNull());
  // The record's row shows the first photo's type, 检查 (examination), followed by a photo count.
  await screen.findByText(/^检查/);
});

test('tells an account without members where to add one', async () => {
  mockResponse('querypatientlist', { errCode: '62', errMsg: '未查询到成员信息' });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('请先在成员列表中添加成员');
});

test('keeps the first member selected when the member list reloads in a different order', async () => {
  const members = [
    { pid: 'p-1002', name: '林小满' },
    { pid: 'p-1003', name: '周桂芳' },
  ];
  mockResponse('querypatientlist', { errCode: '0', data: members });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('暂无自建病历');
  mockResponse('querypatientlist', { errCode: '0', data: [...members].reverse() });
  await fillInNewRecord('急性支气管炎');
  await press('保存');
  await waitFor(() => expect(screen.getAllByRole('tab')[0]).toHaveTextContent('周桂芳'));
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('林小满');
  await screen.findByText('急性支气管炎');
});

test('keeps the record and its photos in the form when the platform rejects it', async () => {
  await openService('SelfCreateMedRecord', { app: 'PAVEK' });
  await press('新病历');
  await press('保存');
  expect(await screen.findAllByText('请完善必填数据')).toHaveLength(2);
  expect(requestsWith('diagnosis')).toEqual([]);
  await press('必填');
  await press('确定');
  await fireEvent.changeText(screen.getByLabelText('诊断结果'), '拒绝');
  await addPhotos('kept', '下一步');
  await press('保存');
  await screen.findByText('诊断结果不能为空');
  expect(screen.getByLabelText('图片1 未分类')).toBeTruthy();
  expect(requestsWith('diagnosis')).toHaveLength(1);
  expect(requestsWith('diagnosis')[0]).not.toHaveProperty('doctorViewFlag');
});

test('finds the new record and uploads its photos when the create request succeeds but gets no response', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR', scenario: 'lost' });
  await press('林小满');
  await screen.findByText('暂无自建病历');
  await fillInNewRecord('急性支气管炎');
  await addPhotos('kept', '下一步');
  await press('保存');
  await press('去查看');
  await screen.findByText('急性支气管炎');
  await screen.findByText(/^未分类/); // the record's row shows 未分类 (unclassified) only if the photo was uploaded
  expect(requestsWith('doc')).toHaveLength(1);
  expect(requestsWith('diagnosis')).toHaveLength(1);
});

test('uploads the photos of a new record when the response to its creation contains no ID', async () => {
  await fillInNewRecordWithPhoto('头痛');
  omitCreatedId();
  await press('保存');
  await screen.findByText(/^未分类/); // the record's row shows 未分类 (unclassified) only if the photo was uploaded
});

test.each([
  ['fails', undefined],
  ['finds nothing', { errCode: '0', data: { list: [] } }],
])(
  'keeps the photos in the form if the new record has no ID and the search for it %s',
  async (_, response) => {
    await fillInNewRecordWithPhoto('头痛');
    omitCreatedId();
    mockResponse('sbcase/list', response);
    await press('保存');
    await screen.findByText(
      '病历已创建，但照片和之后的修改还没有保存。请稍后再次保存，或返回列表，在这份病历中补充',
    );
    expect(screen.getByLabelText('图片1 未分类')).toBeTruthy();
    await fireEvent.changeText(screen.getByLabelText('诊断结果'), '偏头痛');
    await press('保存');
    await waitBriefly();
    expect(requestsWith('diagnosis')).toHaveLength(1); // the record is not created a second time
    restoreResponses();
    await press('保存');
    await screen.findByText(/^未分类/);
    screen.getByText('偏头痛');
    expect(screen.queryByText('头痛')).toBeNull();
  },
);

/** Lets the platform create records, but removes the new record's ID from the response. */
function omitCreatedId() {
  const originalFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    const response = await originalFetch(url, request);
    return String(url).endsWith('sbcase/add') ? Response.json({ errCode: '0' }) : response;
  };
}

test('saves later edits to the same record when the first save got no response', async () => {
  await fillInNewRecordWithPhoto('头痛');
  loseResponsesOf('sbcase/add');
  await press('保存');
  await press('留在本页');
  await fireEvent.changeText(screen.getByLabelText('诊断结果'), '偏头痛');
  await press('保存');
  await screen.findByText('偏头痛');
  await screen.findByText(/^未分类/);
  expect(screen.queryByText('头痛')).toBeNull();
});

test('checks that an update without a response was stored before uploading the new photos', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('急性荨麻疹');
  await press('更多');
  await press('编辑');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), '荨麻疹');
  await addPhotos('new', '下一步');
  mockResponse('sbcase/update');
  await press('保存');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  expect(requestsWith('doc')).toEqual([]);
  restoreResponses();
  loseResponsesOf('sbcase/update');
  await press('保存');
  await screen.findByText('自建病历');
  await screen.findByText('荨麻疹');
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(1));
});

test("keeps the form open when withdrawing doctors' access could not be confirmed", async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('慢性非萎缩性胃炎');
  await screen.findByText('已授权医生查看该病历');
  await press('更多');
  await press('编辑');
  await press('否');
  mockResponse('sbcase/update');
  await press('保存');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  screen.getByText('新病历');
});

test('keeps the record and its photos in the form when the save never reached the platform', async () => {
  await fillInNewRecordWithPhoto('头痛');
  mockResponse('sbcase/add');
  const olderRecords = [
    { startDateTime: dayText(dayOf(new Date())), listReport: [{ reportTypeName: '处方', reportCount: 1 }] },
    { startDateTime: '2020-02-20' },
  ].map((record, index) => ({ ...record, visitId: `older-${index}`, diagnosis: '头痛' }));
  mockResponse('sbcase/list', { errCode: '0', data: { list: olderRecords } });
  await press('保存');
  await press('去查看');
  await screen.findByText('还没有提交成功，请重新提交');
  expect(screen.getByDisplayValue('头痛')).toBeTruthy();
  expect(screen.getByLabelText('图片1 未分类')).toBeTruthy();
  restoreResponses();
  await press('保存');
  await screen.findByText(/^未分类/);
});

test('does not mistake an older record with the same date and diagnosis for the unsaved new record', async () => {
  const today = dayText(dayOf(new Date()));
  const visit = { visitType: '0', startDateTime: today, diagnosis: '头痛' };
  const listedRecords = [{ ...visit, visitId: 'same' }];
  mockResponse('sbcase/list', () => ({ errCode: '0', data: { list: listedRecords } }));
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('头痛');
  mockResponse('sbcase/add');
  const otherHospitalFields = { hospitalName: '另一家医院', visitId: 'elsewhere' };
  const documentFields = { listReport: [{ reportTypeName: '检验', reportCount: 1 }], visitId: 'filled' };
  for (const differentFields of [otherHospitalFields, documentFields])
    listedRecords.push({ ...visit, ...differentFields });
  await press('保存');
  await press('去查看');
  await screen.findByText('还没有提交成功，请重新提交');
  listedRecords.push({ ...visit, visitId: 'new' });
  mockResponse('sbcase/update', { errCode: '0' });
  await press('保存');
  await waitFor(() => expect(requestsWith('visitId')).toEqual([expect.objectContaining({ visitId: 'new' })]));
});

test('does not mistake an older record for the new one if the list was refused when the form opened', async () => {
  const olderRecord = {
    visitType: '0',
    startDateTime: dayText(dayOf(new Date())),
    diagnosis: '头痛',
    visitId: 'same',
  };
  mockResponse('sbcase/list', { errCode: '500', errMsg: '系统维护中' });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('系统维护中');
  await fillInNewRecord('头痛');
  mockResponse('sbcase/add');
  mockResponse('sbcase/list', { errCode: '0', data: { list: [olderRecord] } });
  await press('保存');
  await press('去查看');
  await screen.findByText('还没有提交成功，请重新提交');
});

test('does not overwrite an older record if the earlier records are unknown', async () => {
  const olderRecord = {
    visitType: '0',
    startDateTime: dayText(dayOf(new Date())),
    diagnosis: '头痛',
    visitId: 'same',
  };
  mockResponse('sbcase/list', { errCode: '500', errMsg: '系统维护中' });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('系统维护中');
  await fillInNewRecord('头痛');
  mockResponse('sbcase/add');
  await press('保存');
  await press('留在本页');
  mockResponse('sbcase/list', { errCode: '0', data: { list: [olderRecord] } });
  await press('保存');
  await press('仍然提交');
  await press('去查看');
  await screen.findByText('已有日期和诊断相同的病历，请返回列表核对');
  expect(requestsWith('visitId')).toEqual([]);
});

test('says why it is unknown whether the new record exists if the user checks before saving again', async () => {
  const today = dayText(dayOf(new Date()));
  const olderRecord = { visitType: '0', startDateTime: today, diagnosis: '头痛', visitId: 'same' };
  mockResponse('sbcase/list', { errCode: '500', errMsg: '系统维护中' });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('系统维护中');
  await fillInNewRecord('头痛');
  mockResponse('sbcase/add');
  await press('保存');
  await press('留在本页');
  mockResponse('sbcase/list', { errCode: '0', data: { list: [olderRecord] } });
  await press('保存');
  await press('去查看');
  await screen.findByText('已有日期和诊断相同的病历，请返回列表核对');
  expect(screen.queryByText('仍然提交')).toBeNull();
});

test('does not save the record if the user stops waiting for the earlier records', async () => {
  mockResponse('sbcase/list', { errCode: '500', errMsg: '系统维护中' });
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await screen.findByText('系统维护中');
  await fillInNewRecord('头痛');
  holdBack('sbcase/list');
  jest.useFakeTimers();
  await fireEvent.press(screen.getByText('保存'));
  await act(async () => jest.advanceTimersByTime(5000));
  jest.useRealTimers();
  await press('不再等待');
  await waitBriefly();
  expect(requestsWith('diagnosis')).toEqual([]);
});

/** Lets requests to URLs with these endings reach the platform, but drops their responses. */
function loseResponsesOf(...urlEndings: string[]) {
  const originalFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    const response = await originalFetch(url, request);
    if (urlEndings.some(urlEnding => String(url).endsWith(urlEnding)))
      throw new TypeError('Network request failed');
    return response;
  };
}

test('checks whether a photo was already uploaded before sending it again', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos(['one', 'two'], '下一步');
  loseResponsesOf('uploaddoc');
  await press('保存');
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(2));
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());

  restoreResponses();
  await press('咳嗽');
  await press('更多');
  await press('编辑');
  await screen.findByLabelText(/^图片2/);
  await addPhotos('three', '下一步');
  await screen.findByLabelText(/^图片3/);
  loseResponsesOf('uploaddoc');
  const releaseUpload = holdBack('uploaddoc');
  await press('保存');
  await screen.findByText('上传中... 0/1');
  loseResponsesOf('sbcase/detail');
  await releaseUpload();
  await screen.findByText('病历已保存，但有1张照片没有上传成功。');
  restoreResponses();
  await press('重试');
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());
  expect(requestsWith('doc')).toHaveLength(3);
});

test('sends a photo again when the first upload never reached the platform', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos('one', '下一步');
  mockResponse('uploaddoc');
  await press('保存');
  await screen.findByText('病历已保存，但有1张照片没有上传成功。');
  restoreResponses();
  await press('重试');
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());
  expect(requestsWith('doc')).toHaveLength(2);
  await press('咳嗽');
  // 未分类 (unclassified) appears twice: as the title of a tab, and as the name of the uploaded photo.
  expect(await screen.findAllByText('未分类')).toHaveLength(2);
});

test('sends both photos again when the platform refused one and never received the other', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos(['refused', 'lost'], '下一步');
  const responses = [{ errCode: '500', errMsg: '系统繁忙' }];
  mockResponse('uploaddoc', () => {
    const response = responses.pop();
    if (!response) throw new TypeError('Network request failed');
    return response;
  });
  await press('保存');
  await screen.findByText('病历已保存，但有2张照片没有上传成功。');
  restoreResponses();
  await press('重试');
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());
  expect(requestsWith('doc')).toHaveLength(4);
});

test('keeps a photo pending when the request for the document count returns no record', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos('one', '下一步');
  await press('保存');
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(1));
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());
  await press('咳嗽');
  await press('更多');
  await press('编辑');
  await addPhotos('two', '下一步');

  // Before uploading, the uploader loads the record and counts its documents. Make only this request return a
  // successful response without data.
  mockResponse('sbcase/detail', () => {
    restoreResponses();
    // Give any upload no response. A faulty uploader would start from a count of zero, find photo "one" in the record,
    // and wrongly conclude that photo "two" had arrived.
    mockResponse('uploaddoc');
    return { errCode: '0' };
  });
  await press('保存');
  await screen.findByText('病历已保存，但有1张照片没有上传成功。');
  await press('放弃');
});

test('continues a slow upload when the service is opened again', async () => {
  const userId = 'slow connection';
  await openService('SelfCreateMedRecord', { app: 'VOMAR', userId });
  await fillInNewRecord('咳嗽');
  await addPhotos('one', '下一步');
  const releaseUpload = holdBack('uploaddoc');
  jest.useFakeTimers({ advanceTimers: true });
  await press('保存');
  await screen.findByText('上传中... 0/1');
  await act(async () => void (await jest.advanceTimersByTimeAsync(60_000)));
  jest.useRealTimers();
  await openService('SelfCreateMedRecord', { app: 'VOMAR', userId });
  await press('咳嗽');
  await screen.findByText('更多');
  await waitBriefly();
  screen.getByText('上传中... 0/1');

  const releaseDetail = holdBack('sbcase/detail');
  await releaseUpload();
  await waitFor(() => expect(screen.queryByText(/上传中/)).toBeNull());
  // The 更多 (more) menu, which holds the edit action, stays hidden until the record has reloaded.
  expect(screen.queryByText('更多')).toBeNull();
  await releaseDetail();
  await screen.findByText('更多');
});

test('keeps photos on the phone until they are uploaded or the user discards them', async () => {
  const userId = 'photographer';
  await openService('SelfCreateMedRecord', { app: 'VOMAR', userId });
  await fillInNewRecord('照片失败');
  await addPhotos(['photo 1', 'photo 2'], '下一步');
  await press('保存');
  await screen.findByText('病历已保存，但有2张照片没有上传成功。');
  await act(async () => frontService().dismissModals()); // dismisses the prompt without an answer
  await screen.findByText('2张照片未上传');

  // The stored list of pending photos must contain no file paths, because iOS may move the app's folders.
  expect(JSON.stringify(await JsonStorage.get(pendingPhotosKey(userId)))).not.toContain('/');
  await act(async () => useUploads.setState({}, true)); // simulates an app restart
  await openService('SelfCreateMedRecord', { app: 'VOMAR', userId });
  await screen.findByText('2张照片未上传');
  await press('照片失败');
  const uploadCountBefore = requestsWith('doc').length;
  mockResponse('uploaddoc', { errCode: '43', errMsg: '登录已过期' });
  await press('重试');
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(uploadCountBefore + 1));
  await waitFor(() => expect(hostCallArguments('ticketError')).toHaveLength(1));
  // The app reports the expired session to the host, and shows no upload error of its own.
  expect(screen.queryByText('照片上传失败')).toBeNull();
  const isOnPhone = (content: string) => [...phoneFiles.values()].some(file => String(file) === content);
  expect(['photo 1', 'photo 2'].map(isOnPhone)).toEqual([true, true]);

  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await press('照片失败');
  await press('放弃');
  await waitFor(() => expect(['photo 1', 'photo 2'].map(isOnPhone)).toEqual([false, false]));
  expect(await JsonStorage.get(pendingPhotosKey(userId))).toEqual({});
});

test('cancels the remaining photo uploads when their record is deleted', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos(['one', 'two'], '下一步');
  const releaseUpload = holdBack('uploaddoc');
  await press('保存');
  await screen.findByText('上传中... 0/2');
  await press('咳嗽');
  await screen.findByText('就诊详情');
  expect(screen.getByText('上传中... 0/2')).toBeTruthy();
  await press('更多');
  await press('删除');
  await press('确定');
  await waitFor(() => expect(screen.queryByText('咳嗽')).toBeNull());
  await releaseUpload();
  await waitBriefly();
  expect(requestsWith('doc')).toHaveLength(1);
  expect(screen.queryByText('照片上传失败')).toBeNull();
});

test('disables the new record button only for the member whose new record is still uploading', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('咳嗽');
  await addPhotos('one', '下一步');
  const releaseUpload = holdBack('uploaddoc');
  await press('保存');
  await screen.findByText('上传中... 0/1');
  expect(screen.getByRole('button', { name: '新病历' })).toBeDisabled();
  await press('林小满');
  await screen.findByText('暂无自建病历');
  expect(screen.getAllByRole('button', { name: '新病历' }).at(-1)).toBeEnabled();
  await releaseUpload();
});

test('keeps earlier photos when the user cancels classifying new ones', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('头痛');
  await addPhotos('one', '处方', '处方', '下一步');
  await addPhotos('two', '取消', '确定');
  await waitFor(() => expect(screen.queryByLabelText(/^图片2/)).toBeNull());
  expect(screen.getByLabelText('图片1 处方')).toBeTruthy();
});

test('classifies each photo separately, and shows a message when swiping past the first or last photo', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('新病历');
  await addPhotos(['one', 'two'], '处方', '处方');
  const swipe = async (event: string, x: number) => {
    const row = nativeViews('RCTScrollView').find(({ props }) => props.snapToOffsets);
    await fireEvent(row as never, event, { nativeEvent: { contentOffset: { x } } });
  };
  const secondPhotoOffset = Dimensions.get('window').width - 56;
  await swipe('scrollEndDrag', 0);
  await screen.findByText('已经是第一页了');
  await swipe('scroll', secondPhotoOffset);
  await screen.findByText('2/2');
  await press('检查');
  await press('MR');
  await swipe('scrollEndDrag', secondPhotoOffset);
  await screen.findByText('已经是最后一页了');
  await press('下一步');
  await screen.findByLabelText('图片1 处方');
  expect(screen.getByLabelText('图片2 MR')).toBeTruthy();
});

test('clears the dates when the visit type changes', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('头痛');
  await press('急诊');
  await press('保存');
  await screen.findByText('请完善必填数据');
  expect(requestsWith('diagnosis')).toEqual([]);
});

test("opens pickers at the form's current values, so that confirming them changes nothing", async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('右膝半月板损伤，关节镜术后');
  await screen.findByText('未授权医生查看该病历');
  await press('更多');
  await press('编辑');
  await press('2026-08-11 — 2026-08-19');
  await press('下一步');
  await press('确定');
  await press('更多消息');
  await press('骨科');
  await press('确定');
  await press('保存');
  await screen.findByText('自建病历');
  expect(requestsWith('diagnosis')).toEqual([
    expect.objectContaining({
      startDateTime: '2026-08-11',
      endDateTime: '2026-08-19',
      visitDept: '骨科',
      doctorViewFlag: '2',
    }),
  ]);
});

test('prompts for confirmation before discarding an unsaved record', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await fillInNewRecord('头痛');
  const tryToClose = async () => {
    await fireEvent.press(screen.getByLabelText('取消'));
    await screen.findByText('您填写的内容还没有保存,确定退出吗?');
  };
  await tryToClose();
  await press('取消');
  await waitFor(() => expect(screen.queryByText(/^您填写的内容/)).toBeNull());
  expect(screen.getByDisplayValue('头痛')).toBeTruthy();
  await tryToClose();
  await press('确定');
  await screen.findByText('自建病历');
});

test('closes an edited record, or a new one without date and diagnosis, without asking', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  await press('新病历');
  await fireEvent.changeText(await screen.findByLabelText('就诊医院'), '东院区');
  await fireEvent.press(screen.getByLabelText('取消'));
  await press('慢性非萎缩性胃炎');
  await press('更多');
  await press('编辑');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), '胃炎');
  await fireEvent.press(screen.getByLabelText('取消'));
  await screen.findByRole('header', { name: '就诊详情' });
});

test('loads a stored document only if it is approved, and removes it from the record when deleted', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM' });
  await press('慢性非萎缩性胃炎');
  await screen.findByText('门诊病历');
  expect(screen.queryByText('病历授权')).toBeNull();
  await press('更多');
  await press('编辑');
  // The second document is still under review, so opening it must not request its image.
  await fireEvent.press(await screen.findByLabelText('图片2 血'));
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  expect(requestsWith('docrowkey')).toEqual([]);
  await fireEvent.press(await screen.findByLabelText('图片1 病历'));
  await waitFor(() =>
    expect(requestsWith('docrowkey')).toEqual([
      { fileType: '0', docrowkey: expect.stringMatching(/^row-doc/), resourceFlag: '1' },
    ]),
  );
  await press('删除');
  await press('取消');
  await press('删除');
  await press('确定');
  await waitFor(() => expect(screen.queryByLabelText('图片1 病历')).toBeNull());
  await press('保存');
  await screen.findByText('自建病历');
  const [updateRequest] = requestsWith('diagnosis');
  expect(updateRequest).not.toHaveProperty('listReport');
  expect(JSON.stringify(updateRequest)).toContain('肝功能');
  expect(JSON.stringify(updateRequest)).not.toContain('门诊病历');
  await press('慢性非萎缩性胃炎');
  await screen.findByText('更多');
  expect(screen.queryByText('门诊病历')).toBeNull();
});

test("loads PAVEK's self-created documents from the same endpoint as other editions", async () => {
  await openService('SelfCreateMedRecord', { app: 'PAVEK' });
  const fetchSpy = jest.spyOn(globalThis, 'fetch');
  await press('慢性非萎缩性胃炎');
  await press('门诊病历');
  await waitFor(() =>
    expect(fetchSpy).toHaveBeenCalledWith(expect.stringContaining('/case/report/stream'), expect.anything()),
  );
});

test('removes a document from the form when its deletion got no response but succeeded', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM', scenario: 'lost' });
  await press('慢性非萎缩性胃炎');
  await press('更多');
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('图片1 病历'));
  await press('删除');
  await press('确定');
  await screen.findByLabelText('图片1 血'); // the second document has moved up to first place
  expect(screen.queryByRole('alert')).toBeNull();
});

test('keeps a document in the form while the outcome of its deletion is unknown', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM' });
  await press('慢性非萎缩性胃炎');
  await press('更多');
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('图片1 病历'));
  mockResponse('sbcase/deletedoc');
  mockResponse('sbcase/detail');
  await press('删除');
  await press('确定');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  screen.getByLabelText('图片1 病历');
});

test('sends the whole edited record and the changed document classes', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM' });
  await press('慢性非萎缩性胃炎');
  await press('更多');
  await press('编辑');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), '胃炎');
  // The form must list documents of all types. To check this, open the fourth document, whose type differs from the
  // first document's.
  await fireEvent.press(screen.getByLabelText('图片4 尿液'));
  await press('分类');
  await press('检验');
  await press('血');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  mockResponse('updatedoc', { errCode: '9', errMsg: '该资料正在审核' });
  await press('保存');
  await screen.findByText('资料分类修改失败：该资料正在审核');
  restoreResponses();
  hostLog.length = 0;
  await press('保存');
  await screen.findByText('胃炎');
  expect(requestsWith('diagnosis')).toEqual([
    expect.objectContaining({
      startDateTime: '2026-12-02',
      diagnosis: '胃炎',
      eduationTitle: '主任医师',
      reportTypeDocs: expect.anything(),
    }),
  ]);
  await waitFor(() => expect(requestsWith('docId')).toHaveLength(1));
  expect(requestsWith('docId')[0]).toMatchObject({ reportClass: '血', reportType: '1' });
});

test('uploads new photos even if the platform rejects a changed document class', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM' });
  await press('慢性非萎缩性胃炎');
  await press('更多');
  await press('编辑');
  await fireEvent.press(await screen.findByLabelText('图片4 尿液'));
  await press('分类');
  await press('血');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await addPhotos('new', '下一步');
  mockResponse('updatedoc', { errCode: '9', errMsg: '该资料正在审核' });
  await press('保存');
  await screen.findByText('资料分类修改失败：该资料正在审核');
  await waitFor(() => expect(requestsWith('doc')).toHaveLength(1));
});

test('updates the edited record when its detail comes without an ID', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  const record = { visitType: '3', startDateTime: '2025-11-23', diagnosis: '急性荨麻疹' };
  mockResponse('sbcase/detail', { errCode: '0', data: record });
  await press('急性荨麻疹');
  await press('更多');
  await press('编辑');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), '荨麻疹');
  await press('保存');
  await screen.findByText('荨麻疹');
  expect(screen.queryByText('急性荨麻疹')).toBeNull(); // the list has no second, unedited record
});

test("keeps the platform's date format in an edited record, and recognises the saved record in another format", async () => {
  const record = {
    visitId: 'own-1',
    visitType: '0',
    startDateTime: '2026/3/1 8:05',
    doctorViewFlag: '1',
    diagnosis: '头痛',
  };
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  mockResponse('sbcase/detail', { errCode: '0', data: record });
  await press('急性荨麻疹');
  await press('更多');
  await press('编辑');
  await fireEvent.changeText(await screen.findByLabelText('诊断结果'), '偏头痛');
  mockResponse('sbcase/update');
  const savedRecord = { ...record, startDateTime: '2026-03-01 00:00:00', diagnosis: '偏头痛' };
  mockResponse('sbcase/detail', { errCode: '0', data: savedRecord });
  await press('保存');
  await screen.findByText('自建病历');
  expect(requestsWith('diagnosis')).toMatchObject([{ startDateTime: '2026/3/1' }]);
});

test('finds a new record when the list uses a different date format', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR' });
  const listedRecord = {
    visitId: 'own-9',
    visitType: '0',
    startDateTime: '2026/3/1 0:00',
    diagnosis: '头痛',
  };
  mockResponse('sbcase/list', { errCode: '0', data: { list: [listedRecord], pages: 1 } });
  const submittedDraft = { ...draftOf(parseRecordDetail(listedRecord)), startDateTime: '2026-03-01' };
  expect(await findNewRecord(frontService(), 'p-1001', [submittedDraft], [])).toMatchObject({
    data: { visitId: 'own-9' },
  });
});

test('closes a record when its deletion got no response but succeeded', async () => {
  await openService('SelfCreateMedRecord', { app: 'VOMAR', scenario: 'lost' });
  await press('急性荨麻疹');
  await press('更多');
  await press('删除');
  await press('确定');
  await screen.findByText('自建病历');
  await waitFor(() => expect(screen.queryByText('急性荨麻疹')).toBeNull());
  expect(screen.queryByRole('alert')).toBeNull();
});

test.each([
  ['a page count', false],
  ['a page count and `hasNextPage`', true],
])(
  'keeps a record open when its deletion got no response and it is still in a list with %s',
  async (_, sendsHasNextPage) => {
    await openService('SelfCreateMedRecord', { app: 'VOMAR' });
    await press('急性荨麻疹');
    await press('更多');
    await press('删除');
    mockResponse('sbcase/delete');
    mockResponse('sbcase/list', () => {
      const isLastPage = Object(requestsWith('pageNo').at(-1)).pageNo === 2;
      const { visitId } = Object(requestsWith('visitId').at(-1));
      const hasNextPage = sendsHasNextPage ? !isLastPage : undefined;
      return { errCode: '0', data: { pages: 2, hasNextPage, list: isLastPage ? [{ visitId }] : [] } };
    });
    await press('确定');
    await screen.findByText('没有收到结果，可能已经生效，请先核对');
    await waitBriefly();
    screen.getByText('就诊详情');
  },
);

test.each([{ errCode: '9', errMsg: '病历加载失败' }, { errCode: '0' }])(
  'can delete a record that fails to load (errCode $errCode)',
  async response => {
    await openService('SelfCreateMedRecord', { app: 'VOMAR' });
    mockResponse('sbcase/detail', response);
    await press('急性荨麻疹');
    await press('更多');
    expect(screen.queryByText('编辑')).toBeNull();
    await press('删除');
    await press('确定');
    await screen.findByText('自建病历');
    await waitFor(() => expect(screen.queryByText('急性荨麻疹')).toBeNull());
  },
);

test('allows deleting but not editing a RILOM record that a hospital already uses', async () => {
  await openService('SelfCreateMedRecord', { app: 'RILOM' });
  await press('右膝半月板损伤，关节镜术后');
  await press('更多');
  await screen.findByText('删除');
  expect(screen.queryByText('编辑')).toBeNull();
  await press('删除');
  await press('确定');
  await screen.findByText('自建病历');
  await waitFor(() => expect(screen.queryByText('右膝半月板损伤，关节镜术后')).toBeNull());
});

test.each([
  ['all documents', [['a', 'b', 'c'], ['a', 'c'], ['b']], 'a c | b'],
  ['all documents, including one without a type', [['a', 'b', 'c'], ['a'], ['b']], 'c | a | b'],
  ['the only documents', [['a', 'b']], 'a b'],
  ['no documents', [], ''],
])('lists each document once when the first group has %s', (_, groupedDocumentIds, expectedGroups) => {
  const reportTypeDocs = groupedDocumentIds.map(documentIds => ({
    docIndexs: documentIds.map(docId => ({ docId })),
  }));
  const record = parseRecordDetail({ visitId: 'own-1', reportTypeDocs });
  expect(documentsOf(record).map(({ docId }) => docId)).toEqual(groupedDocumentIds[0] ?? []);
  const groupTexts = withoutDuplicateDocuments(record.reportTypeDocs).map(({ docIndexs }) =>
    docIndexs.map(documentKeyOf).join(' '),
  );
  expect(groupTexts.join(' | ')).toBe(expectedGroups);
});

test.each([undefined, null, ''])(
  "treats a stored document as the user's own if the platform sends %p as its source",
  async dataResource => {
    const document = { docId: 'd1', docRowkey: 'k1', reportName: '血常规', auditStatus: '1', dataResource };
    const reportTypeDocs = [{ reportType: '1', reportTypeName: '检验', docIndexs: [document] }];
    mockResponse('/sbcase/detail', { errCode: '0', data: { visitId: 'V1', reportTypeDocs } });
    await openService('SelfCreateMedRecord', { app: 'RILOM' });
    await press('慢性非萎缩性胃炎');
    await press('血常规');
    await screen.findByText('1/1');
    await waitBriefly();
    expect(requestsWith('docrowkey')).toEqual([]); // the document is still under review
  },
);

test('an edited record contains no flags that the platform never sent', () => {
  const rawRecord = { visitId: 'V1', isAssociated: '0' };
  for (const fieldsWithoutFlag of [{}, { doctorViewFlag: null }]) {
    const record = JSON.parse(JSON.stringify(parseRecordDetail({ ...rawRecord, ...fieldsWithoutFlag })));
    expect(record).toMatchObject(rawRecord);
    expect(record).not.toHaveProperty('doctorViewFlag');
  }
});

test('never treats a stored document as a local photo, even if it has a photo field', () => {
  const docIndexs = [{ docId: 'd-1', photo: 'file:///documents/own' }, { photo: 'file:///documents/own' }];
  expect(documentsOf(parseRecordDetail({ reportTypeDocs: [{ docIndexs }] })).map(isNewPhoto)).toEqual([
    false,
    false,
  ]);
});
