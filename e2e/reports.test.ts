import { openPage } from './browser';

/** The page of a made-up report, in the frame that stands for a web view. */
async function openReport(name: string, record: string) {
  const page = await openPage(`/playground/reports/?page=${name}&record=${record}`);
  const frame = await (await page.waitForSelector('iframe')).contentFrame();
  if (!frame) throw new Error('no frame');
  return frame;
}

test.each(['examineDEF', 'getTIGAMPreTemplate', 'getMedicalTmplate', 'getRUVEMMedicalTmplate'])(
  'nothing in a report can act on the page of %s',
  async name => {
    const report = await openReport(name, 'odd');
    await report.getByText('云溪').first().waitFor();
    await report.waitForTimeout(300); // time in which a script or a broken picture would wipe the page
    expect(await report.evaluate(() => document.body.textContent)).toContain('云溪');
  },
);

test('a sheet wider than the phone is seen whole', async () => {
  const report = await openReport('examineDEF', 'long');
  await report.getByText('铁蛋白').waitFor();
  expect(await report.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBeLessThanOrEqual(
    0,
  );
});
