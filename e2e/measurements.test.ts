import { openPage, openService } from './browser';

test('enters a blood pressure, shows it in the chart, highlights it on tap, then edits and deletes it', async () => {
  const page = await openService('HealthRecord', { app: 'VOMAR' });
  await page.getByRole('tab', { name: '周桂芳' }).click();
  const chart = page.getByTitle(/^近期血压，/);
  await page.getByTitle(/138\/86 mmHg$/).waitFor();

  await page.getByText('记血压').click();
  // Wait so that the next tap is not ignored. The form's first row appears where the button was, so an immediate tap on
  // that row would count as a double tap.
  await page.waitForTimeout(600);
  for (const [row, value] of [
    ['收缩压', '124'],
    ['舒张压', '64'],
  ] as const) {
    await page.getByText(row).click();
    await page.getByRole('radio', { name: value, exact: true }).click();
    await page.getByText('确定').click();
  }
  await page.getByText('保存').click();
  await page.getByTitle(/124\/64 mmHg$/).waitFor();

  // To detect whether the chart's second column is highlighted, read one pixel in that column, away from the plotted
  // line. The pixel is opaque only if the column is highlighted.
  const secondColumn = { x: 112, y: 60 };
  const isHighlighted = () =>
    chart
      .contentFrame()
      .locator('canvas')
      .evaluate((canvas: HTMLCanvasElement, { x, y }) => {
        const [, , , opacity] = canvas.getContext('2d')?.getImageData(x, y, 1, 1).data ?? [];
        return opacity === 255;
      }, secondColumn);
  expect(await isHighlighted()).toBe(false);
  while (!(await isHighlighted())) await chart.click({ position: secondColumn });

  await page.getByLabel('血压记录详情').click();
  const row = (pressure: RegExp) => page.getByRole('button', { name: pressure });
  await row(/124\s\/\s64/).click();
  await page.getByText('收缩压').click();
  await page.getByRole('radio', { name: '117', exact: true }).click();
  await page.getByText('确定').click();
  await page.getByText('保存').click();
  await row(/117\s\/\s64/).click();
  await page.getByText('删除').click();
  await row(/117\s\/\s64/).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: '返回' }).last().click();
  await page.getByTitle(/138\/86 mmHg$/).waitFor();
});

test('shows the latest values while the chart library is still loading', async () => {
  const page = await openPage('/');
  await page.setViewportSize({ width: 375, height: 812 });
  await page.route(/chartPage/, () => {});
  await page.goto(`${process.env.SITE}/?moduleName=HealthRecord`);
  await page.getByText(/^\d+\/\d+ mmHg$/).waitFor();
});
