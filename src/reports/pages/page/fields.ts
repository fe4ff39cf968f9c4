import type { Content } from './html';
import type { TextFieldName } from './report';

type RenderValue<T> = (entry: T, position: number) => Content;

/**
 * Describes what to show beside a label or under a heading. `T` is the report or list item that supplies the data.
 * A value is one of:
 * - a field name, to show that field;
 * - a function, to compute the content from the report or list item;
 * - `[field name, function]`, to show the function's result in the style that the named field has on a phone;
 * - '', to show an empty value, like an unfilled field on a paper form;
 * - `null`, to show only the label and leave no room for a value.
 */
export type ValueSource<T> =
  | TextFieldName<T>
  | ''
  | null
  | RenderValue<T>
  | readonly [fieldName: TextFieldName<T>, renderValue: RenderValue<T>];

export type LabelledFields<T> = { readonly [label: string]: ValueSource<T> };

export interface Cell<T> {
  label: string;
  fieldName?: string | null;
  renderValue: RenderValue<T>;
}

function cellOf<T>(label: string, source: ValueSource<T>): Cell<T> {
  if (typeof source === 'function') return { label, renderValue: source };
  if (source && typeof source === 'object') return { label, fieldName: source[0], renderValue: source[1] };
  return { label, fieldName: source, renderValue: entry => source && (entry[source] as Content) };
}

export const cellsOf = <T>(fields: LabelledFields<T>): Cell<T>[] =>
  Object.entries(fields).map(([label, source]) => cellOf(label, source));
