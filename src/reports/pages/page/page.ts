import type { PrescriptionSource } from '../../../trelliskit/rules/medicine';
import type { Content, TextValue } from './html';
import type { Report } from './report';

/** Kinds of report, each with its default document title. */
export const defaultTitles = {
  laboratory: '检验',
  examination: '检查',
  ultrasound: '超声',
  pathology: '病理',
  prescription: '处方',
  herbs: '处方',
  record: '门诊病历',
  checkup: '体检报告详情',
  /** A prescription from an online consultation. */
  order: '原始处方',
  /** A form from an online consultation that requests tests or examinations. */
  request: '申请单详情',
} as const;

export type ReportKind = keyof typeof defaultTitles;

/** Base URLs of the servers that pages load images from. */
export interface BaseUrls {
  files?: string;
  barcodes?: string;
}

export interface SheetContext {
  /** The current sheet's number, starting at 1. */
  sheetNumber: number;
  sheetCount: number;
  /** Number of results or drugs on the preceding sheets. */
  previousRowCount: number;
  baseUrls: BaseUrls;
}

/** Content for a report sheet. A part is fixed text or markup, a function that returns a part, or a list of parts. */
export type Part = Content | ((report: Report, context: SheetContext) => Part) | readonly Part[];

export function render(part: Part, report: Report, context: SheetContext): Content {
  if (typeof part === 'function') return render(part(report, context), report, context);
  return Array.isArray(part) ? part.map(innerPart => render(innerPart, report, context)) : (part as Content);
}

export interface Watermark {
  /** The text of the tiled watermark. */
  text?: TextValue;
  /** The file server path of an image that is drawn behind `text`. */
  logo?: string;
  /** If true, the watermark is tiled across the whole web page. Otherwise, it appears only on the report's sheets. */
  coversPage?: boolean;
  /** The file server path of a watermark image that covers the whole window. */
  picture?: string;
  /** If true, `picture` is shown at full opacity, with a "for reference only" disclaimer at the window's bottom. */
  hasDisclaimer?: boolean;
}

/** Settings for the HTML document that contains a report. */
interface DocumentSettings {
  kind: ReportKind;
  /** Document title. Defaults to the title of the page's `kind`. */
  title?: string;
  /** Selects the web view's initial zoom from the presets in `../head.ts`. If omitted, the initial scale is 0.5. */
  viewport?: 'structured' | 'physical' | 'internet';
  /** The number of pixels per rem on wide screens. Defaults to 100. */
  rootFontSize?: number;
  /** The base font size on wide screens, in rem. Defaults to 0.12. */
  fontSize?: number;
  /**
   * Set to "recordItems" if the page's data is a list of label-text pairs instead of a report. For example, the medical
   * record of an online consultation arrives as such a list.
   */
  payloadType?: 'recordItems';
}

export interface PageMetadata extends DocumentSettings {
  /** The name of the file in `layouts/` that exports the page, without its extension. */
  layout: string;
}

/**
 * One report page. Despite their names, exports such as `getQUNORExamTemplate` and `inspectPOLEV` are `Page` objects,
 * not functions.
 */
export interface Page extends DocumentSettings {
  /**
   * The CSS classes that style the sheet on wide screens. If omitted, the sheet has a light grey border.
   * - "open": no border, and a default maximum width of 900 pixels
   * - "px700", "px800", "px900": the maximum width in pixels
   * - "framed": a dark border
   */
  sheetClassName?: 'open' | 'open px900' | 'open px900 framed' | 'open px800' | 'open px700';
  /**
   * Selects the field names from which a drug's dose unit and number of doses are read. Some hospitals use their own
   * names for these fields. The default, 'report', selects the standard names.
   */
  prescriptionSource?: PrescriptionSource;
  /**
   * The sheet's minimum height on wide screens, as a multiple of its width. This keeps a short report in the shape of a
   * sheet of paper. Use 0.71 (the default) for landscape and 1.41 for portrait.
   */
  heightRatio?: number;
  watermark?: Watermark | ((report: Report) => Watermark);
  /** Returns the sheet's background colour, or `false` for white. Some classes of drug are prescribed on pink paper. */
  paperColour?: (report: Report) => 'pink' | false;
  body: Part;
  /** Content shown below the sheet, outside its border. */
  belowSheet?: Part;
}
