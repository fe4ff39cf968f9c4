import type { Content, Text } from './html';
import type { RecordItem, Report } from './records';

/** So that a short report still looks like a sheet of paper: 0.71 lies, 1.41 stands. */
export interface Height {
  ratio: number;
  /** Whose width counts: the sheet's own, the page's, nine tenths of it, or that of each sheet in a column. */
  of?: 'page' | 'page90' | 'each';
  /** Cut there instead of growing with the report. */
  fixed?: boolean;
}

export interface Mark {
  /** A text repeated under the page, over the logo if there is one (a path on the file host). */
  text?: Text;
  logo?: string;
  /** Repeated under the whole page, not the sheet alone. */
  through?: boolean;
  /** A picture over the whole window (a path on the file host), with the notice of what such a report is worth. */
  picture?: string;
  notice?: boolean;
}

/** Where pages find pictures. */
export interface Hosts {
  files?: string;
  barcodes?: string;
}

/** What the app writes into a page's head before the page draws itself. */
interface Frame {
  /** Name of the document. */
  title: string;
  /** How far the web view zooms out at first: to half unless said otherwise. */
  viewport?: 'structured' | 'physical' | 'internet';
  /** Size of a root unit: 100 px on a page of 750, in proportion down to 40 px, unless said otherwise. */
  root?: 'to30' | 'large' | 'fixed' | 'application' | 'none';
  /** One bordered sheet, a column of them, or an open one as wide as the page or of a width of its own. */
  sheet: 'bordered' | 'column' | 'open' | 'open px900' | 'open px900 framed' | 'open px800' | 'open px700';
  /** Size of the text in root units. */
  text: number;
}

export interface PageFacts extends Frame {
  family: string;
  takes: Page['takes'];
}

interface PageOf<Shape extends string, Payload> extends Frame {
  /** Shape of the payload. */
  takes: Shape;
  height?: Height | ((payload: Payload) => Height | undefined);
  mark?: ((payload: Payload) => Mark) | undefined;
  draw(payload: Payload, hosts: Hosts): Content;
}

/** Pages take a report, from the whole answer or its data; copies of it with a slice of its list each; or texts. */
export type Page =
  | PageOf<'response' | 'data', Report>
  | PageOf<'drugPages' | 'itemPages', readonly Report[]>
  | PageOf<'recordItems', readonly RecordItem[]>;

export type AnyPage = PageOf<string, never>;
