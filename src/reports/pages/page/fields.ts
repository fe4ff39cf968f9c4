import type { Content } from './html';
import type { Field } from './records';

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
export type Value<T> =
  Field<T> | '' | null | RenderValue<T> | readonly [fieldName: Field<T>, renderValue: RenderValue<T>];

export type LabelledFields<T> = { readonly [label: string]: Value<T> };

export interface Cell<T> {
  label: string;
  fieldName?: string | null;
  renderValue: RenderValue<T>;
}

function cellOf<T>(label: string, value: Value<T>): Cell<T> {
  if (typeof value === 'function') return { label, renderValue: value };
  if (value && typeof value === 'object') return { label, fieldName: value[0], renderValue: value[1] };
  return { label, fieldName: value, renderValue: entry => value && (entry[value] as Content) };
}

export const cellsOf = <T>(fields: LabelledFields<T>): Cell<T>[] =>
  Object.entries(fields).map(([label, value]) => cellOf(label, value));
