import { hostCallArguments, openService, press, pressButton } from './browser';

test("books a nurse's visit with two questionnaires and three photos, then pays and cancels", async () => {
  const page = await openService('NurseService', { app: 'PAVEK' });
  await pressButton(page, '同意以上内容');
  await pressButton(page, /^PICC导管维护/);
  await pressButton(page, '立即预约');
  await pressButton(page, /^服务用户/);
  await page.getByText('周桂芳').click();
  await pressButton(page, /^服务地址/);
  await page.getByText(/^东岭省云溪市城东区春和街道/).click();
  await pressButton(page, /^服务时间/);
  await pressButton(page, '确定');
  for (const title of ['上门护理安全评估问卷', '居家环境问卷']) {
    await pressButton(page, new RegExp(`^${title}.*未填写`));
    await page.getByTitle('网页').contentFrame().getByText('提交问卷').click();
    await page.getByRole('button', { name: new RegExp(`^${title}.*已填写`) }).waitFor();
  }
  for (const answer of await page.getByText('是', { exact: true }).all()) await answer.click();
  await page.getByLabel('症状描述', { exact: true }).fill('敷料边缘卷起，穿刺点周围有点发红');
  await page.getByLabel('添加图片').click();
  const album = page.waitForEvent('filechooser');
  await page.getByText('相册图片').click();
  await (await album).setFiles(Array(3).fill('playground/platform/pictures/scan.jpg'));
  await page.getByLabel('图片3', { exact: true }).waitFor();
  await page.getByText('我已阅读并同意').click();
  await pressButton(page, '提交申请');

  await pressButton(page, '立即支付');
  await page.getByText('已支付').click();
  await pressButton(page, '查看预约详情');
  await page.getByText('周桂芳 女 68').waitFor();
  await pressButton(page, '取消预约');
  await pressButton(page, '确定');
  await page.getByText('用户手动取消').waitFor();
  expect(await hostCallArguments(page, 'weixinNurService')).toHaveLength(1);
});

test.each(['Asia/Tokyo', 'America/New_York'])(
  "an unpaid order can be paid when the phone's time zone is %s",
  async timezoneId => {
    const page = await openService('NurseService', { app: 'PAVEK' }, { timezoneId });
    await press(page, '同意以上内容');
    await press(page, '服务记录');
    // Open the second unpaid order, because the first is past its payment deadline.
    await page.getByText('待支付').nth(1).click();
    await press(page, '立即支付');
    await page.getByText(/^请于(29|30)分钟内完成支付/).waitFor();
    await press(page, '立即支付');
    await press(page, '已支付');
    await press(page, '返回首页');
  },
);

test("a procedure's price of more than 1000 yuan stays on one line", async () => {
  const page = await openService('NurseService', { app: 'PAVEK' });
  await page.route('**/queryconsumedetail', async route => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replaceAll('"120"', '"1280.00"') });
  });
  await press(page, '同意以上内容');
  await press(page, '服务记录');
  await press(page, '已出发');
  await page.getByText('明细').first().click();
  const price = await page.getByText('¥1280.00', { exact: true }).boundingBox();
  expect(price?.height).toBe(20);
});
