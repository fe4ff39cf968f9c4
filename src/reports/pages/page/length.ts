import { textOf } from '../../../trelliskit/rules/json';
import type { Content } from './html';

const isChinese = /[\u2E80-\uFFFF]/g;
const wordsOf = (content: Content) => [content].flat(4).map(textOf).join('');
/** A Chinese character takes the room of two others. */
export const widthOf = (content: Content) => wordsOf(content).replace(isChinese, '　　').length;

/** How much room a text needs: the long ones have a line of their own, the short ones never break. */
export const lengthOf = (content: Content) => {
  const width = widthOf(content);
  if (width > 18) return 'long';
  // Numbers, ranges, units and the shortest words read badly when they break.
  return width > 0 && width < 15 && (wordsOf(content).match(isChinese)?.length ?? 0) < 5 && 'short';
};
