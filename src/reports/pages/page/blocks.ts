import { fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { type Cell, cellsOf, type LabelledFields } from './fields';
import { type Content, type Html, html, markupOf, type TextValue } from './html';
import { lengthClassOf, textWidthOf } from './length';
import { type BaseUrls, type Part, render } from './page';
import type { ListEntry, ListName, Report } from './report';

/**
 * Returns a `style` attribute that sets the CSS variable `--<name>` to a size, or `false` if `value` is 0 or missing.
 * Most of these variables are read only by paper.css, the layout for wide screens.
 */
export const styleAttribute = (name: string, value: number | undefined, unit = 'rem'): Content =>
  !!value && html` style="--${name}:${value}${unit}"`;

/**
 * Formats a date or timestamp so that the date (YYYY-MM-DD) stays on one line. Also removes fractions of a second.
 * Returns any other value unchanged.
 */
function withUnbrokenDate(value: Content): Content {
  const [, date, time] =
    /^(\d{4}-\d\d-\d\d)( [^\s.]+)?(\.\d+)?$/.exec(typeof value === 'string' ? value : '') ?? [];
  return date ? html`<span class="short">${date}</span>${time}` : value;
}

const itemNumberPattern = /(^|[。；;！!？?：:\s])(?=(\d{1,2}[、.．]|[（(]\d{1,2}[)）])(?!\d))/g;

/** Splits a text with two or more numbered items ("1、…2、…"), so that a phone shows each item on its own line. */
function splitNumberedItems(text: Content): Content {
  if (typeof text !== 'string' || (text.match(itemNumberPattern) ?? []).length < 2) return text;
  const items = text.replace(itemNumberPattern, '$1\0').split('\0');
  return items.map(item => !!item && html`<span class="line">${item}</span>`);
}

interface TitleLabels {
  left?: Part;
  right?: Part;
  /** The font size of the `left` and `right` labels on wide screens, in rem. */
  labelSize?: number;
}

/** Renders a line of the report's title, with optional small labels at its left and right ends. */
export const title =
  (text: Part, size = 0.28, { left, right, labelSize = 0 }: TitleLabels = {}): Part =>
  (report, context) => {
    const labels = { left: render(left, report, context), right: render(right, report, context) };
    const labelElements = Object.entries(labels).map(
      ([side, label]) =>
        markupOf(label) && html`<small class="${side}"${styleAttribute('size', labelSize)}>${label}</small>`,
    );
    // On a phone, only a right-hand label of up to three characters fits in the title's corner. A left-hand label or a
    // longer label sets `hasWideLabels`, which places the labels after the title text.
    const hasWideLabels = markupOf(labels.left) !== '' || markupOf(labels.right).length > 3;
    const spaceAbove = Math.max(0, labelSize - size);
    const titleParts = [render(text, report, context)].flat().map(part => [part, html`<wbr>`]);
    return html`<h1 class="${labelElements.some(Boolean) && 'flanked'} ${hasWideLabels && 'marked'}" style="--size:${size}rem;--above:${spaceAbove}rem">${titleParts}${labelElements}</h1>`;
  };

/** Renders a heading within the report, such as the prescription symbol "R" above the list of drugs. */
export const heading = (text: Content, size?: number): Html =>
  html`<h2${styleAttribute('size', size)}>${text}</h2>`;

export const divider = (className = ''): Html => html`<hr class="${className}">`;

// Fields that are emphasised on a phone because readers look for them first: the patient's name, drug allergies and the
// total price.
const importantFields =
  'patientName name visitPatientName alergyDrugs priceTotal recipeAmount durgTotalAmount'.split(' ');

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
  className?: string;
}

/**
 * Returns the CSS class that keeps a value readable in a narrow cell on wide screens: "whole" prevents wrapping, and
 * "broad" sets a minimum width. Returns `false` for an empty value.
 */
function widthClassOf(value: Content): Content {
  if (textWidthOf(value) === 0) return false;
  return lengthClassOf(value) === 'short' ? 'whole' : 'broad';
}

export function field(label: Content, value: Content, className: Content = '', width?: number): Html {
  return html`<div class="cell ${className} ${widthClassOf(value)}"${styleAttribute('width', width, '%')}><span>${label}</span><b>${withUnbrokenDate(value)}</b></div>`;
}

function cellClassOf({ label, fieldName }: Cell<Report>, cellWidth?: number): string {
  let className = '';
  if (fieldName && importantFields.includes(fieldName)) className += 'key ';
  if (!cellWidth) className += 'share ';
  if (fieldName === null) className += label ? 'alone' : 'gap';
  return className;
}

/** Renders labelled values side by side, wrapping to the next line when they don't fit. */
export function row(fields: LabelledFields<Report>, { width, className = '' }: RowStyle = {}): Part {
  const cells = cellsOf(fields).map((cell, index) => {
    const cellWidth = typeof width === 'object' ? width[index % width.length] : width;
    return { ...cell, cellWidth, className: cellClassOf(cell, cellWidth) };
  });
  return report =>
    html`<div class="row ${className}">${cells.map(cell => field(cell.label, cell.renderValue(report, 0), cell.className, cell.cellWidth))}</div>`;
}

const fieldsOfWidth = (width: number) => (fields: LabelledFields<Report>, className?: string) =>
  row(fields, { width, className });

export const halfWidthFields = fieldsOfWidth(49);
export const thirdWidthFields = fieldsOfWidth(32);
export const quarterWidthFields = fieldsOfWidth(24);

const textSections =
  (className: string) =>
  (fields: LabelledFields<Report>, minHeight?: number): Part =>
  report =>
    cellsOf(fields).map(({ label, renderValue }) => {
      const text = renderValue(report, 0);
      return html`<section class="${(label || text) && className}"${styleAttribute('least', minHeight)}><h2>${label}</h2><div>${splitNumberedItems(text)}</div></section>`;
    });

/**
 * Renders each field as a full-width section, with the field's label as the heading. The optional second argument is
 * each section's minimum height on wide screens, in rem.
 */
export const findings = textSections('');

/** Renders a diagnosis or advice as a full-width section with a heading. Phones highlight the section. */
export const conclusion = textSections('band');

/** Renders each field's text beside its label, as in the sections of a medical record. */
export const labelledTexts = (fields: LabelledFields<Report>): Part => {
  const cells = cellsOf(fields);
  return report => cells.map(({ label, renderValue }) => labelledText(label, renderValue(report, 0)));
};

export const labelledText = (label: Content, text: Content, className = ''): Html =>
  html`<div class="entry ${className}"><b>${label}</b><div>${splitNumberedItems(text)}</div></div>`;

export const note = (text: Content, className = ''): Html =>
  html`<p class="note ${className}">${splitNumberedItems(text)}</p>`;

/**
 * Renders a line with `left` at its left edge and `right` at its right edge. Set `className` to "first" for the first
 * line of a list item. Phones show that line in bold.
 */
export const leftRightLine = (left: Content, right: Content, className = ''): Html =>
  html`<div class="ends ${className}"><span>${left}</span><span>${right}</span></div>`;

const containerOf =
  (wrap: (content: Content) => Content) =>
  (...parts: Part[]): Part =>
  (report, context) =>
    wrap(render(parts, report, context));

/** Renders `parts` with data from a record nested in the report. `findRecord` returns the nested record. */
export const withNestedRecord =
  (findRecord: (report: Report) => Report | undefined, ...parts: Part[]): Part =>
  (report, context) =>
    render(parts, fieldsOf(findRecord(report)), context);

export const sheetHtml = (className: Content, heightRatio: number, content: Content): Html =>
  html`<div class="sheet ${className}" style="--height:${heightRatio * 100}%">${content}</div>`;

/**
 * Renders `parts` on a new sheet of paper, below the previous sheet. On wide screens, the sheet's minimum height is its
 * width multiplied by `heightRatio`.
 */
export const newSheet = (heightRatio: number, ...parts: Part[]): Part =>
  containerOf(content => sheetHtml('bordered', heightRatio, content))(...parts);

export const withDividers = (...parts: Part[]): Part =>
  parts.map((part, index) => [index > 0 && divider(), part]);

/** Highlights key information on a phone, such as dosage instructions or the doctor's conclusion. */
export const highlight = containerOf(
  content => !!markupOf(content) && html`<div class="band">${content}</div>`,
);

/** Renders parts in a box. The box has a thin border on wide screens and no border on phones. */
export const box = containerOf(content => html`<div class="boxed">${content}</div>`);

/** Renders text at a font size of `size` rem on wide screens. Phones ignore the size. */
export const sizedText = (size: number, text: Content): Html =>
  html`<span class="sized"${styleAttribute('size', size)}>${text}</span>`;

/** Wraps parts in a block that is at least `height` rem tall on wide screens. Phones ignore the height. */
export const withMinHeight = (height: number, ...parts: Part[]): Part =>
  containerOf(content => html`<div class="least"${styleAttribute('least', height)}>${content}</div>`)(parts);

const columnsOfClass =
  (className: string) =>
  (...parts: [width: number, part: Part][]): Part =>
    containerOf(content => html`<div class="columns ${className}">${content}</div>`)(
      parts.map(([width, part]) =>
        containerOf(content => html`<div${styleAttribute('width', width, '%')}>${content}</div>`)(part),
      ),
    );

/** Renders parts side by side on wide screens. Each argument is a `[width, part]` pair, with the width in percent. */
export const columns = columnsOfClass('');

/** Works like `columns`, but also draws a vertical line between the columns on wide screens. */
export const linedColumns = columnsOfClass('lined');

/** Calls `renderEntry` to render each entry of the report's list named `listName`. The first entry has `position` 1. */
export const renderEach =
  <Name extends ListName>(
    listName: Name,
    renderEntry: (entry: ListEntry<Name>, position: number) => Content,
  ): Part =>
  report =>
    listOf<ListEntry<Name>>(report[listName]).map((listEntry, index) => renderEntry(listEntry, index + 1));

const imageUrlPattern = /^(https?:|\/|data:image\/)/i;

/** Renders an image from an HTTP URL, an absolute path or an image data URL. Returns '' for any other value. */
export const picture = (url: TextValue, width: string): Html | '' =>
  typeof url === 'string' && imageUrlPattern.test(url)
    ? html`<img src="${url}" alt="" style="width:${width}">`
    : '';

/** Renders an image (a signature or a whole report) that the platform sends as plain base64 or as a data URL. */
export const base64Image = (base64: TextValue, type: 'jpg' | 'png', width = '100px'): Html | '' =>
  textOf(base64) &&
  picture(textOf(base64).startsWith('data:') ? base64 : `data:image/${type};base64,${base64}`, width);

/** Renders `text` as a barcode image. The image comes from the barcode generator at the base URL `barcodes`. */
export const barcode = ({ barcodes: barcodeServerUrl = '' }: BaseUrls, text: TextValue): Html | '' =>
  picture(`${barcodeServerUrl}/HelpersUrlToBarcode?text=${encodeURIComponent(textOf(text))}`, '30%');
