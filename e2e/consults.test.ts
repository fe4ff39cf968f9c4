import { hostCallArguments, openService, pressButton } from './browser';

test('books a consultation from the home tab, with a questionnaire and a second payment attempt, and enters the chat room', async () => {
  const page = await openService('InternetHospital', { app: 'PAVEK' });
  await pressButton(page, '同意以上内容');
  await pressButton(page, '预约复诊');
  await page.getByRole('tab', { name: '妇产科' }).waitFor();
  await pressButton(page, '消化内科');
  await pressButton(page, /^陈思远/);
  await page.getByRole('radio', { name: /有号$/ }).nth(1).click(); // a later day, because today's slots may be over
  await page.getByRole('button', { name: '预约', exact: true }).nth(1).click();
  await pressButton(page, /^复诊人/);
  await page.getByText('林知夏').click();
  await page.getByRole('radio', { name: '调整用药' }).click();
  await pressButton(page, /慢性胃病复诊问卷.*（未填写）/);
  await page.getByTitle('网页').contentFrame().getByText('林知夏（东岭省云溪市）').waitFor();
  await page.getByTitle('网页').contentFrame().getByText('提交问卷').click();
  await page.getByRole('button', { name: /慢性胃病复诊问卷.*（已填写）/ }).waitFor();
  await page.getByLabel('病情描述', { exact: true }).fill('慢性胃炎三年，想续开一个月的药');
  await page.getByText(/^请确认您的本次就诊为复诊/).click();
  await pressButton(page, '自费支付');
  await pressButton(page, '确定并支付');
  await page.getByText('未支付').click();

  await page.getByText('慢性胃炎三年，想续开一个月的药').waitFor(); // the unpaid order is listed under the user's visits
  await page.getByRole('button', { name: '立即支付' }).first().click();
  await pressButton(page, '确定并支付');
  await page.getByText('已支付').click();
  await page.getByText('医院 App 在这里打开陈思远医生的诊室。').waitFor();
  await pressButton(page, '离开诊室');
  await page.getByRole('heading', { name: '我的就诊' }).waitFor();
  const [firstPayment, secondPayment] = await hostCallArguments(page, 'weixinAppointment');
  expect(secondPayment).toBe(firstPayment);
});
