import { listOf, textOf } from '../../../trelliskit/rules/json';
import { decoctionInstructionsOf, herbWeightText, isHerbal } from '../../../trelliskit/rules/medicine';
import { field, highlight, styleAttribute } from './blocks';
import { type Cell, cellsOf, type LabelledFields, type ValueSource } from './fields';
import { type Content, type Html, html, markupOf } from './html';
import { lengthClassOf, textWidthOf } from './length';
import type { Part } from './page';
import type { Drug, ListEntry, ListName, TextFieldName } from './report';

/** Maps each column heading to the value that the column shows. The value "position" shows the row number. */
type Columns<T> = { readonly [heading: string]: ValueSource<T> | 'position' };

interface TableStyle<T> {
  /** Width of each column in percent. */
  widths?: readonly number[];
  /**
   * Splits the rows between two tables, shown side by side on wide screens. A number sets the maximum number of rows in
   * the first table. "half" divides the rows evenly.
   */
  firstTableRowCount?: number | 'half';
  /** Whether row numbers continue from the report's previous sheet instead of restarting at 1. */
  continuesNumbering?: boolean;
  /** Fields shown in a second row below each entry. */
  secondRowFields?: LabelledFields<T>;
  /** Returns the colour of an entry's row: "red", "green", or "" for the default colour. */
  rowColourOf?: (entry: T) => string;
  /** The table's appearance. "ruled" draws a border around every cell. "headed" uses large headings. */
  className?: string;
}

/**
 * Assigns a role to each column. A role is the CSS class that positions the column on a phone screen. The key is the
 * name of the field that the column shows, or 'position' for the row number.
 */
type Roles<T> = { readonly [FieldName in TextFieldName<T> | 'position']?: string };

interface Column<T> extends Cell<T> {
  role: string;
  width: number | undefined;
}

/**
 * Returns the CSS classes of a table's dosage column. The phone layout uses them to position the column. `dosageIndex`
 * counts only the dosage columns.
 */
function dosageRoleAt(dosageIndex: number, dosageColumnCount: number): string {
  const classes = ['take'];
  if (dosageIndex % 2 === 1) classes.push('right');
  if (dosageIndex === 0) classes.push('first');
  if (dosageIndex === dosageColumnCount - 1) {
    classes.push('last');
    if (dosageColumnCount % 2 === 1) classes.push('odd');
  }
  return classes.join(' ');
}

function columnsOf<T>(columns: Columns<T>, roles: Roles<T>, widths: readonly number[] = []): Column<T>[] {
  const cells = cellsOf(columns as LabelledFields<T>);
  const columnRoles = cells.map(({ fieldName }) =>
    fieldName === '' ? 'blank' : (roles[fieldName as TextFieldName<T>] ?? 'more'),
  );
  const dosageColumnCount = columnRoles.filter(role => role === 'take').length;
  const roleAt = (index: number): string => {
    const role = columnRoles[index] as string;
    const previousSameRoleCount = columnRoles
      .slice(0, index)
      .filter(previousRole => previousRole === role).length;
    if (role === 'take') return dosageRoleAt(previousSameRoleCount, dosageColumnCount);
    // If an earlier column already has this role, this column gets the default role, "more".
    return role === 'blank' || previousSameRoleCount === 0 ? role : 'more';
  };
  return cells.map((cell, index) => {
    const renderValue =
      cell.fieldName === 'position' ? (_: T, position: number) => position : cell.renderValue;
    return { ...cell, renderValue, role: roleAt(index), width: widths[index] };
  });
}

/**
 * The width available for a lab result's code, range and unit, which share one line on the smallest phone. Measured in
 * Latin characters, with a Chinese character counting as two.
 */
const SECOND_LINE_WIDTH = 27;
/** The width available for a herb's name and amount when the smallest phone shows two herbs per line. */
const HERB_WIDTH = 14;

function renderTableRow<T>(
  entry: T,
  position: number,
  columns: Column<T>[],
  { rowColourOf, secondRowFields }: TableStyle<T>,
): Html {
  const renderedCells = columns.map(({ label, role, renderValue }) => {
    const content = renderValue(entry, position);
    return { label, role, content, lengthClass: lengthClassOf(content) };
  });
  const hasLongText = renderedCells.some(
    ({ role, lengthClass }) => lengthClass === 'long' && /value|take/.test(role),
  );
  const widthOf = (columnRole: string) =>
    textWidthOf(renderedCells.find(({ role }) => role === columnRole)?.content);
  // The unit is below the result, in a column that is as wide as the wider of the two. The result has a larger font.
  const resultWidth = hasLongText ? 0 : widthOf('value') * 1.2;
  const isSecondLineTooWide =
    widthOf('code') + widthOf('range') + Math.max(widthOf('unit'), resultWidth) > SECOND_LINE_WIDTH;
  const cells = renderedCells.map(({ label, role, content, lengthClass }) => {
    const labelAttribute = /more|take/.test(role) && html` data-label="${label}"`;
    return html`<td class="${role} ${lengthClass}${isSecondLineTooWide && role === 'range' && ' long'}"${labelAttribute}>${content}</td>`;
  });
  const tableRow = html`<tr class="${hasLongText && 'worded'} ${secondRowFields && 'paired'} ${rowColourOf?.(entry)}">${cells}</tr>`;
  if (!secondRowFields) return tableRow;
  const secondRowCells = cellsOf(secondRowFields).map(
    ({ label, renderValue }) => html`<td>${field(label, renderValue(entry, position))}</td>`,
  );
  return html`${tableRow}<tr class="below">${secondRowCells}<td colspan="9"></td></tr>`;
}

const createTableFactory =
  <Name extends ListName>(listName: Name, tableClass: string, roles: Roles<ListEntry<Name>>) =>
  (columns: Columns<ListEntry<Name>>, style: TableStyle<ListEntry<Name>> = {}): Part => {
    const { widths, firstTableRowCount, continuesNumbering, className } = style;
    const allColumns = columnsOf(columns, roles, widths);
    const dosageColumnCount = allColumns.filter(({ role }) => role.startsWith('take')).length;
    const headerCells = allColumns.map(
      ({ label, role, width }) =>
        html`<th class="${role}"${styleAttribute('width', width, '%')}>${label}</th>`,
    );
    const renderTable = (tableRows: Html[]) =>
      html`<table class="list ${tableClass} ${className}"${styleAttribute('take', dosageColumnCount && 60 / dosageColumnCount, '')}><thead><tr>${headerCells}</tr></thead><tbody>${tableRows}</tbody></table>`;
    const renderSplitTable = (tableRows: Html[], splitIndex: number) =>
      html`<div class="split">${renderTable(tableRows.slice(0, splitIndex))}${renderTable(tableRows.slice(splitIndex))}</div>`;

    return (report, { previousRowCount }) => {
      const firstIndex = continuesNumbering ? previousRowCount : 0;
      const rows = listOf<ListEntry<Name>>(report[listName]).map((entry, index) =>
        renderTableRow(entry, firstIndex + index + 1, allColumns, style),
      );
      if (firstTableRowCount === 'half') return renderSplitTable(rows, Math.ceil(rows.length / 2));
      if (firstTableRowCount !== undefined && rows.length > firstTableRowCount)
        return renderSplitTable(rows, firstTableRowCount);
      return renderTable(rows);
    };
  };

export const resultsTable = createTableFactory('inspectItems', 'results', {
  position: 'no',
  projectName: 'name',
  englishName: 'code',
  resultValue: 'value',
  tips: 'tip',
  rangeValue: 'range',
  unit: 'unit',
});

/**
 * Renders a prescription's drugs as a table, even if the prescription is herbal. To show herbs in a grid instead, use
 * `drugList`.
 */
export const drugTable = createTableFactory('drugs', 'drugs', {
  drugName: 'name',
  dose: 'take',
  drugFrequency: 'take',
  medicationDays: 'take',
  drugDays: 'take',
  drugUsage: 'take',
});

export const medicineText = (name: Content, amount: Content, dosage: Content, className = ''): Html =>
  html`<div class="medicine ${className}"><b>${name}</b> <span>${amount}</span>${markupOf(dosage) && html`<div class="take">${dosage}</div>`}</div>`;

/** The instructions for a whole herbal prescription, such as the number of doses and how to prepare them. */
export const decoctionInstructions: Part = r =>
  highlight(decoctionInstructionsOf(r, r.drugs ?? []).join('，'));

interface HerbGridStyle {
  /** The number of herbs on each line on wide screens. */
  herbsPerLine?: number;
  /** Splits the herbs into two columns. Given the total number of herbs, returns how many go in the first column. */
  firstColumnSizeFor?: (count: number) => number;
  /** The content below the herbs. Defaults to `decoctionInstructions`, which shows the prescription's instructions. */
  instructionsBelow?: Part;
}

/** Renders herbs in a grid, each with its name, amount and instructions. */
export const herbGrid =
  (
    renderHerb: (herb: Drug, position: number) => [name: Content, amount: Content, smallPrint?: Content],
    { herbsPerLine = 4, firstColumnSizeFor, instructionsBelow = decoctionInstructions }: HerbGridStyle = {},
  ): Part =>
  ({ drugs = [] }) => {
    const herbElements = drugs.map((herb, index) => {
      const [name, amount, smallPrint] = renderHerb(herb, index + 1);
      const instructions = [herb.ownUsage, smallPrint];
      const lengthClass = herbsPerLine < 3 || textWidthOf([name, amount]) > HERB_WIDTH ? 'long' : 'short';
      return html`<div class="herb ${lengthClass}">${name} <b>${amount}</b>${markupOf(instructions) && html`<small>${instructions}</small>`}</div>`;
    });
    const renderColumn = (columnHerbs: Html[]) =>
      html`<div class="herbs"${styleAttribute('width', firstColumnSizeFor ? 100 : 100 / herbsPerLine, '%')}>${columnHerbs}</div>`;
    const firstColumnSize = firstColumnSizeFor?.(herbElements.length) ?? herbElements.length;
    const grid =
      firstColumnSize < herbElements.length
        ? html`<div class="split">${renderColumn(herbElements.slice(0, firstColumnSize))}${renderColumn(herbElements.slice(firstColumnSize))}</div>`
        : renderColumn(herbElements);
    return [grid, instructionsBelow];
  };

/** The standard herb grid: each herb's name and weight. */
export const standardHerbGrid: Part = herbGrid(herb => [herb.drugName, herbWeightText(herb)]);

/**
 * Renders a prescription's drugs as a table. The herbs of a herbal prescription are shown in a grid (`herbGrid`)
 * instead, because a table heading such as "单次剂量" (single dose) would be wrong for a herb's weight per day.
 */
export const drugList = (columns: Columns<Drug>, style: TableStyle<Drug> = {}): Part => {
  const table = drugTable(columns, style);
  const [nameColumn, ...otherColumns] = cellsOf({
    ...columns,
    ...style.secondRowFields,
  } as LabelledFields<Drug>) as [Cell<Drug>, ...Cell<Drug>[]];
  const herbsWithDetails = herbGrid(
    herb => [
      nameColumn.renderValue(herb, 0),
      herb.dose,
      html`<div class="facts">${otherColumns.map(({ label, fieldName, renderValue }) => {
        // Omit the dose and the instructions, because the grid shows them beside and below the herbs. But show a
        // frequency that is only a number, because the instructions omit it.
        const value =
          fieldName === 'drugFrequency'
            ? Number(herb.drugFrequency) > 0 && herb.drugFrequency
            : !/^dose|Days|Usage/.test(textOf(fieldName)) && renderValue(herb, 0);
        return markupOf(value) && html`<span>${label.replace('：', '')} ${value}</span>`;
      })}</div>`,
    ],
    { herbsPerLine: 2 },
  );
  return r => (isHerbal(r) ? herbsWithDetails : table);
};
