import { diagnosisOf } from '../../../trelliskit/rules/diagnosis';
import { type Fields, fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { parseMedicines } from '../../../trelliskit/rules/medicine';
import { sheetHtml } from './blocks';
import { html } from './html';
import { type BaseUrls, type Page, render, type Watermark } from './page';
import type { Report } from './report';
import { addTiledWatermark, addWatermarkImage } from './watermark';
import { zoomIn } from './zoom';

function tidyField(name: string, value: unknown): unknown {
  const tidiedValue = tidy(value);
  if (/diagnosis$/i.test(name)) return diagnosisOf(tidiedValue);
  // Remove the floating-point error from a sum such as 89.39999999999999, which may arrive as a number or as text.
  if (/(Price|Cost|Amount|^priceTotal)$/.test(name) && /^-?\d+\.\d{7,}$/.test(textOf(tidiedValue)))
    return Number(Number(tidiedValue).toPrecision(15));
  return tidiedValue;
}

function tidyRecord(record: Fields): Fields {
  // Web views from 2018 lack `Object.fromEntries`.
  const tidiedRecord: Record<string, unknown> = {};
  for (const [name, value] of Object.entries(record)) tidiedRecord[name] = tidyField(name, value);
  return tidiedRecord;
}

/**
 * Prepares a value for display, including any nested values. Trims strings, formats diagnoses, and joins an array of
 * strings with commas.
 */
function tidy(value: unknown): unknown {
  if (typeof value === 'string') return value.trim();
  if (!value || typeof value !== 'object') return value;
  if (!Array.isArray(value)) return tidyRecord(fieldsOf(value));
  const records = listOf<Fields>(value);
  return records.length ? records.map(tidyRecord) : value.map(textOf).filter(Boolean).join('，');
}

/** Normalises a report. If `raw` has a `data` field, the fields inside `data` are moved up to the top level. */
function normalizeReport(raw: unknown): Fields {
  const { data, ...response } = fieldsOf(raw);
  return tidyRecord({ ...response, ...fieldsOf(data) });
}

/**
 * Returns a key that is the same for all sheets of one prescription. A prescription without a number is recognised by
 * its other fields, which every sheet repeats.
 */
const prescriptionKeyOf = ({ drugs, ...otherFields }: Fields): string =>
  textOf(otherFields.reportNo) || JSON.stringify(otherFields);

/**
 * Returns the reports in the payload `raw`. If a long report is split into several sheets, each sheet is returned as a
 * separate report.
 */
export function reportsOf({ payloadType, prescriptionSource = 'report' }: Page, raw: unknown): Report[] {
  if (payloadType === 'recordItems') {
    const records = Array.isArray(raw) && Array.isArray(raw[0]) ? raw : [raw];
    return records.map(items => ({ recordItems: listOf<Fields>(items).map(tidyRecord) }));
  }
  const records = [raw].flat(2).map(normalizeReport);
  return records.map(record => {
    // Online orders list their drugs in `recipeDetailVos` instead of `drugs`.
    const medicinesOfOrder = parseMedicines(record.recipeDetailVos);
    if (medicinesOfOrder.length) return { ...record, drugs: medicinesOfOrder };
    const prescriptionSheets = records.filter(
      otherRecord => prescriptionKeyOf(otherRecord) === prescriptionKeyOf(record),
    );
    const allDrugs = prescriptionSheets.flatMap(({ drugs }) => listOf(drugs));
    return { ...record, drugs: parseMedicines(record.drugs, prescriptionSource, allDrugs) };
  });
}

/** Returns the HTML of all the report sheets in a payload. */
export function renderSheets(page: Page, raw: unknown, baseUrls: BaseUrls = {}): string {
  const { sheetClassName = 'bordered', heightRatio = 0.71, paperColour, body, belowSheet } = page;
  const reports = reportsOf(page, raw);
  let previousRowCount = 0;
  return reports
    .map((report, index) => {
      const context = { sheetNumber: index + 1, sheetCount: reports.length, previousRowCount, baseUrls };
      previousRowCount += listOf(report.inspectItems ?? report.drugs).length;
      return html`${sheetHtml([sheetClassName, ' ', paperColour?.(report)], heightRatio, render(body, report, context))}${render(belowSheet, report, context)}`
        .markup;
    })
    .join('');
}

/**
 * Measures horizontal overflow as content width divided by available width. Checks `container`, each sheet inside it,
 * and each pair of tables (`.split`), which cuts off what is too wide. Returns the largest ratio.
 */
const overflowRatioOf = (container: HTMLElement): number =>
  Math.max(
    ...[container, ...Array.from(container.querySelectorAll('.sheet, .split'))].map(
      element => element.scrollWidth / element.clientWidth,
    ),
  );

/**
 * On phones, gives a drug's dosage cells more room if one of them is too narrow for its text. Otherwise, the next cell
 * would cover the end of the text.
 */
function widenDosageCells(container: HTMLElement): void {
  if (!window.innerWidth) return; // a new web view may have no size yet
  for (const cell of Array.from(container.querySelectorAll('.drugs .take')))
    if (cell.scrollWidth > cell.clientWidth) cell.parentElement?.classList.add('worded');
}

/**
 * On wide screens, enlarges the report until its text size is 14 points or its content fills the available width. On
 * phones, makes room for long dosages.
 */
function fitToScreen(container: HTMLElement): void {
  const [paperStyle] = Array.from(document.querySelectorAll<HTMLStyleElement>('style[media]'));
  if (!paperStyle || !matchMedia(paperStyle.media).matches) {
    container.style.removeProperty('zoom'); // the phone may have been turned back from landscape
    widenDosageCells(container);
    return;
  }
  const pixelsPerPoint = Number(document.documentElement.style.getPropertyValue('--point'));
  zoomIn(container, (14 * pixelsPerPoint) / Number.parseFloat(getComputedStyle(container).fontSize), () =>
    overflowRatioOf(container),
  );
}

function addWatermark(
  { text, logo, coversPage, picture, hasDisclaimer }: Watermark,
  container: HTMLElement,
  filesUrl = '',
): void {
  if (coversPage) document.body.className = 'through';
  const sheets = Array.from(container.querySelectorAll<HTMLElement>('.sheet'));
  if (text || logo)
    addTiledWatermark(coversPage ? [document.body] : sheets, textOf(text), logo && filesUrl + logo);
  if (picture) addWatermarkImage(filesUrl + picture, hasDisclaimer);
}

const notFoundText = '未能查询到您的报告，请稍候重试';

/** Renders the page named in the document's `data-page` attribute, using the document's embedded JSON payload. */
export function showPage(pages: Record<string, Page>): void {
  const { page: pageName = '', ...baseUrls } = document.documentElement.dataset;
  const page = pages[pageName] as Page;
  const container = document.getElementById('bodyBox') as HTMLElement;
  try {
    const raw: unknown = JSON.parse(document.getElementById('payload')?.textContent ?? '');
    container.innerHTML = renderSheets(page, raw, baseUrls) || notFoundText;
    fitToScreen(container);
    window.addEventListener('resize', () => fitToScreen(container));
    const { watermark = {} } = page;
    const reportWatermark =
      typeof watermark === 'function' ? watermark(reportsOf(page, raw)[0] ?? {}) : watermark;
    requestAnimationFrame(() => {
      fitToScreen(container); // zoom again, because a new web view may have had no size during the first `fitToScreen` call
      setTimeout(addWatermark, 0, reportWatermark, container, baseUrls.files); // show the report first, then add the watermark
    });
  } catch {
    container.textContent = notFoundText;
  }
}
