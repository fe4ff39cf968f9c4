import type { Locator } from 'playwright-core';
import { openPage } from './browser';

/** Opens a sample report and returns its iframe, which stands in for a web view. */
async function openReport(name: string, record: string) {
  const page = await openPage(`/playground/reports/?page=${name}&record=${record}`);
  const frame = await (await page.waitForSelector('iframe')).contentFrame();
  if (!frame) throw new Error('no frame');
  return frame;
}

test.each(['examineDEF', 'getTIGAMPreTemplate', 'getMedicalTmplate', 'getRUVEMMedicalTmplate'])(
  'markup in the report data cannot run scripts on the page %s',
  async name => {
    const report = await openReport(name, 'odd');
    await report.getByText('云溪').first().waitFor();
    // The "odd" sample record contains a script that erases the page. Wait long enough for the script to run, so that
    // the test fails if the script isn't blocked.
    await report.waitForTimeout(300);
    expect(await report.evaluate(() => document.body.textContent)).toContain('云溪');
  },
);

test.each(['short', 'long', 'herbal', 'sparse', 'wordy', 'odd'])(
  'every report page is legible on phones and a tablet with the sample record "%s"',
  async record => {
    const page = await openPage('/playground/reports/');
    const problems = `import('/playground/reports/legibility.ts').then(module => module.legibilityProblemsOf('${record}'))`;
    expect(await page.evaluate(problems)).toEqual([]);
  },
);

test.each([
  ['short', 'a word', 'Xk7'.repeat(40)],
  ['herbal', 'a word', 'Xk7'.repeat(40)],
  ['short', 'a sentence', '饭后半小时温水送服，'.repeat(12)],
])(
  'with the sample record "%s", no report page is wider than a phone if each text has %s of 120 characters',
  async (record, _, text) => {
    const page = await openPage('/playground/reports/');
    const wide = `import('/playground/reports/legibility.ts').then(module => module.widePagesWith('${text}', '${record}'))`;
    expect(await page.evaluate(wide)).toEqual([]);
  },
);

/** Returns the dominant hue of an element's text colour, or 'none' for black and grey. */
async function hueOf(locator: Locator) {
  const colour = await locator.evaluate(element => getComputedStyle(element).color);
  const [red = 0, green = 0, blue = 0] = colour.match(/\d+/g)?.map(Number) ?? [];
  const strongest = Math.max(red, green, blue);
  if (strongest - Math.min(red, green, blue) < 60) return 'none';
  return strongest === red ? 'red' : strongest === green ? 'green' : 'blue';
}

test('RILOM shows a high result in red and a low one in green', async () => {
  const report = await openReport('getRILOMExamTemplate', 'short');
  const hues = ['11.20', '4.62', '108'].map(value => hueOf(report.getByText(value, { exact: true })));
  expect(await Promise.all(hues)).toEqual(['red', 'none', 'green']);
});

test.each(['examineDEF', 'getTIGAMExamTemplate', 'getOLVENExamTemplate'])(
  '%s keeps forty results legible on a tablet',
  async name => {
    const report = await openReport(name, 'long&width=768');
    const result = report.getByText('碱性磷酸酶', { exact: true });
    const { height = 0 } = (await result.boundingBox()) ?? {};
    // A row of legible (14-point) text is taller than 24 px, including line spacing and cell padding.
    expect(height).toBeGreaterThan(24);
  },
);

test("a tablet shows a drug's strength apart from its name, however long the name is", async () => {
  const report = await openReport('getSAVIKPreTemplate', 'short&width=1024');
  const gaps = await report.evaluate(() => {
    const name = document.querySelector('.medicine b') as Element;
    const strength = document.querySelector('.medicine span') as Element;
    return Array.from({ length: 60 }, (_, length) => {
      name.textContent = `${'素'.repeat(length)}B12`;
      const [nameBox, strengthBox] = [name.getBoundingClientRect(), strength.getBoundingClientRect()];
      const isBelow = strengthBox.top >= nameBox.bottom;
      return isBelow ? Number.POSITIVE_INFINITY : strengthBox.left - nameBox.right;
    });
  });
  expect(Math.min(...gaps)).toBeGreaterThan(10);
});

/**
 * Returns two sizes, each divided by the viewport width:
 * - `textHeight` is the height of the text that shows the patient's name.
 * - `pageWidth` is the page's scrollable width.
 */
const measureSizes = () => {
  const { clientWidth, scrollWidth } = document.documentElement;
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode() && !texts.currentNode.textContent?.includes('林知夏'));
  const nameRange = document.createRange();
  nameRange.selectNodeContents(texts.currentNode);
  return {
    textHeight: nameRange.getBoundingClientRect().height / clientWidth,
    pageWidth: scrollWidth / clientWidth,
  };
};

test.each(['examineDEF', 'medicalDEF', 'getNAPELMedicalHosTmplate'])(
  '%s is legible without zooming or panning, also after its web view changes width',
  async name => {
    const report = await openReport(name, 'long');
    await report.getByText('林知夏').first().waitFor();
    const frame = await report.frameElement();
    for (const width of ['50%', '200%', '100%']) {
      await frame.evaluate(
        (element, value) => (element as HTMLElement).style.setProperty('width', value),
        width,
      );
      await report.waitForTimeout(100);
    }
    const { textHeight, pageWidth } = await report.evaluate(measureSizes);
    expect(textHeight).toBeGreaterThan(0.04);
    expect(pageWidth).toBeLessThan(1.01);
  },
);
