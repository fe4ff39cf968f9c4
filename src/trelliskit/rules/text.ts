import { textOf } from './json';

/**
 * Returns whether the text contains an emoji. The test depends on the text's length:
 * - Length 1: matches symbols such as "©" and "☀", but not numerals such as "Ⅱ" and "①".
 * - Longer: matches the range U+1D000 to U+1F77F, and keycap emoji (such as a digit in a square).
 */
export const hasEmoji = (text: string) =>
  text.length === 1
    ? /[©®〰〽™ℹ⌚⌛⏩-⏺\u2600-\u2775\u2794-\u27FF⤴⤵⬅-⬇⬛⬜⭐⭕\u3297-\u3299]/.test(text)
    : /[\u{1D000}-\u{1F77F}]|.\u20E3/su.test(text);

// Matches any character that is not allowed. The allowed characters are mainly ASCII, punctuation and Chinese
// characters, including the rare ones found in names.
const UNSUPPORTED_CHARACTER =
  /[^\r\n -~\u0080-¾\u2000-\u201F•…€\u2E80-\uA4CF\uF900-\uFAFF\uFE30-\uFE4F\uFF00-\uFFEF\u{20000}-\u{3FFFF}]/u;

/** Returns whether a name or note contains a character that hospital systems can't store. */
export const hasUnsupportedCharacter = (text: string) => UNSUPPORTED_CHARACTER.test(text) || hasEmoji(text);

/** Returns whether the text is a complete Chinese mobile number with a valid network prefix. */
export const isMobileNumber = (text: string) =>
  /^1(3\d|4[5-9]|5[0-35-9]|6[0-8]|7[0-8]|8\d|9\d)\d{8}$/.test(text);

/** Extracts a mobile number, which may be incomplete, from typed or pasted text such as "+86 139 0574 8821". */
export const extractMobile = (text: string) =>
  tidyTypedNumber(text)
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1\d{10})/, '')
    .slice(0, 11);

/** Extracts a verification code from typed text or from a whole SMS such as "您的验证码是123456，5分钟内有效". */
export const extractVerificationCode = (text: string) =>
  (/\b\d{6}\b/.exec(text) ?? /\d{4,}/.exec(text) ?? [text.replace(/\D/g, '')])[0].slice(0, 10);

export const withoutSpaces = (text: string) => text.replace(/\s/g, '');

/**
 * Normalises the typed or pasted number of a card, document or phone. Removes spaces and invisible characters, and
 * converts full-width letters and digits ("Ｅ１２"), which look right but match no record. Keeps full-width brackets,
 * because some hospitals' records have them.
 */
export const tidyTypedNumber = (text: string) =>
  text
    .replace(/[\s\u200B-\u200F\u202A-\u202E\u2060-\u206F]/g, '')
    .replace(/[０-９Ａ-Ｚａ-ｚ]/g, character => String.fromCharCode(character.charCodeAt(0) - 0xfee0));

/**
 * Returns whether the user is still typing a Chinese word on iOS. The Pinyin keyboard separates the syllables with U+2006
 * until the user picks the characters. Changing the text before then would end the input.
 */
export const isComposing = (text: string) => text.includes('\u2006');

/**
 * Returns the first `max` characters of the text in an input. A text with an unfinished Chinese word is returned in full,
 * because the chosen characters are shorter than the letters typed for them.
 */
export const truncateInput = (text: string, max: number) =>
  // Don't leave half of a surrogate pair (such as an emoji) at the end.
  isComposing(text) ? text : text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '');

/**
 * Matches a syllable that the user is still typing after a Chinese character or punctuation mark. A syllable has at
 * most six letters ("zhuang").
 */
const UNFINISHED_SYLLABLE = /[^ -~]([a-z]{1,6})$/;

/**
 * Limits an input's text to `max` characters. Cuts from the characters that the user has just added to `previousText`,
 * not from the end of the text. The letters of an unfinished Chinese word may exceed the limit.
 */
export function limitAddedText(text: string, previousText: string, max: number): string {
  const excess = text.length - max;
  if (excess <= 0 || isComposing(text)) return text;
  // Find the `start` and `end` of the added characters. An array keeps the two halves of an emoji together.
  const characters = [...text];
  const previousCharacters = [...previousText];
  const growth = characters.length - previousCharacters.length;
  let start = 0;
  while (start < characters.length && characters[start] === previousCharacters[start]) start++;
  let end = characters.length;
  while (end - start > Math.max(0, growth) && characters[end - 1] === previousCharacters[end - 1 - growth])
    end--;
  const textBefore = characters.slice(0, start).join('');
  const addedText = characters.slice(start, end).join('');
  const letters = UNFINISHED_SYLLABLE.exec(textBefore + addedText)?.[1] ?? '';
  if (letters.length >= excess) return text;
  const limitedText = truncateInput(addedText, Math.max(0, addedText.length - excess));
  return textBefore + limitedText + characters.slice(end).join('');
}

export const hasLetterAndDigit = (text: string) => /[a-z]/i.test(text) && /\d/.test(text);
export const hasLetterDigitAndOther = (text: string) => hasLetterAndDigit(text) && /[^a-z\d]/i.test(text);

/**
 * Hides the middle of a number. Returns the first `headLength` characters, then `starCount` asterisks, then the last
 * `tailLength` characters: `mask('0032881745', 3, 6)` is "003******745". A short number keeps fewer characters, so that
 * it is never shown in full.
 */
export function mask(text: unknown, headLength: number, starCount: number, tailLength = headLength): string {
  const fullText = textOf(text);
  const maxShownPerSide = Math.max(0, Math.floor(fullText.length / 2) - 1);
  const tailStart = fullText.length - Math.min(tailLength, maxShownPerSide);
  return (
    fullText &&
    fullText.slice(0, Math.min(headLength, maxShownPerSide)) +
      '*'.repeat(starCount) +
      fullText.slice(tailStart)
  );
}

/** Masks the number of an identity document: "110************029". */
export const maskIdNumber = (number: unknown) => mask(number, 3, 12);
/** Masks a mobile number: "138****1234". */
export const maskMobile = (mobile: unknown) => mask(mobile, 3, 4, 4);
