import { textOf } from '../../../trelliskit/rules/json';
import type { Content } from './html';

const isChinese = /[\u2E80-\uFFFF]/g;
const wordsOf = (content: Content) => [content].flat(4).map(textOf).join('');
/** Returns a text's width in Latin characters. A Chinese character counts as two. */
export const widthOf = (content: Content) => wordsOf(content).replace(isChinese, '　　').length;

/** Classifies a text by width: 'long' texts get their own line, and 'short' texts never wrap. */
export const lengthOf = (content: Content) => {
  const width = widthOf(content);
  if (width > 18) return 'long';
  // Numbers, ranges, units and very short words are hard to read when wrapped.
  return width > 0 && width < 15 && (wordsOf(content).match(isChinese)?.length ?? 0) < 5 && 'short';
};
