import type { Content } from './html';
import type { Field } from './records';

type Show<T> = (entry: T, position: number) => Content;

/**
 * Describes what to show beside a label or under a heading. `T` is the report or list item that supplies the data.
 * A value is one of:
 * - a field name, to show that field;
 * - a function, to compute the content from the report or list item;
 * - `[field name, function]`, to show the function's result in the style that the named field has on a phone;
 * - '', to show an empty value, like an unfilled field on a paper form;
 * - `null`, to show only the label and leave no room for a value.
 */
export type Value<T> = Field<T> | '' | null | Show<T> | readonly [about: Field<T>, show: Show<T>];

export type Labelled<T> = { readonly [label: string]: Value<T> };

export interface Cell<T> {
  label: string;
  about?: string | null;
  show: Show<T>;
}

function cellOf<T>(label: string, value: Value<T>): Cell<T> {
  if (typeof value === 'function') return { label, show: value };
  if (value && typeof value === 'object') return { label, about: value[0], show: value[1] };
  return { label, about: value, show: entry => value && (entry[value] as Content) };
}

export const cellsOf = <T>(fields: Labelled<T>): Cell<T>[] =>
  Object.entries(fields).map(([label, value]) => cellOf(label, value));
