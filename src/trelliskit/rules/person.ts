import { dayOf, parseDay } from './dates';
import { textOf } from './json';

export const sexOptions = [
  { value: '1', label: '男' },
  { value: '2', label: '女' },
] as const;

/** Returns the matching entry of `sexOptions`, or `undefined`. The platform may send either the code or the label. */
function findSex(raw: unknown) {
  const text = textOf(raw);
  return sexOptions.find(({ value, label }) => text === value || text === label);
}
/** Returns the sex code, "1" (male) or "2" (female), or "" for an unknown value. */
export const sexCodeOf = (raw: unknown) => findSex(raw)?.value ?? '';
/** Returns the sex label, 男 (male) or 女 (female), or "" for an unknown value. */
export const sexText = (raw: unknown) => findSex(raw)?.label ?? '';

/** Returns the number of full months since a date such as "2018-02-03", or `undefined` if the text is not a date. */
function monthsSince(birthday: string): number | undefined {
  const birthDate = parseDay(birthday);
  if (!birthDate) return undefined;
  const [year, month, day] = dayOf(new Date());
  return (year - birthDate[0]) * 12 + month - birthDate[1] - (day < birthDate[2] ? 1 : 0);
}

/**
 * Returns the current age in full years for a birthday such as "2018-02-03", or `undefined` if the text is not a date.
 */
export function ageFromBirthday(birthday = ''): number | undefined {
  const months = monthsSince(birthday);
  return months === undefined ? undefined : Math.floor(months / 12);
}

/**
 * Formats an age, such as "34岁" (34 years) or "3个月" (3 months). Falls back to `birthday` if `age` is missing or is 0
 * (an infant).
 */
export function ageText(age: unknown, birthday = ''): string {
  const text = textOf(age).trim();
  const years = Number(text);
  if (Number.isNaN(years)) return text; // already formatted, such as "3个月"
  if (years > 0) return `${text}岁`;
  const months = monthsSince(birthday) ?? -1;
  if (months < 0) return text === '0' ? '不满1岁' : '';
  if (months >= 12) return `${Math.floor(months / 12)}岁`;
  return months ? `${months}个月` : '不满1个月';
}

/** Formats a person's name, sex and age, such as "林知夏  女  34岁". Omits unknown parts, and an age of 0. */
export const personText = (name: string, sex: unknown, age?: unknown): string =>
  [name, sexText(sex), Number(age) !== 0 && ageText(age)].filter(Boolean).join('  ');

export const hasChineseCharacter = (name: string) => /[\u3400-\u9FFF]/.test(name);

/** Normalises a name for storage: one space between words, and no spaces between Chinese characters. */
export const tidyName = (name: string) =>
  name
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/([\u3400-\u9FFF\uD840-\uDFFF]) (?=[\u3400-\u9FFF\uD840-\uDFFF])/g, '$1');

/**
 * Returns the name to send to the platform. A name that the user has edited is normalised with `tidyName`. An unedited
 * name, which equals `storedName`, keeps its inner spaces: only the whitespace around the name is removed, and the
 * first no-break space becomes a normal space.
 */
export const prepareNameToSend = (name: string, storedName?: string) =>
  name === storedName ? name.replace('\u00a0', ' ').trim() : tidyName(name);

/**
 * Replaces the middle dot of a name such as "阿卜杜拉•买买提" with its standard character "·". Keyboards, hospitals and
 * text recognition use various characters for it.
 */
export const withStandardDot = (name: string) => name.replace(/[•‧∙・．●.]/g, '·');

const comparableName = (name: string) => withStandardDot(tidyName(name)).toUpperCase();

/** Returns whether two names are equal. Ignores whitespace, letter case and the character used as the middle dot. */
export const isSameName = (name: string, otherName: string) =>
  comparableName(name) === comparableName(otherName);
