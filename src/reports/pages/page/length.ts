import { textOf } from '../../../trelliskit/rules/json';
import type { Content } from './html';

const isChinese = /[\u2E80-\uFFFF]/g;
const wordsOf = (content: Content) => [content].flat(4).map(textOf).join('');
/**
 * Returns a text's width, counting 1 for a Latin character and 2 for a Chinese character. Raw markup (an `Html` object)
 * counts as 0.
 */
export const widthOf = (content: Content) => wordsOf(content).replace(isChinese, '　　').length;

/**
 * Returns the CSS class for a text, based on the text's width. The class 'short' prevents wrapping. The class 'long'
 * lets a table cell take a whole line on phones. Returns `false` if neither class applies.
 */
export const lengthOf = (content: Content) => {
  const width = widthOf(content);
  if (width > 18) return 'long';
  // Short texts such as numbers, ranges and units are hard to read when wrapped, so they get the class 'short'.
  return width > 0 && width < 15 && (wordsOf(content).match(isChinese)?.length ?? 0) < 5 && 'short';
};
