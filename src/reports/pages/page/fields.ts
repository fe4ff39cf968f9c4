import type { Content } from './html';
import type { Field } from './records';

type Show<T> = (entry: T, position: number) => Content;

/**
 * The value shown beside a label or under a heading. One of:
 * - A field name, or a function of the entry.
 * - A field name paired with a function: `['projectName', item => [item.englishName, item.projectName]]`. The function
 * supplies the content. The field name selects the position and emphasis on a phone.
 * - '', for a value that is left blank on the form.
 * - `null`, for a label that is standalone text.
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
