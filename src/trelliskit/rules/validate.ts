import { getCurrentTimestamp } from './dates';

const CHECK_CHARACTER_WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
const PROVINCE_CODE = /^(1[1-5]|2[1-3]|3[1-7]|4[1-6]|5[0-4]|6[1-5]|71|8[12]|91)/;

/** Calculates the last character of an 18-character ID number from its first 17 digits. */
const checkCharacterOf = (digits: string) =>
  '10X98765432'[
    CHECK_CHARACTER_WEIGHTS.reduce((sum, weight, i) => sum + weight * Number(digits[i]), 0) % 11
  ] ?? '';

/** Returns whether the text is a valid resident ID number, in the 18-character or the older 15-digit format. */
function validateIdCard(idNo: string): boolean {
  const upperCaseId = idNo.toUpperCase();
  const isOldFormat = upperCaseId.length === 15;
  const digits = isOldFormat
    ? `${upperCaseId.slice(0, 6)}19${upperCaseId.slice(6)}`
    : upperCaseId.slice(0, 17);
  const birthDigits = digits.slice(6, 14);
  return (
    (isOldFormat || upperCaseId.length === 18) &&
    /^\d{17}$/.test(digits) &&
    !/^(\d)\1{14}$/.test(digits.slice(0, 6) + digits.slice(8)) &&
    /^(19|20)\d\d(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])$/.test(birthDigits) &&
    birthDigits <= getCurrentTimestamp().slice(0, 8) &&
    PROVINCE_CODE.test(digits) &&
    (isOldFormat || upperCaseId === digits + checkCharacterOf(digits))
  );
}

/**
 * Validates an ID number's format and, for an 18-character number, its check character. Unlike `validateIdCard`, this
 * function ignores the birth date and province code.
 */
function hasIdCardFormat(idNo: string): boolean {
  const upperCaseId = idNo.toUpperCase();
  return (
    /^\d{15}$/.test(upperCaseId) ||
    (/^\d{17}[\dX]$/.test(upperCaseId) && upperCaseId[17] === checkCharacterOf(upperCaseId))
  );
}

/** Returns whether the text starts with a mobile number. */
const validateMobile = (text: string) => /^1\d{10}/.test(text);

export const ValidateTools = { validateIdCard, hasIdCardForm: hasIdCardFormat, validateMobile };

/** Functions that read the holder's details from a valid resident ID number. */
export const IdNumberInfo = {
  /** Returns the birthday, such as "1992-03-14", or "" if the number is neither 15 nor 18 characters long. */
  getBirth(idNo = ''): string {
    if (idNo.length !== 15 && idNo.length !== 18) return '';
    const birthDigits = idNo.length === 15 ? `19${idNo.slice(6, 12)}` : idNo.slice(6, 14);
    return `${birthDigits.slice(0, 4)}-${birthDigits.slice(4, 6)}-${birthDigits.slice(6)}`;
  },
  /** Returns "1" for male or "2" for female. */
  getSex: (idNo: string): '1' | '2' => (Number(idNo[idNo.length === 15 ? 14 : 16]) % 2 ? '1' : '2'),
};

/** Returns the sex and birthday encoded in an ID number, or `undefined` if the number is invalid. */
export const sexAndBirthdayOfIdNo = (idNo: string) =>
  validateIdCard(idNo)
    ? { sex: IdNumberInfo.getSex(idNo), birthday: IdNumberInfo.getBirth(idNo) }
    : undefined;
