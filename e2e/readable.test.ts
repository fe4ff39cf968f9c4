import { accessibilityViolationsOf } from './accessibility';
import { openService } from './browser';

// The first four editions have a light main colour, so they are the most likely to have poor contrast. VOMAR has a dark
// main colour.
test.each(['RILOM', 'NAPEL', 'LOPAN', 'VEKOR', 'VOMAR'])(
  'the member list and form have no accessibility violations in %s',
  async app => {
    const page = await openService('Mine_ManageMember', { app });
    await page.getByText('林知夏').waitFor();
    expect(await accessibilityViolationsOf(page)).toEqual([]);
    await page.getByText(/^(创建新成员|添加就诊人)$/).click();
    await page.getByLabel('姓名').click();
    await page.getByText('保存').click();
    await page.getByText('请填写姓名').waitFor();
    expect(await accessibilityViolationsOf(page)).toEqual([]);
  },
);

test("white text has enough contrast on a light edition's main colour", async () => {
  const page = await openService('Mine_ManageMember', { app: 'LOPAN' });
  await page.getByText('成员详情').first().click();
  await page.getByText('绑定医疗卡').waitFor();
  expect(await accessibilityViolationsOf(page)).toEqual([]);
});

test('the visit, doctor and medicine screens are accessible in a light edition', async () => {
  const visit = await openService('Med_VisitRecord', { app: 'LOPAN' });
  await visit.getByText('门诊处方').waitFor();
  expect(await accessibilityViolationsOf(visit)).toEqual([]);
  await visit.getByText('门诊处方').click();
  await visit.getByText('用药指导').click();
  await visit.getByText('奥美拉唑肠溶胶囊').last().click();
  await visit.getByText('每次1粒，每日1次').waitFor();
  expect(await accessibilityViolationsOf(visit)).toEqual([]);
  const doctors = await openService('Mine_MyDoctor', { app: 'LOPAN' });
  await doctors.getByText('200次').click();
  await doctors.getByText('2026.12.20').waitFor();
  expect(await accessibilityViolationsOf(doctors)).toEqual([]);
  const clinic = await openService('VisitInfo', { app: 'LOPAN' });
  await clinic.getByText('心血管内科').click();
  await clinic.getByText('沈怀瑾').waitFor();
  expect(await accessibilityViolationsOf(clinic)).toEqual([]);
});

test("the selected patient and a doctor's ratings are exposed to screen readers", async () => {
  const costs = await openService('QueryCost', { app: 'VOMAR' });
  await costs.getByText('住院费用').click();
  await costs.getByText('选择就诊人').click();
  await costs.getByRole('radio', { checked: true }).waitFor();
  expect(await accessibilityViolationsOf(costs)).toEqual([]);
  const hospital = await openService('InternetHospital', { app: 'PAVEK' });
  await hospital.getByText('同意以上内容', { exact: true }).click();
  await hospital.getByText('陈思远').click();
  await hospital.getByText('介绍评价').click();
  await hospital.getByRole('img', { name: '5星' }).first().waitFor();
  expect(await accessibilityViolationsOf(hospital)).toEqual([]);
});

test('the feedback and account screens are accessible in a light edition', async () => {
  const form = await openService('MyFeedBack', { app: 'LOPAN', isComplaint: '0' });
  await form.getByText('请选择医院').click();
  await form.getByText('LOPAN母婴健康东院区').click();
  await form.getByText('就诊卡').click();
  expect(await accessibilityViolationsOf(form)).toEqual([]);
  const question = await openService('MyFeedBack', { app: 'LOPAN' });
  await question.getByText('登录与账号').waitFor();
  expect(await accessibilityViolationsOf(question)).toEqual([]);
  await question.getByText('反馈记录').click();
  await question.getByText('抽血三天').click();
  await question.getByText('继续补充').waitFor();
  expect(await accessibilityViolationsOf(question)).toEqual([]);
  const account = await openService('Mine_MyAccount', { app: 'LOPAN' });
  await account.getByText('修改手机号').click();
  await account.getByText('获取验证码').waitFor();
  expect(await accessibilityViolationsOf(account)).toEqual([]);
});

test('the measurement overview and entry form are accessible in a light edition', async () => {
  const page = await openService('HealthRecord', { app: 'LOPAN' });
  await page.getByTitle(/^近期血糖，/).waitFor();
  expect(await accessibilityViolationsOf(page)).toEqual([]);
  await page.getByText('记血糖').click();
  await page.getByText('测量点').waitFor();
  expect(await accessibilityViolationsOf(page)).toEqual([]);
});

test("the kit's components are accessible in a light edition", async () => {
  for (const gallery of ['basics', 'form', 'failed', 'date']) {
    const page = await openService('', { gallery, app: 'LOPAN' });
    await page.getByRole('button').first().waitFor();
    expect(await accessibilityViolationsOf(page)).toEqual([]);
  }
});
