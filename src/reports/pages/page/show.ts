import { diagnosisOf } from '../../../trelliskit/rules/diagnosis';
import { type Fields, fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { parseMedicines } from '../../../trelliskit/rules/medicine';
import { priceText, withCents } from '../../../trelliskit/rules/money';
import { sheetOf } from './blocks';
import { html } from './html';
import { draw, type Hosts, type Mark, type Page } from './page';
import type { Report } from './records';
import { layPicture, layTile } from './watermark';
import { zoomIn } from './zoom';

function tidyField(name: string, value: unknown): unknown {
  const tidied = tidy(value);
  if (/diagnosis$/i.test(name)) return diagnosisOf(tidied);
  // Totals are rounded to the cent; unit prices may have more decimals.
  if (/(Cost|Amount|^totalPrice|^priceTotal)$/.test(name)) return withCents(tidied) || priceText(tidied);
  return /Price$/.test(name) ? priceText(tidied) : tidied;
}

const tidyRecord = (record: Fields): Fields =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, tidyField(name, value)]));

/**
 * Prepares a value for display, including any nested values. Trims strings, formats prices and diagnoses, and joins an
 * array of strings with commas.
 */
function tidy(value: unknown): unknown {
  if (typeof value === 'string') return value.trim();
  if (!Array.isArray(value)) return value && typeof value === 'object' ? tidyRecord(fieldsOf(value)) : value;
  const records = listOf<Fields>(value);
  return records.length ? records.map(tidyRecord) : value.map(textOf).filter(Boolean).join('，');
}

/** Normalises a report. If `raw` has a `data` field, the fields inside `data` are moved up to the top level. */
function recordOf(raw: unknown): Fields {
  const { data, ...answer } = fieldsOf(raw);
  return tidyRecord({ ...answer, ...fieldsOf(data) });
}

/**
 * Returns a key that is the same for all sheets of one prescription. A prescription without a number is recognised by
 * its other fields, which every sheet repeats.
 */
const prescriptionOf = ({ drugs, ...repeated }: Fields): string =>
  textOf(repeated.reportNo) || JSON.stringify(repeated);

/**
 * Returns the reports in the payload `raw`. If a long report arrives in several parts, each part is returned as a
 * separate report.
 */
export function reportsOf({ takes, prescriber = 'report' }: Page, raw: unknown): Report[] {
  if (takes === 'recordItems') {
    const records = Array.isArray(raw) && Array.isArray(raw[0]) ? raw : [raw];
    return records.map(items => ({ recordItems: listOf<Fields>(items).map(tidyRecord) }));
  }
  const records = [raw].flat(2).map(recordOf);
  return records.map(record => {
    // Online orders list their drugs in `recipeDetailVos` instead of `drugs`.
    const ordered = parseMedicines(record.recipeDetailVos);
    const sheets = records.filter(other => prescriptionOf(other) === prescriptionOf(record));
    const all = sheets.flatMap(({ drugs }) => listOf(drugs));
    return { ...record, drugs: ordered.length ? ordered : parseMedicines(record.drugs, prescriber, all) };
  });
}

/** Returns the HTML of all the report sheets in a payload. */
export function sheetsOf(page: Page, raw: unknown, hosts: Hosts = {}): string {
  const { sheet = 'bordered', height = 0.71, paper, body, below } = page;
  const reports = reportsOf(page, raw);
  let before = 0;
  return reports
    .map((report, index) => {
      const place = { sheet: index + 1, sheets: reports.length, before, hosts };
      before += listOf(report.inspectItems ?? report.drugs).length;
      return html`${sheetOf([sheet, ' ', paper?.(report)], height, draw(body, report, place))}${draw(below, report, place)}`
        .markup;
    })
    .join('');
}

/**
 * Measures horizontal overflow as content width divided by available width. Checks `box` and each sheet inside it, and
 * returns the largest ratio.
 */
const excessOf = (box: HTMLElement): number =>
  Math.max(
    ...[box, ...Array.from(box.querySelectorAll('.sheet'))].map(part => part.scrollWidth / part.clientWidth),
  );

/** On wide screens, enlarges the report until its text size is 14 points or its content fills the available width. */
function enlarge(box: HTMLElement): void {
  const [paper] = Array.from(document.querySelectorAll<HTMLStyleElement>('style[media]'));
  if (!paper || !matchMedia(paper.media).matches) return;
  const point = Number(document.documentElement.style.getPropertyValue('--point'));
  zoomIn(box, (14 * point) / Number.parseFloat(getComputedStyle(box).fontSize), () => excessOf(box));
}

function lay({ text, logo, through, picture, notice }: Mark, box: HTMLElement, files = ''): void {
  if (through) document.body.className = 'through';
  const sheets = Array.from(box.querySelectorAll<HTMLElement>('.sheet'));
  if (text || logo) layTile(through ? [document.body] : sheets, textOf(text), logo && files + logo);
  if (picture) layPicture(files + picture, notice);
}

const lost = '未能查询到您的报告，请稍候重试';

/** Renders the page named in the document's `data-page` attribute, using the document's embedded JSON payload. */
export function showPage(pages: Record<string, Page>): void {
  const { page: name = '', ...hosts } = document.documentElement.dataset;
  const page = pages[name] as Page;
  const box = document.getElementById('bodyBox') as HTMLElement;
  try {
    const raw: unknown = JSON.parse(document.getElementById('payload')?.textContent ?? '');
    box.innerHTML = sheetsOf(page, raw, hosts) || lost;
    enlarge(box);
    window.addEventListener('resize', () => enlarge(box));
    const { mark = {} } = page;
    const under = typeof mark === 'function' ? mark(reportsOf(page, raw)[0] ?? {}) : mark;
    requestAnimationFrame(() => {
      enlarge(box); // zoom again, because a new web view may have had no size during the first `enlarge` call
      setTimeout(lay, 0, under, box, hosts.files); // show the report first, then add the watermark
    });
  } catch {
    box.textContent = lost;
  }
}
