import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Length } from '../../../../playground/reports/records';
import { samplePage, samplePayload } from '../../../../playground/reports/samples';
import { pages as facts } from '../pages.generated';
import { splitTable } from './blocks';
import { html } from './html';
import type { AnyPage, PageFacts } from './page';
import { payloadFor } from './show';

const directory = join(__dirname, 'pages');

const pages = Object.assign(
  {},
  ...readdirSync(directory).map(file => require(join(directory, file))),
) as Record<string, AnyPage>;

function drawn(name: string, length: Length, count?: number): string {
  const page = pages[name] as AnyPage;
  const payload = samplePayload(facts[name] as PageFacts, length, count);
  return html`${page.draw(payloadFor(page, payload), {})}`.markup;
}

// Pages are long: what is wrong with one is named, not the whole page shown.
describe.each(Object.keys(pages))('%s', name => {
  test('shows text as text, whatever a report holds', () => {
    const page = drawn(name, 'odd');
    expect(page.match(/<script|<img src=x|<b>第一|undefined|null|NaN|\[object/)?.[0]).toBeUndefined();
    expect(page.includes('&lt;img src=x onerror=&quot;')).toBe(true);
  });

  test('shows what there is of a report with hardly anything in it', () => {
    expect(/林知夏|主诉/.test(drawn(name, 'sparse'))).toBe(true);
  });

  test('is one document with little text around the report', () => {
    const page = samplePage(name, 'sparse');
    expect([page.match(/<body/g)?.length, page.match(/<\/body>/g)?.length]).toEqual([1, 1]);
    expect(Buffer.byteLength(page)).toBeLessThan(40_000);
  });
});

const rowsOf = (page: string) =>
  page
    .split('<table')
    .slice(1)
    .map(table => table.split('<tr').length - 2);

test.each([
  ['examineDEF', 40, [40]],
  ['getMUROSExamTemplate', 19, [19]],
  ['getMUROSExamTemplate', 45, [19, 26]],
  ['getRILOMExamTemplate', 20, [19, 1]],
  ['getVOMARExamTemplate', 45, [45]],
])('%s lists %i results as %j', (name, count, rows) => {
  expect(rowsOf(drawn(name, 'short', count))).toEqual(rows);
});

test.each([
  [0, [0, 0]],
  [1, [1, 0]],
  [7, [4, 3]],
])('%i results in two even tables stand as %j', (count, rows) => {
  const list = Array.from({ length: count }, () => ({}));
  expect(rowsOf(splitTable(list, 'half', [['序', (_, position) => position]]).markup)).toEqual(rows);
});
