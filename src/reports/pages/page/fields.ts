import type { Content } from './html';
import type { Field } from './records';

type Show<T> = (entry: T, position: number) => Content;

/**
 * The value shown beside a label or under a heading. It can be:
 * - the name of a field of `T`, which is a report or a list item;
 * - a function that receives the report or list item and returns the content;
 * - a field name and a function, as in `['projectName', item => [item.englishName, item.projectName]]`. The function
 *   returns the content, and the field name selects the styling on a phone;
 * - '', for a value that is left blank on the form;
 * - `null`, for a label without a value.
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
