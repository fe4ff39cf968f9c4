/**
 * Where to start with a report page.
 *
 * Hospitals know their pages by name (`../hospitals.ts`). A page is an export of that name in `layouts/`: one file for
 * each layout, with what its hospitals do differently as data, so that one more hospital is a line or two. A page says
 * what stands on the hospital's paper form, one call for each line of it. A phone folds the same sheet into a list by
 * itself; from 600 points on, the paper's own layout stands.
 *
 *     const inspection = (hospital: string): Page => ({
 *       kind: 'examination',
 *       height: 1.41, // stands upright; what else a page can say of its frame: `page.ts`
 *       body: [
 *         title(hospital),
 *         title(r => [r.reportClass, '检查报告单'], 0.22), // sizes are in root units, and for the paper alone
 *         quarters({ '姓名：': 'patientName', '性别：': r => sex(r.sex), '床号：': '', '科室：': 'visitDept' }),
 *         rule(),
 *         findings({ '检查所见：': 'reportImpression' }, 3),
 *         conclusion({ '诊断结果：': 'reportResult' }, 3),
 *         r => r.noteInfo && note(r.noteInfo), // a part may be a function of the report
 *       ],
 *     });
 *     export const getSAVIKInspectTmplate = inspection('SAVIK');
 *
 * Left of a colon stands the paper's text, right of it the value: a field of `records.ts` by its name, '' where the
 * paper stays blank, or what a function makes of the report (`fields.ts` tells the rest). Codes become words only
 * where the hospital's page has words for them: `values.ts`.
 *
 * - Head: `title`, with small marks at its ends. `rule`, `heading`.
 * - Lines of fields: `halves`, `thirds`, `quarters`, and `row` for all other widths and looks, a ruled grid too.
 * - Texts: `findings` and `conclusion` under their headings, `entries` beside their labels, `note`, `ends`, `tick`.
 * - Lists: `results` and `drugs` as tables, in one or two, which can run on over several sheets; `herbs`; `medicine`
 *   for drugs told in words; `each` for any other list.
 * - Around others: `band` for what the patient came for, `boxed`, `columns`, `linedColumns`, `atLeast`, `divided` with
 *   lines between.
 * - What prescriptions of several hospitals say alike: `prescriptions.ts`, `prescription-forms.ts`.
 * - Pictures: `picture`, `signature`, `barcode`. Watermarks: `marks.ts`.
 *
 * Say what a thing is for by the block that you take: a phone puts the conclusion and how to take a drug on a band,
 * and places a column by the field that it is about. Where no block fits two pages or more, add one; where it is one
 * page alone, write its markup there with `html`, which escapes whatever a report holds.
 *
 * To see it: `npm start`, then /playground/reports/?page=getSAVIKInspectTmplate. What you save shows at once. Look at
 * every kind of record there, at 375 and 320 points.
 * To test it: `jest src/reports/pages` draws every page with odd and missing values and holds it against the payload
 * that its hospitals send; `jest -c e2e/jest.config.js reports` measures each on phones and a tablet. Neither needs a
 * line for a new page. A rule of its own (a choice, a cut, a sum) deserves a case in `pages.test.ts`.
 */
export { isCode, listOf, numberOf, textOf } from '../../../trelliskit/rules/json';
export * from '../../../trelliskit/rules/medicine';
export { withCents } from '../../../trelliskit/rules/money';
export * from './blocks';
export type { Labelled } from './fields';
export { type Content, type Html, html, markupOf, rich, type Text } from './html';
export * from './marks';
export type { Page, Part } from './page';
export type {
  CheckupGroup,
  CheckupItem,
  Diagnosis,
  Drug,
  Guidance,
  Item,
  RecordItem,
  Report,
} from './records';
export { showPage } from './show';
export * from './tables';
export * from './values';
