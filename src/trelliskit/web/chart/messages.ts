import type { callbackFactories } from './page/functions';

/**
 * A placeholder for a callback in a chart option. Options are sent to the chart's web page as JSON, which can't contain
 * functions. The web page replaces the placeholder with the callback that `callbackFactories[pageFunction](argument)`
 * returns.
 */
export interface PageFunction {
  pageFunction: keyof typeof callbackFactories;
  argument: unknown;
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

/** The chart library's option object, restricted to plain data. */
export type ChartOption = { readonly [name: string]: OptionValue };

/** A command from the screen to the chart's web page. */
export interface ChartCommand {
  /**
   * Increases each time the chart switches to another person's data. When the number changes, the web page clears the
   * chart before drawing.
   */
  subjectNumber?: number;
  option?: ChartOption;
  notMerge?: boolean;
  lazyUpdate?: boolean;
  clear?: boolean;
  getImage?: boolean;
}

/** A message from the chart's web page to the screen. */
export interface ChartMessage {
  types: 'ON_PRESS' | 'GET_IMAGE' | 'DRAWN';
  /**
   * The content depends on `types`:
   * - ON_PRESS: the pressed point as JSON.
   * - GET_IMAGE: the chart's image as a data URL.
   * - DRAWN: the `subjectNumber` value of the `ChartCommand` that was drawn.
   */
  payload: string;
}
