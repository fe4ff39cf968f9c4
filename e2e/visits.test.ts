import { hostCallArguments, openService } from './browser';

test('navigates from a doctor to a visit, its prescription and the medication guide', async () => {
  const page = await openService('Mine_MyDoctor', { app: 'QUNOR' });
  await page.getByText('200次').click();
  await page.getByText('2026.12.04-2026.12.11').click();
  await page.getByRole('tab', { name: '处方' }).click();
  await page.getByText('门诊处方').click();
  await page.getByText('用药指导').click();
  await page.getByText('奥美拉唑肠溶胶囊').last().click();
  await page.getByText('每次1粒，每日1次').waitFor();
  await page.getByLabel('下一页').click();
  await page.getByText('2/3').waitFor();
  await page.getByText('查看全部').click();
  await page.getByTitle('网页').last().contentFrame().getByText('忘记服药').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('每次1粒，每日1次').waitFor();
});

test("lists the pharmacies near the phone's position and opens directions to one", async () => {
  const page = await openService('Scan_reports', { app: 'RILOM', currentIndex: '3' });
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 39.9, longitude: 116.4 });
  await page.getByText('附近药店').click();
  await page.getByText('到这去').first().click();
  expect(await hostCallArguments(page, 'callMap')).toHaveLength(1);
});

test('double-tapping the button that declines a rating opens nothing else', async () => {
  const page = await openService('Med_VisitRecord', { app: 'PAVEK' });
  await page.getByText('不评价').dblclick();
  await page.getByText('不评价').waitFor({ state: 'detached' });
  expect(await hostCallArguments(page, 'FollowUp')).toHaveLength(0);
  await page.getByText('立即填写').click({ delay: 600 });
  expect(await hostCallArguments(page, 'FollowUp')).toHaveLength(1);
});
