/**
 * Start here to write a report page. A page is the layout that displays one kind of report.
 *
 * `../hospitals.ts` maps each hospital's reports to page names. Each page is exported under its name from a file in
 * `layouts/`. Hospitals with similar reports share a function, so adding a hospital often takes only a line or two.
 *
 * A page describes the hospital's paper form as a list of blocks. A block is a function, such as `title`, that renders
 * one line or section of the form. Screens at least 600 points wide show the paper layout, which looks like the form.
 * Narrower screens automatically show the phone layout, which is a list.
 *
 *     const inspection = (hospital: string): Page => ({
 *       kind: 'examination',
 *       heightRatio: 1.41, // portrait; see `page.ts` for the other page options
 *       body: [
 *         title(hospital),
 *         title(r => [r.reportClass, '检查报告单'], 0.22), // sizes are in rem and apply only to the paper layout
 *         quarterWidthFields({ '姓名：': 'patientName', '性别：': r => sexText(r.sex), '床号：': '' }),
 *         divider(),
 *         findings({ '检查所见：': 'reportImpression' }, 3),
 *         conclusion({ '诊断结果：': 'reportResult' }, 3),
 *         r => r.noteInfo && note(r.noteInfo), // use a function if the content depends on the report
 *       ],
 *     });
 *     export const getSAVIKInspectTmplate = inspection('SAVIK');
 *
 * In a block such as `quarterWidthFields`, each key is a label on the form. The key's value is a field name from
 * `report.ts`, '' for a blank on the form, or a function that receives the report (see `fields.ts` for more). Codes
 * are not translated to words automatically: call a helper from `values.ts`.
 *
 * - Header: `title` (with optional small labels at its ends), `divider`, `heading`.
 * - Rows of fields: `halfWidthFields`, `thirdWidthFields`, `quarterWidthFields`, and `row` for other widths and styles,
 *   including a ruled grid.
 * - Texts: `findings` and `conclusion` (under headings), `labelledTexts` (beside labels), `note`, `leftRightLine`,
 *   `checkbox`.
 * - Lists: `resultsTable` (one or two tables, which can continue over several sheets), `drugList`, `herbGrid`,
 *   `medicineText` for a drug described in text, and `renderEach` for any other list.
 * - Containers: `highlight` for key information, `box`, `columns`, `linedColumns`, `withMinHeight`, and
 *   `withDividers` for parts separated by dividers.
 * - Blocks shared by several hospitals' prescriptions: `prescriptions.ts`, `prescription-forms.ts`.
 * - Images: `picture`, `base64Image`, `barcode`. Watermarks: `hospital-watermarks.ts`.
 *
 * Choose blocks by meaning, not by appearance, because the phone layout depends on the meaning. It highlights
 * conclusions and dosage instructions, and positions each table column according to the column's field.
 * Add a new block if two or more pages need it. If only one page needs some markup, write the markup in that page with
 * the `html` tag, which escapes the report's values.
 *
 * To preview a page: run `npm start` and open /playground/reports/?page=getSAVIKInspectTmplate. Saved changes appear
 * immediately. Check every kind of sample record there, at widths of 375 and 320 points. The samples contain only the
 * fields that `playground/reports/sentFields.ts` lists for the hospital (for an online prescription, `orders.ts`).
 * To test a page: `jest src/reports/pages` renders every page with unusual and missing values, and fails if a hospital
 * sends a field that none of its pages shows; `jest -c e2e/jest.config.js reports` measures every page on phones and a
 * tablet. Both pick up new pages automatically. Add a case to `pages.test.ts` for any page-specific logic, such as a
 * condition, a split or a sum.
 */
export { listOf, matchesCode, numberOf, textOf } from '../../../trelliskit/rules/json';
export * from '../../../trelliskit/rules/medicine';
export { withCents } from '../../../trelliskit/rules/money';
export * from './blocks';
export type { LabelledFields } from './fields';
export * from './hospital-watermarks';
export { type Content, type Html, html, markupOf, sanitizeHtml, type TextValue } from './html';
export type { Page, Part } from './page';
export type {
  CheckupGroup,
  CheckupItem,
  Diagnosis,
  Drug,
  Guidance,
  LabResult,
  RecordItem,
  Report,
} from './report';
export { showPage } from './show';
export * from './tables';
export * from './values';
