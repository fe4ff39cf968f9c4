import { textOf } from '../../../trelliskit/rules/json';
import { type Content, type Html, html, type Text } from './html';
import type { Hosts } from './page';
import { listOf } from './values';

const percent = (width: number | undefined) => (width ? html` style="width:${width}%"` : '');

/** A label and its value; further parts follow the value at once, as a unit does. */
export type Cell = readonly [label: Content, ...value: Content[]];

interface RowStyle {
  /** Percent of the line: one for all cells, or one for each. Without it they share the line evenly. */
  width?: number | readonly number[];
  /** "spread": the first cell at the left edge, the last at the right. "bold": bold labels. "strong": bold values. */
  look?: string;
}

/** Dates and times break between the two, not within. */
function wholeDates(value: Content): Content {
  const [, day, time] = /^(\d{4}-\d\d-\d\d)( \S+)?$/.exec(typeof value === 'string' ? value : '') ?? [];
  return day ? html`<span class="short">${day}</span>${time}` : value;
}

/** A line of labelled values. A long value wraps beside its label. */
export const rowOf =
  ({ width, look = '' }: RowStyle) =>
  (...cells: Cell[]): Html =>
    html`<div class="row ${look}">${cells.map(([label, ...value], index) => {
      const own = typeof width === 'object' ? width[index] : width;
      return html`<div class="cell${own ? '' : ' share'}"${own && html` style="--width:${own}%"`}><span>${label}</span><b>${value.map(wholeDates)}</b></div>`;
    })}</div>`;

export const row = rowOf({});
export const halves = rowOf({ width: 49 });
export const thirds = rowOf({ width: 32 });
export const quarters = rowOf({ width: 24 });

export const rule = (look = ''): Html => html`<hr class="${look}">`;

interface TitleStyle {
  /** In root units. */
  size: number;
  left?: Content;
  right?: Content;
  /** Room above, for a mark that is taller than the heading. */
  above?: number;
}

/** A centred heading, with small marks at its ends. */
export const title = (text: Content, { size, left, right, above = 0 }: TitleStyle): Html =>
  html`<h1 class="${(left || right) && 'flanked'}" style="font-size:${size}rem;padding-top:${above}rem">${left && html`<small class="left">${left}</small>`}${text}${
    right && html`<small class="right">${right}</small>`
  }</h1>`;

/** A heading at the left, as the R over the drugs. */
export const heading = (text: Content, size: number): Html =>
  html`<h2 style="font-size:${size}rem">${text}</h2>`;

/** One sheet of a column. */
export const sheet = (...content: Content[]): Html => html`<div class="sheet">${content}</div>`;

/** Keeps its height, in root units, however little it holds. */
export const atLeast = (height: number, ...content: Content[]): Html =>
  html`<div class="least" style="min-height:${height}rem">${content}</div>`;

/** A heading line over a text of the full width. */
export const section = (heading: Content, text: Content, least = 0): Html =>
  atLeast(least, html`<section><h2>${heading}</h2><div>${text}</div></section>`);

/** A text beside its label, as the parts of a medical record stand. */
export const entry = (label: Content, text: Content, look = ''): Html =>
  html`<div class="entry ${look}"><b>${label}</b><div>${text}</div></div>`;

export const note = (text: Content, look = ''): Html => html`<p class="note ${look}">${text}</p>`;

/** Blocks side by side, each with its percent of the width. */
export const columns = (...blocks: [width: number, content: Content][]): Html =>
  html`<div class="columns">${blocks.map(([width, content]) => html`<div${percent(width)}>${content}</div>`)}</div>`;

/** One drawing for each entry of a list, in its order, with its position from 1. */
export const each = <T extends object>(
  list: readonly T[] | undefined,
  draw: (entry: T, position: number) => Content,
): Content[] => listOf(list).map((entry, index) => draw(entry, index + 1));

export type Column<T> = readonly [
  heading: Content,
  cell: (entry: T, position: number) => Content,
  width?: number,
];

interface TableStyle<T> {
  /** Marks a row, as one with an abnormal result. */
  mark?: (entry: T) => string;
  /** Cells of a second line under each entry. */
  below?: (entry: T) => readonly Content[];
  look?: string;
}

type Numbered<T> = readonly [entry: T, position: number];

// Numbers, ranges, units and the shortest words read badly when they break.
const short = /^([^\u2E80-\uFFFF]{1,14}|.{1,4})$/;

const cellOf = (content: Content): Html =>
  html`<td${typeof content !== 'object' && short.test(textOf(content)) && html` class="short"`}>${content}</td>`;

function drawTable<T>(
  rows: readonly Numbered<T>[],
  columns: readonly Column<T>[],
  style: TableStyle<T>,
): Html {
  return html`<table class="list ${style.look}"><thead><tr>${columns.map(
    ([heading, , width]) => html`<th${percent(width)}>${heading}</th>`,
  )}</tr></thead><tbody>${rows.map(([entry, position]) => [
    html`<tr class="${style.mark?.(entry)} ${style.below && 'paired'}">${columns.map(([, cell]) => cellOf(cell(entry, position)))}</tr>`,
    style.below &&
      html`<tr class="below">${style.below(entry).map((text, place) => html`<td colspan="${place ? 4 : 1}">${text}</td>`)}<td colspan="9"></td></tr>`,
  ])}</tbody></table>`;
}

export const table = <T extends object>(
  list: readonly T[] | undefined,
  columns: readonly Column<T>[],
  style: TableStyle<T> = {},
): Html =>
  drawTable(
    listOf(list).map((entry, index) => [entry, index + 1] as const),
    columns,
    style,
  );

/**
 * A list in one table, or in two side by side with running positions: the first holds `first` entries and the second
 * all the rest, however many; with "half" there are always two, as even as can be.
 */
export function splitTable<T extends object>(
  list: readonly T[] | undefined,
  first: number | 'half',
  columns: readonly Column<T>[],
  style: TableStyle<T> = {},
): Html {
  const rows = listOf(list).map((entry, index) => [entry, index + 1] as const);
  const cut = first === 'half' ? Math.ceil(rows.length / 2) : first;
  if (first !== 'half' && rows.length <= cut) return drawTable(rows, columns, style);
  return html`<div class="halves"><div>${drawTable(rows.slice(0, cut), columns, style)}</div><div class="second">${drawTable(
    rows.slice(cut),
    columns,
    style,
  )}</div></div>`;
}

const image = /^(https?:|\/|data:image\/)/i;

/** A picture by its address; nothing where there is none. */
export const picture = (address: Text, width: string): Html | '' =>
  typeof address === 'string' && image.test(address)
    ? html`<img src="${address}" alt="" style="width:${width}">`
    : '';

/** A signature that the platform sends as bare base64. */
export const signature = (base64: Text, type: 'jpg' | 'png'): Html | '' =>
  base64 ? picture(`data:image/${type};base64,${base64}`, '100px') : '';

/** The platform draws barcodes. */
export const barcode = ({ barcodes = '' }: Hosts, text: Text): Html | '' =>
  picture(`${barcodes}/HelpersUrlToBarcode?text=${encodeURIComponent(textOf(text))}`, '30%');
