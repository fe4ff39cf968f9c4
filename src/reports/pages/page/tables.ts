import { fieldsOf, listOf, textOf } from '../../../trelliskit/rules/json';
import { decoctionOf, herbWeight, isHerbal } from '../../../trelliskit/rules/medicine';
import { band, field, given } from './blocks';
import { type Cell, cellsOf, type Labelled, type Value } from './fields';
import { type Content, type Html, html, markupOf } from './html';
import { lengthOf, widthOf } from './length';
import type { Part } from './page';
import type { Drug, Entry, Field, ListName } from './records';
import { hint, isHint } from './values';

/** Maps each column heading to the value that the column shows. The value "position" shows the row number. */
type Columns<T> = { readonly [heading: string]: Value<T> | 'position' };

interface TableStyle<T> {
  /** Width of each column in percent. */
  widths?: readonly number[];
  /**
   * Splits the rows between two tables, shown side by side on wide screens. A number sets the maximum number of rows in
   * the first table. "half" divides the rows evenly.
   */
  split?: number | 'half';
  /** Whether row numbers continue from the report's previous page instead of restarting at 1. */
  runOn?: boolean;
  /** Fields shown in a second row below each entry. */
  below?: Labelled<T>;
  /** Returns the colour of an entry's row: "red", "green", or "" for the default colour. */
  colour?: (entry: T) => string;
  /** The table's appearance. "ruled" draws a border around every cell. "headed" uses large headings. */
  look?: string;
}

/**
 * Assigns a role to each column. A role is the CSS class that positions the column on a phone screen. The key is the
 * name of the field that the column shows, or 'position' for the row number.
 */
type Roles<T> = { readonly [About in Field<T> | 'position']?: string };

interface Column<T> extends Cell<T> {
  role: string;
  width: number | undefined;
}

function columnsOf<T>(columns: Columns<T>, roles: Roles<T>, widths: readonly number[] = []): Column<T>[] {
  const cells = cellsOf(columns as Labelled<T>);
  const known = cells.map(({ about }) => (about === '' ? 'blank' : (roles[about as Field<T>] ?? 'more')));
  const takes = known.filter(role => role === 'take').length;
  return cells.map((cell, index) => {
    let role = known[index] as string;
    const isFirst = known.indexOf(role) === index;
    if (role === 'take') {
      const isLast = known.lastIndexOf(role) === index;
      if (known.slice(0, index).filter(before => before === 'take').length % 2) role += ' right';
      role += `${isFirst ? ' first' : ''}${isLast ? ` last${takes % 2 ? ' odd' : ''}` : ''}`;
    } else if (role !== 'blank' && !isFirst) {
      // An earlier column already has this role, so this column gets the default role, "more".
      role = 'more';
    }
    const show = cell.about === 'position' ? (_: T, position: number) => position : cell.show;
    return { ...cell, show, role, width: widths[index] };
  });
}

/**
 * The width available for a lab result's code, range and unit, which share one line on the smallest phone. Measured in
 * Latin characters, with a Chinese character counting as two.
 */
const SECOND_LINE = 27;
/** The width available for a herb's name and amount when the smallest phone shows two herbs per line. */
const HERB = 14;

function lineOf<T>(entry: T, position: number, columns: Column<T>[], { colour, below }: TableStyle<T>): Html {
  const { tips } = fieldsOf(entry);
  // `tips` holds the flag of an abnormal result, such as "↑". If the table has no flag column (role "tip"), show the
  // flag after the result's value.
  const mark = columns.every(({ role }) => role !== 'tip') && hint(tips);
  const drawn = columns.map(({ label, role, show }) => {
    const own = show(entry, position);
    const content = mark && role === 'value' ? [own, ' ', mark] : own;
    return { label, role, content, length: lengthOf(content) };
  });
  const worded = drawn.some(({ role, length }) => length === 'long' && /value|take/.test(role));
  const second = drawn.filter(({ role }) => /code|range|unit/.test(role));
  const crowded = second.reduce((sum, { content }) => sum + widthOf(content), 0) > SECOND_LINE;
  const cells = drawn.map(({ label, role, content, length }) => {
    const told = /more|take/.test(role) && html` data-label="${label}"`;
    return html`<td class="${role} ${length}${crowded && role === 'range' && ' long'}"${told}>${content}</td>`;
  });
  return html`<tr class="${isHint(textOf(tips)) && 'hinted'} ${worded && 'worded'} ${below && 'paired'} ${colour?.(entry)}">${cells}</tr>${
    below &&
    html`<tr class="below">${cellsOf(below).map(({ label, show }) => html`<td>${field(label, show(entry, position))}</td>`)}<td colspan="9"></td></tr>`
  }`;
}

const tableOf =
  <Name extends ListName>(list: Name, kind: string, roles: Roles<Entry<Name>>) =>
  (columns: Columns<Entry<Name>>, style: TableStyle<Entry<Name>> = {}): Part => {
    const { widths, split, runOn, look } = style;
    const all = columnsOf(columns, roles, widths);
    const takes = all.filter(({ role }) => role.startsWith('take')).length;
    const head = all.map(
      ({ label, role, width }) => html`<th class="${role}"${given('width', width, '%')}>${label}</th>`,
    );
    const table = (lines: Html[]) =>
      html`<table class="list ${kind} ${look}"${given('take', takes && 60 / takes, '')}><thead><tr>${head}</tr></thead><tbody>${lines}</tbody></table>`;

    return (report, { before }) => {
      const start = runOn ? before : 0;
      const lines = listOf<Entry<Name>>(report[list]).map((entry, index) =>
        lineOf(entry, start + index + 1, all, style),
      );
      const cut = split === 'half' ? Math.ceil(lines.length / 2) : (split ?? lines.length);
      return split === 'half' || lines.length > cut
        ? html`<div class="split">${table(lines.slice(0, cut))}${table(lines.slice(cut))}</div>`
        : table(lines);
    };
  };

/** Renders the results of a laboratory report as a table. */
export const results = tableOf('inspectItems', 'results', {
  position: 'no',
  projectName: 'name',
  englishName: 'code',
  resultValue: 'value',
  tips: 'tip',
  rangeValue: 'range',
  unit: 'unit',
});

/**
 * Renders a prescription's drugs as a table, even if the prescription is herbal. To show herbs as a list instead, use
 * the `drugs` function below.
 */
export const drugTable = tableOf('drugs', 'drugs', {
  drugName: 'name',
  dose: 'take',
  drugFrequency: 'take',
  medicationDays: 'take',
  drugDays: 'take',
  drugUsage: 'take',
});

/** Renders one drug as text: its name, amount and dosage instructions. */
export const medicine = (name: Content, amount: Content, take: Content, look = ''): Html =>
  html`<div class="medicine ${look}"><b>${name}</b> <span>${amount}</span>${markupOf(take) && html`<div class="take">${take}</div>`}</div>`;

/** The instructions for a whole herbal prescription, such as the number of doses and how to prepare them. */
export const decoction: Part = r => band(decoctionOf(r, r.drugs ?? []).join('，'));

interface HerbStyle {
  /** The number of herbs on each line on wide screens. */
  perLine?: number;
  /** Splits the herbs into two columns. Given the total number of herbs, returns how many go in the first column. */
  first?: (count: number) => number;
  /** The content below the herbs. Defaults to `decoction`, which shows the prescription's instructions. */
  below?: Part;
}

/** Renders herbs in a grid, each with its name, amount and instructions. */
export const herbs =
  (
    show: (herb: Drug, position: number) => [name: Content, amount: Content, mark?: Content],
    { perLine = 4, first, below = decoction }: HerbStyle = {},
  ): Part =>
  ({ drugs = [] }) => {
    const all = drugs.map((herb, index) => {
      const [name, amount, mark] = show(herb, index + 1);
      const own = [herb.ownUsage, mark];
      const length = perLine < 3 || widthOf([name, amount]) > HERB ? 'long' : 'short';
      return html`<div class="herb ${length}">${name} <b>${amount}</b>${markupOf(own) && html`<small>${own}</small>`}</div>`;
    });
    const block = (some: Html[]) =>
      html`<div class="herbs"${given('width', first ? 100 : 100 / perLine, '%')}>${some}</div>`;
    const cut = first?.(all.length) ?? all.length;
    const drawn =
      cut < all.length
        ? html`<div class="split">${block(all.slice(0, cut))}${block(all.slice(cut))}</div>`
        : block(all);
    return [drawn, below];
  };

/** The standard herb list: each herb's name and weight. */
export const herbal: Part = herbs(herb => [herb.drugName, herbWeight(herb)]);

/**
 * Renders a herbal prescription as a list, and any other prescription as a table. The table is not used for herbs,
 * because its "single dose" heading would be misleading for them.
 */
export const drugs = (columns: Columns<Drug>, style: TableStyle<Drug> = {}): Part => {
  const table = drugTable(columns, style);
  const [name, ...all] = cellsOf({ ...columns, ...style.below } as Labelled<Drug>);
  // The columns whose values appear below each herb's name and amount.
  const others = all.filter(({ about }) => !/^dose|Frequency|Days|Usage/.test(textOf(about)));
  const facts = (herb: Drug) =>
    others.map(
      ({ label, show }) =>
        markupOf(show(herb, 0)) && html`<span>${label.replace('：', '')} ${show(herb, 0)}</span>`,
    );
  const weighed = herbs(
    herb => [name?.show(herb, 0), herb.dose, html`<div class="facts">${facts(herb)}</div>`],
    { perLine: 2 },
  );
  return r => (isHerbal(r) ? weighed : table);
};
