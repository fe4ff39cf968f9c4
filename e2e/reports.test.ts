import type { Locator } from 'playwright-core';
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

test.each(['short', 'long', 'herbal', 'sparse', 'wordy', 'odd'])(
  'every page of a report can be read on phones and a tablet: %s',
  async record => {
    const page = await openPage('/playground/reports/');
    expect(
      await page.evaluate(`import('/playground/reports/faults.ts').then(is => is.faultsOf('${record}'))`),
    ).toEqual([]);
  },
);

/** The colour that a text is nearest to. */
async function hueOf(text: Locator) {
  const colour = await text.evaluate(element => getComputedStyle(element).color);
  const [red = 0, green = 0, blue = 0] = colour.match(/\d+/g)?.map(Number) ?? [];
  const most = Math.max(red, green, blue);
  if (most - Math.min(red, green, blue) < 60) return 'none';
  return most === red ? 'red' : most === green ? 'green' : 'blue';
}

test('RILOM shows a high result in red and a low one in green', async () => {
  const report = await openReport('getRILOMExamTemplate', 'short');
  const hues = ['11.20', '4.62', '108'].map(value => hueOf(report.getByText(value, { exact: true })));
  expect(await Promise.all(hues)).toEqual(['red', 'none', 'green']);
});

test.each(['examineDEF', 'getTIGAMExamTemplate', 'getOLVENExamTemplate'])(
  'forty results of %s can be read on a tablet',
  async name => {
    const report = await openReport(name, 'long&width=768');
    const result = report.getByText('碱性磷酸酶', { exact: true });
    const { height = 0 } = (await result.boundingBox()) ?? {};
    expect(height).toBeGreaterThan(24); // a line of 14 points with its room
  },
);

/** Of the screen's width: how high a printed name is, and how far the page reaches. */
const sizes = () => {
  const { clientWidth, scrollWidth } = document.documentElement;
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode() && !texts.currentNode.textContent?.includes('林知夏'));
  const name = document.createRange();
  name.selectNodeContents(texts.currentNode);
  return { print: name.getBoundingClientRect().height / clientWidth, reach: scrollWidth / clientWidth };
};

test.each(['examineDEF', 'getNAPELMedicalHosTmplate'])(
  '%s can be read without zooming or moving it, also when its web view changes its width',
  async name => {
    const report = await openReport(name, 'long');
    await report.getByText('林知夏').first().waitFor();
    const frame = await report.frameElement();
    for (const width of ['50%', '100%']) {
      await frame.evaluate(
        (element, value) => (element as HTMLElement).style.setProperty('width', value),
        width,
      );
      await report.waitForTimeout(100);
    }
    const { print, reach } = await report.evaluate(sizes);
    expect(print).toBeGreaterThan(0.03);
    expect(reach).toBeLessThan(1.01);
  },
);
