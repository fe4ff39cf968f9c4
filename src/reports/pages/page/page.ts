import type { Prescriber } from '../../../trelliskit/rules/medicine';
import type { Content, Text } from './html';
import type { Report } from './records';

/** Kinds of report, with what their documents are called unless a page says otherwise. */
export const kinds = {
  laboratory: '检验',
  examination: '检查',
  ultrasound: '超声',
  pathology: '病理',
  prescription: '处方',
  herbs: '处方',
  record: '门诊病历',
  checkup: '体检报告详情',
  /** Of the internet hospital: what its doctor prescribes, or which tests he asks for. */
  order: '原始处方',
  request: '申请单详情',
} as const;

export type Kind = keyof typeof kinds;

/** Where pages find pictures. */
export interface Hosts {
  files?: string;
  barcodes?: string;
}

export interface Place {
  /** Number of the sheet, from 1, and of how many. */
  sheet: number;
  sheets: number;
  /** Results or drugs on the sheets before it. */
  before: number;
  hosts: Hosts;
}

/** A piece of a sheet: text or markup as it stands, or what a function makes of the report. */
export type Part = Content | ((report: Report, place: Place) => Part) | readonly Part[];

export function draw(part: Part, report: Report, place: Place): Content {
  if (typeof part === 'function') return draw(part(report, place), report, place);
  return Array.isArray(part) ? part.map(inner => draw(inner, report, place)) : (part as Content);
}

export interface Mark {
  /** A text repeated under the sheets, over the logo if there is one (a path on the file host). */
  text?: Text;
  logo?: string;
  /** Repeated under the whole page, not the sheets alone. */
  through?: boolean;
  /** A picture over the whole window (a path on the file host), with the notice of what such a report is worth. */
  picture?: string;
  notice?: boolean;
}

/** What the app writes into a page's head before the page draws itself. */
interface Frame {
  kind: Kind;
  /** Name of the document, where it isn't that of its kind. */
  title?: string;
  /** How far the web view zooms out at first: to half unless said otherwise. */
  viewport?: 'structured' | 'physical' | 'internet';
  /** Pixels of a root unit on the paper: 100 unless said otherwise. */
  root?: number;
  /** Size of the text in root units: 0.12 unless said otherwise. */
  text?: number;
  /** What is sent: reports unless said otherwise. "recordItems" are the texts of an internet hospital's record. */
  takes?: 'recordItems';
}

export interface PageFacts extends Frame {
  layout: string;
}

export interface Page extends Frame {
  /** A bordered sheet unless said otherwise, or an open one: as wide as the page, or of a width of its own. */
  sheet?: 'open' | 'open px900' | 'open px900 framed' | 'open px800' | 'open px700';
  /** Whose names its medicines have: a hospital's own report unless said otherwise. */
  prescriber?: Prescriber;
  /** A short report still looks like paper: so many times as high as wide. 0.71 lies (and is usual), 1.41 stands. */
  height?: number;
  mark?: Mark | ((report: Report) => Mark);
  /** The colour of the paper, where a kind of drug has one. */
  paper?: (report: Report) => 'pink' | false;
  body: Part;
  /** What stands below the sheet, outside of it. */
  below?: Part;
}
