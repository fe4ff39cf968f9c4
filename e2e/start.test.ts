import { hostCallArguments, openPage, openService } from './browser';

test('the start page shows a service in its phone frame', async () => {
  const page = await openPage('/');
  await page.getByRole('heading', { name: '患者服务' }).waitFor();
  await page.frameLocator('iframe').getByText('林知夏').waitFor();
});

test('the member list opens, and its back arrow returns control to the host', async () => {
  const page = await openService('Mine_ManageMember', { app: 'PAVEK' });
  await page.getByText('林知夏').waitFor();
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByText('服务已关闭').waitFor();
  expect(await hostCallArguments(page, 'popView')).toEqual(['']);
});

test('an unknown service can be closed', async () => {
  const page = await openService('bindcard');
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByText('服务已关闭').waitFor();
  expect(await hostCallArguments(page, 'popView')).toEqual(['popView']);
});

test('the member list shows an error when offline, and loads on retry once the network is back', async () => {
  const page = await openService('Mine_ManageMember');
  await page.getByText('林知夏').waitFor();
  await page.route('**/querypatientlist', route => route.abort());
  await page.reload();
  await page.getByText('网络异常，请稍候重试').waitFor();
  await page.unroute('**/querypatientlist');
  await page.getByText('重新加载').click();
  await page.getByText('林知夏').waitFor();
});

test('a service can be closed while its code is still loading', async () => {
  const page = await openService('QueryCost');
  await page.getByText('住院费用').waitFor();
  await page.route('**/QueryCostPage*', () => {});
  await page.reload();
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByText('服务已关闭').waitFor();
});
