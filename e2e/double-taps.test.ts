import type { Locator, Page } from 'playwright-core';
import { hostCallArguments, openService } from './browser';

/** Simulates an accidental double tap. The second tap hits the same position, even if the screen has changed. */
async function tapTwice(page: Page, button: Locator, waitBetweenTaps = () => page.waitForTimeout(200)) {
  const box = (await button.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const position = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const devtools = await page.context().newCDPSession(page);
  // Explicit timestamps keep the two taps 0.2 seconds apart, however slow the machine is.
  const tap = async (timestamp: number) => {
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await devtools.send('Input.dispatchMouseEvent', {
        type,
        ...position,
        button: 'left',
        clickCount: 1,
        timestamp,
      });
  };
  const start = Date.now() / 1000;
  await tap(start);
  await waitBetweenTaps();
  await tap(start + 0.2);
}

const isOpen = (page: Page, title: string) => page.getByRole('heading', { name: title }).last().isVisible();

/** Waits long enough for any screen opened by a stray tap to appear. */
const waitForScreens = (page: Page) => page.waitForTimeout(700);

test('double-tapping "稍后" after creating a member opens the member list, not another member\'s cards', async () => {
  const page = await openService('Mine_ManageMember', { app: 'MUROS', isCreateNewMember: '1' });
  // At this height, the dialog's "稍后" (later) button covers another member's "绑卡" (bind card) button.
  await page.setViewportSize({ width: 375, height: 972 });
  await page.getByLabel('姓名').fill('林小月');
  await page.getByRole('radio', { name: '家人' }).click();
  await page.getByText('保存').click();
  await page.getByText('稍后').waitFor();
  await tapTwice(page, page.getByText('稍后'));
  await waitForScreens(page);
  expect(await isOpen(page, '成员列表')).toBe(true);
});

test('double-tapping "取消" in the delete-member dialog changes nothing and opens nothing', async () => {
  const page = await openService('Mine_ManageMember', { app: 'LOPAN' });
  await page.getByText('成员详情').nth(2).click();
  await page.getByText('删除成员').click();
  await tapTwice(page, page.getByText('取消'));
  await waitForScreens(page);
  expect(await isOpen(page, '成员详情')).toBe(true);
  await page.getByText('取消').waitFor({ state: 'detached' });
});

test('double-tapping the back arrow goes back one screen; a later, deliberate tap leaves the service', async () => {
  const page = await openService('Mine_ManageMember', { app: 'LOPAN' });
  await page.getByText('绑卡', { exact: true }).first().click();
  await page.getByText('选择医院和绑卡方式').waitFor();
  const arrow = page.getByRole('button', { name: '返回' }).last();
  await tapTwice(page, arrow);
  await waitForScreens(page);
  expect(await isOpen(page, '成员列表')).toBe(true);
  expect(await hostCallArguments(page, 'popView')).toEqual([]);
  await arrow.click();
  await page.getByText('服务已关闭').waitFor();
});

test('double-tapping the submit button of a prescription does not start the payment', async () => {
  const page = await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  await page.getByText('¥9630.40').last().waitFor();
  await tapTwice(page, page.getByText('立即提交'), () => page.getByText(/^立即支付/).waitFor());
  await waitForScreens(page);
  expect(await hostCallArguments(page, 'weixinPrescription')).toEqual([]);
  await page.getByText('立即支付(¥9630.40)').waitFor();
});
