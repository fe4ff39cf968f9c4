import { textOf } from '../../../trelliskit/rules/json';
import type { Content } from './html';

const chineseCharacterPattern = /[\u2E80-\uFFFF]/g;
const plainTextOf = (content: Content) => [content].flat(4).map(textOf).join('');
/**
 * Returns a text's width, counting 1 for a Latin character and 2 for a Chinese character. Raw markup (an `Html` object)
 * counts as 0.
 */
export const textWidthOf = (content: Content) =>
  plainTextOf(content).replace(chineseCharacterPattern, '　　').length;

/**
 * Returns the CSS class for a text, based on the text's width. The class 'short' prevents wrapping. The class 'long'
 * lets a table cell take a whole line on phones. Returns `false` if neither class applies.
 */
export const lengthClassOf = (content: Content) => {
  const width = textWidthOf(content);
  if (width > 18) return 'long';
  // Short texts such as numbers, ranges and units are hard to read when wrapped, so they get the class 'short'.
  const chineseCount = plainTextOf(content).match(chineseCharacterPattern)?.length ?? 0;
  return width > 0 && width < 15 && chineseCount < 5 && 'short';
};
