import { fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { cellsOf, type Labelled } from './fields';
import { type Content, type Html, html, markupOf, type Text } from './html';
import { lengthOf, widthOf } from './length';
import { draw, type Hosts, type Part } from './page';
import type { Entry, ListName, Report } from './records';

/**
 * Returns a `style` attribute that sets the CSS variable `--<name>` to a size, or `false` if `value` is 0 or missing.
 * Most of these variables are read only by paper.css, the layout for wide screens.
 */
export const given = (name: string, value: number | undefined, unit = 'rem'): Content =>
  !!value && html` style="--${name}:${value}${unit}"`;

/**
 * Formats a date or timestamp so that the date (YYYY-MM-DD) stays on one line. Also removes fractions of a second.
 * Returns any other value unchanged.
 */
function wholeDates(value: Content): Content {
  const [, day, time] =
    /^(\d{4}-\d\d-\d\d)( [^\s.]+)?(\.\d+)?$/.exec(typeof value === 'string' ? value : '') ?? [];
  return day ? html`<span class="short">${day}</span>${time}` : value;
}

const number = /(^|[。；;！!？?：:\s])(?=(\d{1,2}[、.．]|[（(]\d{1,2}[)）])(?!\d))/g;

/** Splits a text with two or more numbered items ("1、…2、…"), so that a phone shows each item on its own line. */
function lines(text: Content): Content {
  if (typeof text !== 'string' || (text.match(number) ?? []).length < 2) return text;
  const found = text.replace(number, '$1\0').split('\0');
  return found.map(line => !!line && html`<span class="line">${line}</span>`);
}

interface Marks {
  left?: Part;
  right?: Part;
  /** The font size of the `left` and `right` labels on wide screens, in rem. */
  size?: number;
}

/** Renders a line of the report's title, with optional small labels at its left and right ends. */
export const title =
  (text: Part, size = 0.28, { left, right, size: mark = 0 }: Marks = {}): Part =>
  (report, place) => {
    const marks = { left: draw(left, report, place), right: draw(right, report, place) };
    const ends = Object.entries(marks).map(
      ([side, words]) =>
        markupOf(words) && html`<small class="${side}"${given('size', mark)}>${words}</small>`,
    );
    // On a phone, only a right-hand label of up to three characters fits in the title's corner. A left-hand label or a
    // longer label sets `wide`, which places the labels after the title text.
    const wide = markupOf(marks.left) !== '' || markupOf(marks.right).length > 3;
    const above = Math.max(0, mark - size);
    const drawn = [draw(text, report, place)].flat().map(part => [part, html`<wbr>`]);
    return html`<h1 class="${ends.some(Boolean) && 'flanked'} ${wide && 'marked'}" style="--size:${size}rem;--above:${above}rem">${drawn}${ends}</h1>`;
  };

/** Renders a heading within the report, such as the prescription symbol "R" above the list of drugs. */
export const heading = (text: Content, size?: number): Html => html`<h2${given('size', size)}>${text}</h2>`;

export const rule = (look = ''): Html => html`<hr class="${look}">`;

// Fields that are emphasised on a phone because readers look for them first: the patient's name, drug allergies and the
// total price.
const first = 'patientName name visitPatientName alergyDrugs priceTotal recipeAmount durgTotalAmount'.split(
  ' ',
);

interface RowStyle {
  /**
   * The width of the fields on wide screens, in percent: one value for all fields, or one value per column. By default,
   * the fields share the line evenly.
   */
  width?: number | readonly number[];
  /**
   * The row's CSS classes, which apply only on wide screens.
   * - "spread" puts the first field at the left edge and the last field at the right edge.
   * - "end" aligns the fields to the right.
   * - "centred" centres the fields.
   * - "bold" makes the labels bold.
   * - "strong" makes the values bold.
   * - "ruled" draws a grid with a separate cell for each label and each value.
   */
  look?: string;
}

export function field(label: Content, value: Content, look: Content = '', width?: number): Html {
  const room = widthOf(value) > 0 && (lengthOf(value) === 'short' ? 'whole' : 'broad');
  return html`<div class="cell ${look} ${room}"${given('width', width, '%')}><span>${label}</span><b>${wholeDates(value)}</b></div>`;
}

/** Renders labelled values side by side, wrapping to the next line when they don't fit. */
export function row(fields: Labelled<Report>, { width, look = '' }: RowStyle = {}): Part {
  const cells = cellsOf(fields).map((cell, index) => {
    const own = typeof width === 'object' ? width[index % width.length] : width;
    return {
      ...cell,
      own,
      look: [
        cell.about && first.includes(cell.about) && 'key ',
        !own && 'share ',
        cell.about === null && (cell.label ? 'alone' : 'gap'),
      ],
    };
  });
  return report =>
    html`<div class="row ${look}">${cells.map(cell => field(cell.label, cell.show(report, 0), cell.look, cell.own))}</div>`;
}

const rowsOf = (width: number) => (fields: Labelled<Report>, look?: string) => row(fields, { width, look });

export const halves = rowsOf(49);
export const thirds = rowsOf(32);
export const quarters = rowsOf(24);

const texts =
  (look: string) =>
  (fields: Labelled<Report>, least?: number): Part =>
  report =>
    cellsOf(fields).map(({ label, show }) => {
      const text = show(report, 0);
      return html`<section class="${(label || text) && look}"${given('least', least)}><h2>${label}</h2><div>${lines(text)}</div></section>`;
    });

/**
 * Renders each field as a full-width section, with the field's label as the heading. The optional second argument is
 * each section's minimum height on wide screens, in rem.
 */
export const findings = texts('');

/** Renders a diagnosis or advice as a full-width section with a heading. Phones highlight the section. */
export const conclusion = texts('band');

/** Renders each field's text beside its label, as in the sections of a medical record. */
export const entries = (fields: Labelled<Report>): Part => {
  const cells = cellsOf(fields);
  return report => cells.map(({ label, show }) => entry(label, show(report, 0)));
};

export const entry = (label: Content, text: Content, look = ''): Html =>
  html`<div class="entry ${look}"><b>${label}</b><div>${lines(text)}</div></div>`;

export const note = (text: Content, look = ''): Html => html`<p class="note ${look}">${lines(text)}</p>`;

/**
 * Renders a line with `left` at its left edge and `right` at its right edge. Set `look` to "first" for the first line
 * of a list item. Phones show that line in bold.
 */
export const ends = (left: Content, right: Content, look = ''): Html =>
  html`<div class="ends ${look}"><span>${left}</span><span>${right}</span></div>`;

const around =
  (wrap: (inner: Content) => Content) =>
  (...parts: Part[]): Part =>
  (report, place) =>
    wrap(draw(parts, report, place));

/** Renders `parts` with data from a record nested in the report. `find` returns the nested record. */
export const about =
  (find: (report: Report) => Report | undefined, ...parts: Part[]): Part =>
  (report, place) =>
    draw(parts, fieldsOf(find(report)), place);

export const sheetOf = (look: Content, height: number, inner: Content): Html =>
  html`<div class="sheet ${look}" style="--height:${height * 100}%">${inner}</div>`;

/**
 * Renders `parts` on a new sheet of paper, below the previous sheet. On wide screens, the sheet's minimum height is its
 * width multiplied by `height`.
 */
export const furtherSheet = (height: number, ...parts: Part[]): Part =>
  around(inner => sheetOf('bordered', height, inner))(...parts);

/** Separates parts with horizontal rules. */
export const divided = (...parts: Part[]): Part => parts.map((part, index) => [index > 0 && rule(), part]);

/** Highlights key information on a phone, such as dosage instructions or the doctor's conclusion. */
export const band = around(inner => !!markupOf(inner) && html`<div class="band">${inner}</div>`);

/** Renders parts in a box. The box has a thin border on wide screens and no border on phones. */
export const boxed = around(inner => html`<div class="boxed">${inner}</div>`);

/** Renders text at a font size of `size` rem on wide screens. Phones ignore the size. */
export const sized = (size: number, text: Content): Html =>
  html`<span class="sized"${given('size', size)}>${text}</span>`;

/** Wraps parts in a block that is at least `height` rem tall on wide screens. Phones ignore the height. */
export const atLeast = (height: number, ...parts: Part[]): Part =>
  around(inner => html`<div class="least"${given('least', height)}>${inner}</div>`)(parts);

const sideBySide =
  (look: string) =>
  (...parts: [width: number, part: Part][]): Part =>
    around(inner => html`<div class="columns ${look}">${inner}</div>`)(
      parts.map(([width, part]) =>
        around(inner => html`<div${given('width', width, '%')}>${inner}</div>`)(part),
      ),
    );

/** Renders parts side by side on wide screens. Each argument is a `[width, part]` pair, with the width in percent. */
export const columns = sideBySide('');

/** Works like `columns`, but also draws a vertical line between the columns on wide screens. */
export const linedColumns = sideBySide('lined');

/** Calls `show` to render each entry of the report's list named `list`. The first entry has `position` 1. */
export const each =
  <Name extends ListName>(list: Name, show: (entry: Entry<Name>, position: number) => Content): Part =>
  report =>
    listOf<Entry<Name>>(report[list]).map((one, index) => show(one, index + 1));

const image = /^(https?:|\/|data:image\/)/i;

/** Renders an image from an HTTP URL, an absolute path or an image data URL. Returns '' for any other value. */
export const picture = (address: Text, width: string): Html | '' =>
  typeof address === 'string' && image.test(address)
    ? html`<img src="${address}" alt="" style="width:${width}">`
    : '';

/** Renders an image (a signature or a whole report) that the platform sends as plain base64 or as a data URL. */
export const signature = (base64: Text, type: 'jpg' | 'png', width = '100px'): Html | '' =>
  textOf(base64) &&
  picture(textOf(base64).startsWith('data:') ? base64 : `data:image/${type};base64,${base64}`, width);

/** Renders `text` as a barcode image. The image comes from the barcode generator at the base URL `barcodes`. */
export const barcode = ({ barcodes = '' }: Hosts, text: Text): Html | '' =>
  picture(`${barcodes}/HelpersUrlToBarcode?text=${encodeURIComponent(textOf(text))}`, '30%');
