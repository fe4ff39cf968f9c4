import { openPage, openService } from './browser';

const openExample = (gallery: string) => openService('', { gallery });

test("disables scripts, frames and links in a hospital's HTML, but lets the app's own HTML exchange messages with its screen", async () => {
  const page = await openExample('html');
  const [hospitalPage, ownPage] = [page.frameLocator('iframe').nth(0), page.frameLocator('iframe').nth(1)];
  await hospitalPage.getByText('请携带身份证与医保卡').waitFor();
  await hospitalPage.getByText('这个链接不该离开').click();
  await page.waitForTimeout(300);
  await hospitalPage.getByText('这个链接不该离开').waitFor();
  expect(page.frames().filter(frame => frame.url().includes('/reports/'))).toEqual([]);
  await ownPage.getByText('等待消息').waitFor();
  await page.getByText('发送消息').click();
  await page.getByText('{"got":{"text":"你好 </script>"}}').waitFor();
});

test("shows a hospital's notice at its full height, also after its content changes", async () => {
  const page = await openExample('growing');
  const notice = page.getByTitle('网页').contentFrame();
  const heightDifference = () =>
    notice.locator('html').evaluate(html => Math.abs(html.getBoundingClientRect().height - innerHeight));
  for (const lines of [1, 2]) {
    await notice
      .getByText('审核需要')
      .nth(lines - 1)
      .waitFor();
    while ((await heightDifference()) > 1) await page.waitForTimeout(50);
    await page.getByText('换成更长的说明').click();
  }
});

test('a chart renders with our custom functions, reports the pressed bar and exports an image', async () => {
  const page = await openExample('charts');
  const bars = page.locator('iframe').nth(1);
  const firstBar = { position: { x: 68, y: 164 } };
  // Clicks the first bar until `text` appears. The bars animate briefly after each change, so early clicks may miss.
  const pressUntil = async (text: string) => {
    while (!(await page.getByText(text).isVisible())) await bars.click(firstBar);
  };
  await pressUntil('点了 1：3.2');
  await page.getByText('换一组数据').click();
  await pressUntil('点了 1：6.5');
  await page.getByText('取图片').click();
  await page.locator('img[src^="data:image/png"]').waitFor({ state: 'attached' });
});

test('only a member with a hospital card can be selected', async () => {
  const page = await openExample('members');
  await page.getByRole('button', { name: '林小满' }).click();
  await page.getByText('请绑定医疗卡后使用该功能').waitFor();
  await page.getByRole('button', { name: '林知夏' }).click();
  await page.getByText('选了 林知夏').waitFor();
});

test.each([
  ['a large photo is scaled down', [4000, 3000], [2000, 1500]],
  ['a five-page screenshot keeps its size, so that it stays legible', [1170, 12660], [1170, 12660]],
])('%s', async (_, [width, height], expectedSize) => {
  const page = await openExample('photos');
  const imageData = await page.evaluate(
    ([width, height]) => {
      const canvas = document.createElement('canvas');
      Object.assign(canvas, { width, height });
      return canvas.toDataURL('image/png').replace(/.*,/, '');
    },
    [width, height],
  );
  await page.getByLabel('添加图片').first().click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('相册图片').click();
  const photo = { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(imageData, 'base64') };
  await (await chooser).setFiles([photo]);
  const size = await page
    .locator('img[src^="data:image/jpeg"]')
    .evaluate((img: HTMLImageElement) => [img.naturalWidth, img.naturalHeight]);
  expect(size).toEqual(expectedSize);
});

test('a swipe shows the next picture, and a double tap zooms in', async () => {
  const page = await openExample('pictures');
  await page.getByText('1/3').waitFor();
  await page.mouse.move(330, 400);
  await page.mouse.down();
  await page.mouse.move(60, 400, { steps: 8 });
  await page.mouse.up();
  await page.getByText('2/3').waitFor();
  await page.touchscreen.tap(180, 400);
  await page.touchscreen.tap(180, 400);
  await page.waitForFunction(() =>
    [...document.querySelectorAll('img')].some(img => img.getBoundingClientRect().width > 2 * innerWidth),
  );
});

test('a list loads more rows near its end, and pull-to-refresh reloads it without pressing a row', async () => {
  const page = await openExample('pages');
  await page.getByText('第 10 次就诊').scrollIntoViewIfNeeded();
  await page.getByText('第 20 次就诊').scrollIntoViewIfNeeded();
  await page.getByText('第 30 次就诊').scrollIntoViewIfNeeded();
  await page.getByText('没有更多数据了').waitFor();
  await page.getByText('第 1 次就诊').scrollIntoViewIfNeeded();
  await page.mouse.move(180, 100);
  await page.mouse.down();
  await page.mouse.move(180, 400, { steps: 8 });
  await page.mouse.up();
  await page.getByText('第 30 次就诊').waitFor({ state: 'detached' });
  expect(await page.getByRole('alert').count()).toBe(0);
  await page.getByRole('button', { name: '第 2 次就诊' }).click();
  await page.getByRole('alert').waitFor();
});

test("a swipe shows the next member's page and selects that member's tab", async () => {
  const page = await openExample('pager');
  const tab = page.getByRole('tab', { selected: true });
  await page.getByText('林国栋 1-0').hover();
  for (const name of ['林知夏', '欧阳慕容雪晴']) {
    await page.mouse.wheel(300, 0);
    await page.getByText(`${name} 1-0`).waitFor();
    await tab.filter({ hasText: name }).waitFor();
  }
});

test.each(['/?gallery=kit', '/?gallery=rules', '/playground/reports/'])(
  'the gallery %s has a link to the first page',
  async address => {
    const page = await openPage(address);
    await page.getByRole('link', { name: '返回首页' }).click();
    await page.getByRole('heading', { name: '患者服务' }).waitFor();
  },
);

test('the rules gallery shows two editions side by side and highlights their differences', async () => {
  const page = await openPage('/?gallery=rules&app=RILOM&beside=PAVEK');
  const rule = (name: string) => page.locator('tr', { hasText: name }).locator('td + td');
  await rule('memberTerm').first().waitFor();
  expect(await rule('memberTerm').allInnerTexts()).toEqual(['就诊人', '成员']);
  expect(await rule('canTakeOverCards').allInnerTexts()).toEqual(['否', '是']);
  expect(await rule('canTakeOverCards').locator('mark').count()).toBe(1);
  expect(await rule('pricesTitle').locator('mark').count()).toBe(0);
  expect(await rule('original/template.ts').allInnerTexts()).toEqual([
    'getRILOMPreTemplate',
    'getPAVEKOrderTemplate',
  ]);
});
