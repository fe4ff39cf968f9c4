import type { Page } from 'playwright-core';
import { openService } from './browser';

/** Swipes horizontally across the report with touch events. */
async function swipe(page: Page, from: number, to: number) {
  const devtools = await page.context().newCDPSession(page);
  const sendTouch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: xs.map(x => ({ x, y: 400 })) });
  await sendTouch('touchStart', from);
  for (let step = 1; step <= 10; step++) await sendTouch('touchMove', from + ((to - from) * step) / 10);
  await sendTouch('touchEnd');
}

const reportFrame = (page: Page) => page.getByTitle('报告').contentFrame();

test('swipes between reports, and reloads a report that failed to load', async () => {
  const page = await openService('Scan_reports', { app: 'KILEP', currentIndex: '5' });
  await page.getByText('6/45').waitFor();
  await reportFrame(page).locator('img').waitFor();
  await swipe(page, 330, 40);
  await page.getByText('检验系统正在升级').waitFor();
  await swipe(page, 40, 330);
  await reportFrame(page).locator('img[src^="data:image/jpeg"]').waitFor();

  await page.route('**/case/report/stream*', route => route.abort());
  await swipe(page, 330, 40);
  await page.getByText('7/45').waitFor();
  await swipe(page, 40, 330);
  await page.getByText('未能查询到您的报告').waitFor();
  await page.unroute('**/case/report/stream*');
  await page.getByText('重新加载').click();
  await reportFrame(page).locator('img[src^="data:image/jpeg"]').waitFor();
});

test('downloads and opens a colour report, and remembers the download', async () => {
  const page = await openService('Scan_reports', { app: 'PAVEK' });
  await page.getByText('彩色报告下载').click();
  await page.getByText('下载到本手机').click();
  await page.getByText('下载成功').waitFor();
  await page.getByText('查看报告').click();
  expect(await page.getByTitle('PDF').getAttribute('src')).toMatch(/^blob:/);
  await page.getByRole('button', { name: '返回' }).last().click();
  await page.getByText('彩色报告下载').click();
  await page.getByText('查看报告').waitFor();
});
