import type { functions } from './page/functions';

/** A function of the page, where an option needs one. */
export interface PageFunction {
  pageFunction: keyof typeof functions;
  given: unknown;
}

type OptionValue =
  | string
  | number
  | boolean
  | null
  | undefined
  | PageFunction
  | readonly OptionValue[]
  | { readonly [name: string]: OptionValue };

/** The chart library's own option record, as plain data. */
export type ChartOption = { readonly [name: string]: OptionValue };

/** What the screen asks of the page. */
export interface ChartOrder {
  /** Another turn is about somebody else: what was drawn before goes first. */
  turn?: number;
  option?: ChartOption;
  notMerge?: boolean;
  lazyUpdate?: boolean;
  /** Takes the chart away. */
  clear?: boolean;
  picture?: boolean;
}

/** What the page tells the screen. */
export interface ChartMessage {
  types: 'ON_PRESS' | 'GET_IMAGE' | 'DRAWN';
  /** The pressed point as JSON, the picture as a data address, or the turn whose values are drawn. */
  payload: string;
}
