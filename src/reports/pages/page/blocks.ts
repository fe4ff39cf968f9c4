import { fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { cellsOf, type Labelled } from './fields';
import { type Content, type Html, html, markupOf, type Text } from './html';
import { lengthOf, widthOf } from './length';
import { draw, type Hosts, type Part } from './page';
import type { Entry, ListName, Report } from './records';

/** A number that the style sheet reads: papers obey it, phones have sizes of their own. */
export const given = (name: string, value: number | undefined, unit = 'rem'): Content =>
  !!value && html` style="--${name}:${value}${unit}"`;

/** Dates and times break between the two, not within, and no fraction of a second stands behind them. */
function wholeDates(value: Content): Content {
  const [, day, time] =
    /^(\d{4}-\d\d-\d\d)( [^\s.]+)?(\.\d+)?$/.exec(typeof value === 'string' ? value : '') ?? [];
  return day ? html`<span class="short">${day}</span>${time}` : value;
}

const number = /(^|[。；;！!？?：:\s])(?=(\d{1,2}[、.．]|[（(]\d{1,2}[)）])(?!\d))/g;

/** Numbered sentences take a line each on a phone; all other breaks run on. */
function lines(text: Content): Content {
  if (typeof text !== 'string' || (text.match(number) ?? []).length < 2) return text;
  const found = text.replace(number, '$1\0').split('\0');
  return found.map(line => !!line && html`<span class="line">${line}</span>`);
}

interface Marks {
  left?: Part;
  right?: Part;
  /** Of the marks, in root units. */
  size?: number;
}

/** A line of the sheet's head, with small marks at its ends. */
export const title =
  (text: Part, size = 0.28, { left, right, size: mark = 0 }: Marks = {}): Part =>
  (report, place) => {
    const marks = { left: draw(left, report, place), right: draw(right, report, place) };
    const ends = Object.entries(marks).map(
      ([side, words]) =>
        markupOf(words) && html`<small class="${side}"${given('size', mark)}>${words}</small>`,
    );
    // A phone has room beside the text for a single short one.
    const wide = markupOf(marks.left) !== '' || markupOf(marks.right).length > 3;
    const above = Math.max(0, mark - size);
    const drawn = [draw(text, report, place)].flat().map(part => [part, html`<wbr>`]);
    return html`<h1 class="${ends.some(Boolean) && 'flanked'} ${wide && 'marked'}" style="--size:${size}rem;--above:${above}rem">${drawn}${ends}</h1>`;
  };

/** A heading within the sheet, as the R over the drugs. */
export const heading = (text: Content, size?: number): Html => html`<h2${given('size', size)}>${text}</h2>`;

export const rule = (look = ''): Html => html`<hr class="${look}">`;

// Whom a report is about, what harms him and what he pays are looked for first.
const first = 'patientName name visitPatientName alergyDrugs priceTotal recipeAmount durgTotalAmount'.split(
  ' ',
);

interface RowStyle {
  /** Percent of the line: one for all fields, or one for each of a line. Without it they share the line evenly. */
  width?: number | readonly number[];
  /**
   * "spread": the first field at the left edge, the last at the right. "end": all at the right. "centred": all in the
   * middle. "bold": bold labels. "strong": bold values. "ruled": a grid, with each label and value in a cell of its own.
   */
  look?: string;
}

export function field(label: Content, value: Content, look: Content = '', width?: number): Html {
  const room = widthOf(value) > 0 && (lengthOf(value) === 'short' ? 'whole' : 'broad');
  return html`<div class="cell ${look} ${room}"${given('width', width, '%')}><span>${label}</span><b>${wholeDates(value)}</b></div>`;
}

/** Labelled values side by side; what has no more room goes on to the next line. */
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

/** Headings over texts of the full width, which keep a height in root units however short they are. */
export const findings = texts('');

/** The same for what the patient came for: a diagnosis, an advice. */
export const conclusion = texts('band');

/** Texts beside their labels, as the parts of a medical record stand. */
export const entries = (fields: Labelled<Report>): Part => {
  const cells = cellsOf(fields);
  return report => cells.map(({ label, show }) => entry(label, show(report, 0)));
};

export const entry = (label: Content, text: Content, look = ''): Html =>
  html`<div class="entry ${look}"><b>${label}</b><div>${lines(text)}</div></div>`;

export const note = (text: Content, look = ''): Html => html`<p class="note ${look}">${lines(text)}</p>`;

/** Two texts on a line, at its left and right edge. "first": what follows tells more of it. */
export const ends = (left: Content, right: Content, look = ''): Html =>
  html`<div class="ends ${look}"><span>${left}</span><span>${right}</span></div>`;

const around =
  (wrap: (inner: Content) => Content) =>
  (...parts: Part[]): Part =>
  (report, place) =>
    wrap(draw(parts, report, place));

/** Parts that tell of a record within the report. */
export const about =
  (find: (report: Report) => Report | undefined, ...parts: Part[]): Part =>
  (report, place) =>
    draw(parts, fieldsOf(find(report)), place);

export const sheetOf = (look: Content, height: number, inner: Content): Html =>
  html`<div class="sheet ${look}" style="--height:${height * 100}%">${inner}</div>`;

/** One more sheet of the same report, for what stands below the first. */
export const furtherSheet = (height: number, ...parts: Part[]): Part =>
  around(inner => sheetOf('bordered', height, inner))(...parts);

/** Parts with a line between them. */
export const divided = (...parts: Part[]): Part => parts.map((part, index) => [index > 0 && rule(), part]);

/** What the patient came for: how to take the drugs, what the doctor concluded. It stands out on a phone. */
export const band = around(inner => !!markupOf(inner) && html`<div class="band">${inner}</div>`);

/** A box with a thin line around it. */
export const boxed = around(inner => html`<div class="boxed">${inner}</div>`);

/** Text in a size of its own, in root units. */
export const sized = (size: number, text: Content): Html =>
  html`<span class="sized"${given('size', size)}>${text}</span>`;

/** Keeps its height, in root units, however little it holds. */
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

/** Parts side by side, each with its percent of the width. */
export const columns = sideBySide('');

/** The same with a line between them, as the diagnosis stands beside the drugs. */
export const linedColumns = sideBySide('lined');

/** One drawing for each entry of a list, in its order, with its position from 1. */
export const each =
  <Name extends ListName>(list: Name, show: (entry: Entry<Name>, position: number) => Content): Part =>
  report =>
    listOf<Entry<Name>>(report[list]).map((one, index) => show(one, index + 1));

const image = /^(https?:|\/|data:image\/)/i;

/** A picture by its address; nothing where there is none. */
export const picture = (address: Text, width: string): Html | '' =>
  typeof address === 'string' && image.test(address)
    ? html`<img src="${address}" alt="" style="width:${width}">`
    : '';

/** A signature, or a whole report, that the platform sends as bare base64 or as an address that holds it. */
export const signature = (base64: Text, type: 'jpg' | 'png', width = '100px'): Html | '' =>
  textOf(base64) &&
  picture(textOf(base64).startsWith('data:') ? base64 : `data:image/${type};base64,${base64}`, width);

/** The platform draws barcodes. */
export const barcode = ({ barcodes = '' }: Hosts, text: Text): Html | '' =>
  picture(`${barcodes}/HelpersUrlToBarcode?text=${encodeURIComponent(textOf(text))}`, '30%');
