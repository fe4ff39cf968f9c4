import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostLog } from '../../../playground/host/modules';
import {
  holdBack,
  hostCallArguments,
  mockPhotos,
  mockResponse,
  openService,
  restoreResponses,
} from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';

const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const pressLabel = async (label: string | RegExp) => fireEvent.press(await screen.findByLabelText(label));
const pressBack = () => fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
const enterText = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const openFeedback = (launchParams: Record<string, string> = {}) =>
  openService('MyFeedBack', { app: 'PAVEK', ...launchParams });

/** Returns the fields of each logged request that contains `field`. */
const requestsWith = (field: string) =>
  hostLog.filter(({ arg }) => Object(arg)[field] !== undefined).map(({ arg }) => arg);

const QUESTION = '抽血三天了还查不到报告';

async function selectCategory() {
  await pressLabel(/^问题类别\*: 请选择/);
  await press('报告查询');
}
async function addPhoto(content: string) {
  mockPhotos(content);
  await pressLabel('添加图片');
  await press('从手机相册选择');
}

test('validates a new question, sends it with its photo and lists it in the history', async () => {
  await openFeedback();
  await press('反馈新问题');
  await press('提交');
  await screen.findByText('请选择问题类别');
  await selectCategory();
  await enterText('问题描述', '123456789');
  await press('提交');
  await screen.findByText('请填写10字以上问题描述');
  await enterText('问题描述', QUESTION);
  await press('提交');
  await screen.findAllByText('请选择医院');
  expect(requestsWith('attachs')).toEqual([]);
  await pressLabel(/^选择院区\*: 请选择医院/);
  await press('PAVEK医院东院区');
  await addPhoto('screenshot');
  await screen.findByLabelText('图片1');
  await press('提交');

  await screen.findByText('提交成功');
  expect(requestsWith('attachs')).toEqual([
    {
      attachs: [btoa('screenshot')],
      classId: 1,
      cartType: '',
      cartNum: '',
      contcat: '',
      userId: expect.any(String),
      hospitalNo: '816472059-EAST',
      appCode: '816472059_1',
      plat: expect.stringMatching(/^(AD|IP)$/),
      version: '6.0.0',
      content: QUESTION,
    },
  ]);
  await press('返回');
  await press('反馈记录');
  await screen.findByText(QUESTION);
});

test('keeps the text and photos when sending fails, and sends only once on a double tap', async () => {
  await openFeedback({ app: 'TEPOM', isComplaint: '0' });
  await selectCategory();
  await enterText('问题描述', QUESTION);
  await addPhoto('screenshot');
  await screen.findByLabelText('图片1');
  mockResponse('question/add', { errCode: '500', errMsg: '' });
  await press('提交');
  await screen.findByText('提交失败');
  expect(screen.getByLabelText('问题描述').props.value).toBe(QUESTION);
  screen.getByLabelText('图片1');

  restoreResponses();
  const { fetch } = globalThis;
  let releaseRequests = () => {};
  const releasePromise = new Promise<void>(resolve => {
    releaseRequests = resolve;
  });
  globalThis.fetch = (...request) => releasePromise.then(() => fetch(...request));
  await press('提交');
  await press('提交');
  releaseRequests();
  await screen.findByText('提交成功');
  expect(requestsWith('attachs')).toHaveLength(2);
  expect(requestsWith('attachs')[1]).toMatchObject({ hospitalNo: '2' });
  // For its first second, the confirmation page ignores `pressBack`. Pressing the 返回 button on the page still works.
  await pressBack();
  expect(hostCallArguments('popView')).toEqual([]);
  await press('返回');
  await waitFor(() => expect(hostCallArguments('popView')).toEqual(['']));
});

test("picking a bound card fills in its masked number and offers the card types of the card's hospital, without changing the selected hospital", async () => {
  await openFeedback({ isComplaint: '0' });
  await pressLabel(/^选择院区\*: 请选择医院/);
  await press('PAVEK医院东院区');
  await press('就诊卡');
  expect(screen.queryByText('医保卡')).toBeNull();
  const card = { name: '林知夏', cardTypeName: '医保卡', cardNo: '10288400177X', hospitalName: 'PAVEK医院' };
  mockResponse('getpatientbindcardlistbyuserid', { errCode: '0', data: [card] });
  await pressLabel('选择卡号 0/50');
  await press('选择');
  await screen.findByText('医保卡');
  expect(screen.queryByRole('radio', { checked: true })).toBeNull(); // the card type chosen for the previous hospital was reset
  await press('医保卡');
  await selectCategory();
  await enterText('问题描述', QUESTION);
  await press('提交');
  await screen.findByText('提交成功');
  expect(requestsWith('attachs')).toMatchObject([
    { cartNum: '102****0177X', cartType: '2', hospitalNo: '816472059-EAST' },
  ]);
});

test('shows the form before the hospitals have loaded, and reloads them from the form after a failure', async () => {
  mockResponse('hospitalcards');
  await openFeedback({ isComplaint: '0' });
  await enterText('问题描述', QUESTION);
  await screen.findByLabelText('选择院区: 点此重新加载');
  restoreResponses();
  const releaseHospitals = holdBack('hospitalcards');
  await pressLabel('选择院区: 点此重新加载');
  await selectCategory();
  await press('提交');
  await screen.findByText('院区正在加载，请稍候');
  await releaseHospitals();
  await screen.findByLabelText('选择院区*: 请选择医院');
  expect(screen.getByLabelText('问题描述').props.value).toBe(QUESTION);
  expect(screen.queryByText('院区正在加载，请稍候')).toBeNull();
});

test('selects the hospital automatically when there is only one', async () => {
  const hospital = { hospitalNo: '4711', hospitalName: '示范医院', suportCardTypes: [] };
  mockResponse('hospitalcards', { errCode: '0', data: { list: [hospital] } });
  await openFeedback({ isComplaint: '0' });
  await screen.findByText('示范医院');
  await selectCategory();
  await enterText('问题描述', QUESTION);
  await press('提交');
  await screen.findByText('提交成功');
  expect(requestsWith('attachs')).toMatchObject([{ hospitalNo: '4711' }]);
});

test('clearing the card empties its number and hides the card types', async () => {
  await openFeedback({ isComplaint: '0' });
  await pressLabel(/^选择院区\*: 请选择医院/);
  await press('PAVEK医院东院区');
  await enterText('卡号', '10288400177X');
  await press('就诊卡');
  await press('清除');
  expect(screen.getByLabelText('卡号').props.value).toBe('');
  expect(screen.queryByText('就诊卡')).toBeNull();
});

test('submits a rating only after both the stars and the outcome are chosen', async () => {
  await openFeedback();
  await press('反馈记录');
  await press('评价');
  await pressLabel('4星');
  await press('提交');
  expect(requestsWith('solved')).toEqual([]);
  await press('已解决');
  await press('提交');
  await waitFor(() => expect(screen.getAllByText('已评价：满意')).toHaveLength(2));
  expect(requestsWith('solved')).toEqual([{ questionId: 'q-3', score: 4, solved: 1 }]);
});

test('lets the user check whether a rating or reply was saved when the request gets no response', async () => {
  await openFeedback({ scenario: 'lost' });
  await press('反馈记录');
  await press('评价');
  await pressLabel('4星');
  await press('已解决');
  await press('提交');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  await waitFor(() => expect(screen.getAllByText('已评价：满意')).toHaveLength(2));

  await press('抽血三天了，手机上还是查不到报告，下周复诊要用。');
  await press('继续补充');
  await enterText('问题描述', '还是查不到，请再看一下');
  await press('提交');
  await press('去查看');
  await screen.findByText('还是查不到，请再看一下');
  await pressBack();
  await pressBack();
  await screen.findByText(/已填写的内容.*确定离开吗？$/);
});

test('warns about submitting twice until the list to check has loaded', async () => {
  await openFeedback({ app: 'TEPOM' });
  const fillInQuestion = async () => {
    await press('反馈新问题');
    await selectCategory();
    await enterText('问题描述', QUESTION);
  };
  const leaveListAndForm = async () => {
    await pressBack();
    await pressBack();
    await press('确定');
  };
  await fillInQuestion();
  mockResponse('question/add');
  await press('提交');
  const releaseList = holdBack('question/list');
  await press('去查看');
  await screen.findByRole('header', { name: '反馈记录' });
  await leaveListAndForm();
  await releaseList(); // too late: the user no longer sees the list
  await fillInQuestion();
  await press('提交');
  await screen.findByText('仍然提交');

  mockResponse('question/list');
  await press('去查看');
  await screen.findByText('请检查网络后再试一次');
  await leaveListAndForm();
  await fillInQuestion(); // other data has loaded since, but doesn't show whether the question was saved
  await press('提交');
  await screen.findByText('仍然提交');

  restoreResponses();
  await press('去查看');
  await screen.findAllByText(/^抽血三天了/);
  await pressBack();
  await press('提交');
  await screen.findByText('提交成功');
});

test('rates an answered question on its detail page, and returns to the feedback start page after a reply', async () => {
  await openFeedback();
  await press('反馈记录');
  await press('门诊缴费后没有收到电子发票。');
  await screen.findByText('已关闭', { exact: true });
  await screen.findByText('发票已重新发送，请查收。');
  expect(['我', '客服'].map(speaker => screen.queryAllByText(speaker).length)).toEqual([0, 1]);
  expect(screen.queryByText('继续补充')).toBeNull();
  await pressBack();

  await press('抽血三天了，手机上还是查不到报告，下周复诊要用。');
  await press('去评价');
  await pressLabel('5星');
  await press('未解决');
  await press('提交');
  await screen.findByText('已评价：非常满意');
  await pressBack();
  await press('已评价：非常满意');
  await press('继续补充');
  await enterText('问题描述', '还是查不到，请再看一下');
  await addPhoto('screenshot');
  await screen.findByLabelText('图片1');
  const phoneFilesCopy = new Map(phoneFiles);
  phoneFiles.clear();
  await press('提交');
  await screen.findByText('图片已失效，请重新选择');
  expect(requestsWith('attachs')).toEqual([]);
  for (const [path, photo] of phoneFilesCopy) phoneFiles.set(path, photo);
  await press('提交');
  await waitFor(() => expect(requestsWith('attachs')).toMatchObject([{ attachs: [btoa('screenshot')] }]));
  await screen.findByText(/202612180000183746 您的反馈我们已经收到/);
  await press('返回');
  await screen.findByText('常见问题');
  expect(screen.queryByText('反馈记录', { exact: true })).not.toBeNull();
});

test("sends a reply with the question's ID even if the question's details omit it", async () => {
  mockResponse('question/detail', { errCode: '0', data: { questionStatus: 2, score: '', answers: [] } });
  await openFeedback();
  await press('反馈记录');
  await press('抽血三天了，手机上还是查不到报告，下周复诊要用。');
  await press('继续补充');
  await enterText('问题描述', '还是查不到，请再看一下');
  await press('提交');
  await screen.findByText('提交成功');
  expect(requestsWith('attachs')).toMatchObject([{ questionId: 'q-3' }]);
});

test('shows only "rated" when the platform sends no text for the rating', async () => {
  mockResponse('question/list', { errCode: '0', data: [{ questionId: 1, questionStatus: 2, score: 4 }] });
  await openFeedback();
  await press('反馈记录');
  await screen.findByText('已评价');
});

test('lets the user rate a reply whose score is zero, as a number or a string', async () => {
  const unratedQuestions = [0, '0'].map(score => ({ questionId: score, questionStatus: 2, score }));
  mockResponse('question/list', { errCode: '0', data: unratedQuestions });
  await openFeedback();
  await press('反馈记录');
  await waitFor(() => expect(screen.getAllByText('评价')).toHaveLength(2));
});

test('expands only one frequently asked question at a time', async () => {
  await openFeedback();
  await press('报告查询');
  await press('可以查多久以前的报告？');
  await screen.findByText(/近三年/);
  await press('报告上的箭头是什么意思？');
  expect(screen.queryByText(/近三年/)).toBeNull();
  await press('报告上的箭头是什么意思？');
  expect(screen.queryByText(/参考范围/)).toBeNull();
});

test('opens the feedback screens from card binding, without the frequently asked questions', async () => {
  await openService('bindCard', { app: 'TIGAM', currentPid: 'p-1003' });
  await press('就诊卡');
  await enterText('就诊卡号', '1234567015');
  await press('问题反馈');
  await press('反馈问题');
  await screen.findByText('反馈记录');
  expect(screen.queryByText('常见问题')).toBeNull();
  await press('反馈新问题');
  await screen.findByText('选择院区*:');
  expect(screen.queryByText('创建意见反馈')).toBeNull();
  await addPhoto('screenshot');
  await pressLabel('图片1');
  await screen.findByText('图片预览');
});
