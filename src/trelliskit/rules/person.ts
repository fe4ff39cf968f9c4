import { dayOf, readDay } from './dates';
import { textOf } from './json';

export const sexes = [
  { value: '1', label: '男' },
  { value: '2', label: '女' },
] as const;

/** Some platforms send the code, others the word. */
function sexIn(sent: unknown) {
  const told = textOf(sent);
  return sexes.find(({ value, label }) => told === value || told === label);
}
/** "1" or "2"; empty for what is no sex. */
export const sexOf = (sent: unknown) => sexIn(sent)?.value ?? '';
/** 男 or 女; empty for what is no sex. */
export const sexText = (sent: unknown) => sexIn(sent)?.label ?? '';

/** Completed months until today since "2018-02-03"; nothing for a text that is no day. */
function monthsSince(birthday: string): number | undefined {
  const born = readDay(birthday);
  if (!born) return undefined;
  const [year, month, day] = dayOf(new Date());
  return (year - born[0]) * 12 + month - born[1] - (day < born[2] ? 1 : 0);
}

/** Completed years today of somebody born on "2018-02-03"; nothing for a text that is no day. */
export function ageOn(birthday = ''): number | undefined {
  const months = monthsSince(birthday);
  return months === undefined ? undefined : Math.floor(months / 12);
}

/**
 * As "34岁" or "3个月". Platforms count whole years, and an infant has none: then the birthday tells, where it is known.
 */
export function ageText(age: unknown, birthday = ''): string {
  const told = textOf(age).trim();
  const years = Number(told);
  if (Number.isNaN(years)) return told; // "3个月"
  if (years > 0) return `${told}岁`;
  const months = monthsSince(birthday) ?? -1;
  if (months < 0) return told === '0' ? '不满1岁' : '';
  return months >= 12 ? `${Math.floor(months / 12)}岁` : months ? `${months}个月` : '不满1个月';
}

/** Who something is for, as "林知夏  女  34岁", with what is known of it. */
export const personText = (name: string, sex: unknown, age?: unknown, birthday?: string): string =>
  [name, sexText(sex), ageText(age, birthday)].filter(Boolean).join('  ');

export const isChinese = (name: string) => /[\u3400-\u9FFF]/.test(name);

/** A name as it is kept: with one blank between words, and none between Chinese characters. */
export const tidyName = (name: string) =>
  name
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/([\u3400-\u9FFF\uD840-\uDFFF]) (?=[\u3400-\u9FFF\uD840-\uDFFF])/g, '$1');

/** A typed name is tidied. An unchanged name is sent exactly as the platform has it. */
export const nameToSend = (name: string, stored?: string) => (name === stored ? name : tidyName(name));

/** Whether two names are one, however they were typed. */
export const isSameName = (name: string, other: string) => tidyName(name) === tidyName(other);
