import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { askedOfHost, openService } from '../../playground/testing';
import { JsonStorage } from '../trelliskit/storage';
import { dayStatus, hoursOf, type ScheduleSlot } from './doctors/schedule';
import { diagnosisOf, internetChoice } from './records/choice';

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockReturnValue(); // about the functions among the screens' parameters
  await JsonStorage.delete('isShowTipsKey'); // each test is a phone of its own
});

/** The last request with a field of this name. */
const asked = (field: string) =>
  askedOfHost('signParams').findLast(fields => Object(fields)[field] !== undefined);

const press = async (text: string | RegExp) => {
  await screen.findAllByText(text);
  await fireEvent.press(screen.getAllByText(text).at(-1) as never);
};

async function openHospital(fields: Record<string, string> = {}) {
  await openService('InternetHospital', { app: 'PAVEK', ...fields });
  await press('同意以上内容');
}

/** Books the first free hour of the first doctor, or the one that costs nothing. */
async function book(hours = '上午09:00-09:30') {
  await openHospital();
  await fireEvent.press(await screen.findByText('陈思远'));
  await screen.findByText(hours);
  const free = screen.getAllByText('预约');
  await fireEvent.press((hours.startsWith('下午') ? free.at(-1) : free[1]) as never);
  await screen.findByText('复诊申请');
}

async function fillIn(illness: string) {
  await press('请选择');
  await press('林知夏');
  await fireEvent.changeText(await screen.findByLabelText('病情描述'), illness);
  await press(/^请确认您的本次就诊为复诊/);
}

test('an application goes out for the patient, the hour and the records that the form shows, and is paid', async () => {
  await book();
  await fillIn('');
  await press('请选择');
  await press('选择复诊相关就诊记录');
  const [first, second] = await screen.findAllByRole('checkbox');
  await fireEvent.press(first as never);
  await fireEvent.press(second as never);
  await press('确定');
  // The diagnoses begin the description.
  await waitFor(() =>
    expect(screen.getByLabelText('病情描述').props.value).toBe('慢性非萎缩性胃炎,上消化道出血'),
  );
  await press('自费支付');
  await screen.findByText('请于30分钟内完成支付，超时自动失效');
  expect(asked('illnessDesc')).toMatchObject({
    pid: 'p-1001',
    reserveId: expect.stringMatching(/^reserve-/),
    doctorUserId: 'doc-0',
    diagnosis: '慢性非萎缩性胃炎,上消化道出血',
    allergiesDesc: '无',
    purposeConfigId: 'purpose-0',
    attachIds: [],
    visits: [
      expect.objectContaining({ visitId: 'visit-0' }),
      expect.objectContaining({ visitId: 'visit-1' }),
    ],
  });
  await press('确定并支付');
  expect(askedOfHost('weixinAppointment')).toEqual([expect.stringMatching(/^order-/)]);
});

test("another patient's records never stay in an application", async () => {
  await book();
  await fillIn('');
  await press('请选择');
  await fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('确定');
  await screen.findByText('重新选择');
  await press(/^林知夏/);
  await press('周桂芳');
  await waitFor(() => expect(screen.queryByText('重新选择')).toBeNull());
  expect(screen.getByLabelText('病情描述').props.value).toBe('');
});

test('a refused application keeps what was written', async () => {
  await book();
  await fillIn('拒绝这次申请');
  await press('自费支付');
  await screen.findByText('当前医生已停诊，请预约其他医生');
  expect(screen.getByLabelText('病情描述').props.value).toBe('拒绝这次申请');
});

test('who checks in waits in the queue, and who has paid is shown so', async () => {
  await openHospital();
  await press('网络诊室');
  await press('报到');
  await press('我知道了');
  await waitFor(() => expect(screen.queryByText('报到')).toBeNull());
  expect(screen.getAllByText('已报到')).toHaveLength(2);
});

test('a push message opens its consultation, which can be cancelled', async () => {
  const targetPageParams = JSON.stringify({
    targetPage: 'VisitInfoDetailPage',
    furthConsultOrderId: 'order-none',
  });
  await openHospital({ targetPageParams });
  await screen.findByText('未找到该预约');
  await act(async () => DeviceEventEmitter.emit('nativeRefreshConsultList'));
  expect(asked('furthConsultOrderId')).toMatchObject({ furthConsultOrderId: 'order-none' });
});

test('doctors are narrowed down, and a favourite shows after the answer of the platform', async () => {
  await openHospital();
  await fireEvent.press(await screen.findByLabelText('热门医生 全部医生'));
  await press('全部职称');
  await press('主任医师');
  await waitFor(() => expect(asked('profession')).toMatchObject({ profession: '主任医师', type: '3' }));
  await fireEvent.press(await screen.findByLabelText('收藏陈思远'));
  await screen.findByLabelText('取消收藏陈思远');
  await press('全部');
  await press('我收藏的医生');
  await waitFor(() => expect(screen.getAllByLabelText(/^取消收藏/)).toHaveLength(1));
});

const slot = (scheduleStatus: string, sourceCount: number, reserveCount = 0) =>
  ({ scheduleStatus, sourceCount, reserveCount }) as ScheduleSlot;
test.each([
  ['4', []],
  ['3', [slot('5', 5), slot('5', 5)]],
  ['2', [slot('3', 2, 2), slot('1', 5)]],
  ['1', [slot('5', 5), slot('4', 3, 2)]],
])('a day is in state %s by its hours', (state, slots) => {
  expect(dayStatus(slots)).toBe(state);
});

test('noon is still morning', () => {
  expect(hoursOf('2026-12-25 12:00:00', '2026-12-25 12:30:00')).toBe('上午12:00-12:30');
  expect(hoursOf('2026-12-25 12:01:00', '2026-12-25 12:30:00')).toBe('下午12:01-12:30');
});

test('an internet visit reads like the others', () => {
  expect(diagnosisOf(['["胃炎","反流"]'])).toBe('胃炎,反流');
  expect(diagnosisOf(['头痛 [轻度'])).toBe('头痛 [轻度');
  const visit = { diagnosis: [], medicaNo: '1', recipeNo: '2', checkNo: '0', clinicTime: '2026-12-02 09:00' };
  expect(internetChoice(visit)).toMatchObject({
    diagnosisArray: ['病历 1', '处方 2'],
    startDateTime: '2026-12-02',
    treatmentPlat: '2',
  });
});
