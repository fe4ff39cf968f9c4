export { textOf } from '../../../trelliskit/rules/json';
export * from './blocks';
export { type Content, type Html, html, rich, type Text } from './html';
export * from './marks';
export type { Mark, Page } from './page';
export type { Drug, Item, RecordItem, Report } from './records';
export { show } from './show';
export * from './values';
