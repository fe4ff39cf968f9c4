import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { type Length, reportData } from '../../../playground/reports/records';
import { samplePage } from '../../../playground/reports/samples';
import { html } from './html';
import type { AnyPage } from './page';
import { payloadFor } from './show';

const directory = join(__dirname, 'pages');

const pages = Object.assign(
  {},
  ...readdirSync(directory).map(file => require(join(directory, file))),
) as Record<string, AnyPage>;

function drawn(name: string, type: string, length: Length, count?: number): string {
  const page = pages[name] as AnyPage;
  const data = reportData(type, length, count);
  return html`${page.draw(payloadFor(page, page.takes === 'response' ? { data } : data), {})}`.markup;
}

// Pages are long: what is wrong with one is named, not the whole page shown.
describe.each(Object.keys(pages))('%s', name => {
  test('shows text as text, whatever a report holds', () => {
    const page = drawn(name, '1', 'odd');
    expect(page.match(/<script|<img src=x|<b>第一|undefined|null|NaN|\[object/)?.[0]).toBeUndefined();
    expect(page.includes('&lt;img src=x onerror=&quot;')).toBe(true);
  });

  test('shows what there is of a report with hardly anything in it', () => {
    expect(drawn(name, '1', 'sparse').includes('林知夏')).toBe(true);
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
  ['examineDEF', 0, [0, 0]],
  ['examineDEF', 1, [1, 0]],
  ['examineDEF', 7, [4, 3]],
  ['getMUROSExamTemplate', 19, [19]],
  ['getMUROSExamTemplate', 45, [19, 26]],
  ['getRILOMExamTemplate', 20, [19, 1]],
  ['getVOMARExamTemplate', 45, [45]],
])('%s lists %i results as %j', (name, count, rows) => {
  expect(rowsOf(drawn(name, '1', 'short', count))).toEqual(rows);
});
