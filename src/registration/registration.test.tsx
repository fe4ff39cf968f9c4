import { act, fireEvent, screen } from '@testing-library/react-native';
import { answerAsAlways, answerWith, askedOfHost, openService } from '../../playground/testing';
import * as photos from '../trelliskit/device/photos';
import { host } from '../trelliskit/host';
import { itemsOf } from './forms/items';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockReturnValue(); // about the functions among the screens' parameters
  jest.spyOn(photos, 'choosePhotos').mockImplementation(async () => [await photos.keepPhoto('AAAA')]);
});

/** The last request with a field of this name. */
const asked = (field: string) =>
  askedOfHost('signParams').findLast(fields => Object(fields)[field] !== undefined);
const press = async (text: string | RegExp) => {
  await screen.findAllByText(text);
  await fireEvent.press(screen.getAllByText(text).at(-1) as never);
};
const type = async (label: string | RegExp, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

async function photograph(app: string) {
  await openService('bindCard', { app, currentPid: 'p-1003' });
  await press('初诊建档');
  await press('下一步');
  await screen.findByText('请上传证件照');
  for (const side of ['添加人像面', '添加国徽面']) {
    await fireEvent.press(await screen.findByLabelText(side));
    await press('相册图片');
    await screen.findByLabelText(side.replace('添加', '查看'));
  }
  await press('下一步');
}

test('what the platform has read is checked by the patient, and goes out with the photos', async () => {
  await photograph('VEKOR');
  expect((await screen.findByLabelText('患者姓名')).props.value).toBe('林知夏');
  await press('下一步');
  await screen.findByText(/^患者姓名：林知夏/);
  await press('提交');
  await type(/联系电话/, '13800001234');
  await press('3.职业');
  await press('教师');
  await press('未婚');
  await type(/过敏史/, '青霉素');
  await press('提交');
  await screen.findByText('请获取验证码进行手机号校验');
  await type('验证码', '000000');
  await press('提交');
  await screen.findByText('请输入正确的验证码');
  await type('验证码', '123456');
  answerWith('uploadfirstvisitpicture', { errCode: '500', errMsg: '图片服务繁忙' });
  await press('提交');
  // Without the photos nothing is sent.
  await screen.findByText(/图片服务繁忙/);
  expect(asked('insertType')).toBeUndefined();
  answerAsAlways();
  await press('重试');
  await screen.findByText('待审核');
  expect(asked('insertType')).toMatchObject({
    insertType: '2',
    patientName: '林知夏',
    identityCard: '110101199203140029',
    nationName: '汉族',
    professionName: '教师',
    whetherMarry: '0',
    patientCredentFrontUrl: 'picture-1',
    patientCredentBackUrl: 'picture-2',
  });
});

test('who already holds a card is told, and nothing is lost', async () => {
  await photograph('VEKOR');
  await type('患者姓名', '已办卡');
  await press('下一步');
  await press('提交');
  await press('确定');
  expect(screen.getByLabelText('患者姓名').props.value).toBe('已办卡');
});

test('what the hospital must say first stays until it is read', async () => {
  await photograph('VEKOR');
  answerWith('whetherregisterorbinding', { errCode: '3528', errMsg: '请先到窗口核对信息' });
  await press('下一步');
  await press('提交');
  await screen.findByText('请先到窗口核对信息');
  await press('确定');
  expect(screen.getByLabelText('患者姓名').props.value).toBe('林知夏');
});

test('a photo that the platform has not kept is never left out, and another phone is checked again', async () => {
  await photograph('PELOV');
  await press('下一步');
  await press('提交');
  await type(/联系电话/, '13800001234');
  await type('验证码', '123456');
  answerWith('uploadfirstvisitpicture', { errCode: '0', data: '' });
  await press('提交');
  await screen.findByText('图片上传失败');
  await press('取消');
  answerAsAlways();
  answerWith('validcode', { errCode: '500', errMsg: '验证码与手机号不符' });
  await type(/联系电话/, '13800005678');
  await press('提交');
  await screen.findByText('验证码与手机号不符');
  expect(asked('insertType')).toBeUndefined();
});

test('the certificate camera of the host fills the side that it names', async () => {
  await openService('bindCard', { app: 'VEKOR', currentPid: 'p-1003' });
  await press('初诊建档');
  await screen.findByLabelText('添加国徽面');
  await act(async () => host.emit('fristVisitBase', { creambase: 'AAAA', creamIdType: '1' }));
  await screen.findByLabelText('查看国徽面');
  expect(screen.getByLabelText('添加人像面')).toBeTruthy();
});

test('who may not register anybody else is told before photographing', async () => {
  await openService('bindCard', { app: 'VEKOR', currentPid: 'p-1003' });
  await press('初诊建档');
  answerWith('judgefirstvisitnumber', { errCode: '3504', errMsg: '' });
  await press('下一步');
  await screen.findByText(/^您已提交5次首诊建档表/);
});

test('children are asked neither for a profession nor for a marriage', () => {
  expect(itemsOf('RegistrationFormVekor', '2')).toEqual(['nation', 'phone', 'allergy']);
  expect(itemsOf('RegistrationFormNopim', '2')).toEqual(['nation', 'phone', 'phone2', 'job']);
});
