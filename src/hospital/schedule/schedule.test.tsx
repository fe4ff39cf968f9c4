import { fireEvent, screen } from '@testing-library/react-native';
import { hostCallArguments, mockResponse, openService } from '../../../playground/testing';
import { getTimeFrame, getWeekdayText, getWeekFromToday, parseDoctor } from './records';

test.each([
  ['RILOM', { deptCode: 'D00', flag: '1', parentDeptCode: 'P0' }, { doctorCode: 'DR0', deptCode: 'D00' }],
  ['SAVIK', { departmentId: 'D00' }, { doctorId: 'DR0' }],
])(
  'requests a clinic and a doctor with the fields that the platform of %s expects',
  async (app, expectedClinicFields, expectedDoctorFields) => {
    await openService('VisitInfo', { app });
    await fireEvent.press(await screen.findByText('心血管内科'));
    await fireEvent.press(await screen.findByText('沈怀瑾'));
    await screen.findByText('医生主页');
    await screen.findByText(/2026-12-24/);
    const [clinicRequest, doctorRequest] = hostCallArguments('signParams').slice(1);
    expect(clinicRequest).toMatchObject({ ...expectedClinicFields, hospitalNo: 'H1' });
    expect(doctorRequest).toMatchObject(expectedDoctorFields);
  },
);

test('initially renders only the first departments of a large hospital, and shows a message for a department without clinics', async () => {
  const rawDepartments = Array.from({ length: 80 }, (_, index) => ({ deptName: `第${index + 1}科` }));
  mockResponse('/getdeptdatas', { errCode: '0', data: rawDepartments });
  await openService('VisitInfo', { app: 'RILOM' });
  await screen.findByText('暂无门诊');
  expect(screen.getAllByText(/^第\d+科$/).length).toBeLessThan(40);
});

test('shows placeholders and no stray separator when schedule data is missing', async () => {
  mockResponse('/getoutcalls', { errCode: '0', data: [{ doctorName: '沈怀瑾', amStatus: '9' }] });
  mockResponse('/doctordetail', { errCode: '0', data: { doctorName: '沈怀瑾' } });
  await openService('VisitInfo', { app: 'MARUN' });
  await fireEvent.press(await screen.findByText('心血管内科'));
  await screen.findByText('时段不详');
  expect(screen.queryByText('心血管内科/')).toBeNull();
  await fireEvent.press(screen.getByText('沈怀瑾'));
  await screen.findByText('暂无出诊信息');
});

test('maps session and weekday codes to labels, and lists the next seven days', () => {
  expect(['1', 3, '4', '', null].map(getTimeFrame)).toEqual(['上午', '全天', '', '', '']);
  expect(['0', '7', '周日', '2', '', 'x'].map(getWeekdayText)).toEqual([
    '周日',
    '周日',
    '周日',
    '周二',
    '',
    '',
  ]);
  expect(
    getWeekFromToday(new Date(2026, 11, 27))
      .map(({ weekday }) => weekday)
      .join(),
  ).toBe('周日,周一,周二,周三,周四,周五,周六');
  expect(getWeekFromToday(new Date(2026, 11, 27)).at(-1)?.date).toBe('2027-01-02');
});

test("fills in placeholders when a doctor's details are missing", () => {
  const rows = [{ type: 2 }, { amStatus: '1', type: '0' }];
  expect(parseDoctor({ specialty: '', goodAt: null, callSchedulingVos: rows })).toMatchObject({
    skills: '暂无',
    introduction: '暂无',
    sessions: [{ date: '', weekday: '', timeFrame: '下午' }, { timeFrame: '上午' }],
  });
});
