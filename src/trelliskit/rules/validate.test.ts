import {
  extractMobile,
  extractVerificationCode,
  hasEmoji,
  hasUnsupportedCharacter,
  maskIdNumber,
  maskMobile,
} from './text';
import { IdNumberInfo, ValidateTools } from './validate';

const { validateIdCard, hasIdCardForm, validateMobile } = ValidateTools;

beforeAll(() => jest.useFakeTimers({ now: new Date(2026, 11, 25, 9) }));

test.each([
  ['a woman born in 1992', '110101199203140029', true],
  ['a lower-case x', '11010519491231002x', true],
  ['a wrong check character', '110101199203140028', false],
  ['the 15-digit format', '110101920314002', true],
  ['the 15-digit format with a letter', '11010192031400X', false],
  ['one digit repeated', '111111111111111', false],
  ['one digit repeated, in the 18-character format', '111111191111111112', false],
  ['an unknown province', '990101920314002', false],
  ['a month that does not exist', '110101921314002', false],
  ['born today', '110101202612250020', true],
  ['born tomorrow', '110101202612260026', false],
  ['an empty string', '', false],
])('checks whether a resident ID number is valid: %s', (_, idNo, isValid) => {
  expect(validateIdCard(idNo)).toBe(isValid);
});

test('checks only the format and the check character in hasIdCardForm', () => {
  const numbers = ['110101202612260026', '990101920314002', '110101199203140028', '11010119920314002'];
  expect(numbers.map(hasIdCardForm)).toEqual([true, true, false, false]);
});

test('reads the birthday and sex from an ID number', () => {
  expect(IdNumberInfo.getBirth('110101199001010023')).toBe('1990-01-01');
  expect(IdNumberInfo.getBirth('110101900101002')).toBe('1990-01-01');
  expect(IdNumberInfo.getBirth('1101019001010023')).toBe('');
  expect(IdNumberInfo.getSex('11010519491231002X')).toBe('2');
  expect(IdNumberInfo.getSex('110101900101003')).toBe('1');
});

test('accepts any text that starts with a mobile number', () => {
  expect(['13800001234', '138000012345', '23800001234', '1380000123', ''].map(validateMobile)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
});

test('allows rare Chinese characters in names, but not emoji', () => {
  const names = ['林知夏', '𠮷田', '㛃', '阿依古丽·买买提', 'Anna-Maria O’Neil'];
  expect(names.filter(hasUnsupportedCharacter)).toEqual([]);
  expect(['林😀', '林🤔', 'José', 'a\tb', '1⃣'].filter(name => !hasUnsupportedCharacter(name))).toEqual([]);
  expect(['™', '😀', 'a😀', '1⃣'].map(hasEmoji)).toEqual([true, true, true, true]);
  expect(['a™', '🤔', '林', '', 'Ⅱ', '①', '❷', '℃', '→'].filter(hasEmoji)).toEqual([]);
});

test.each([
  [extractMobile, '139 0574 8821', '13905748821'],
  [extractMobile, '+86 139-0574-8821', '13905748821'],
  [extractMobile, '8613', '8613'],
  [extractMobile, '139057488219', '13905748821'],
  [extractVerificationCode, '您的验证码是123456，5分钟内有效', '123456'],
  [extractVerificationCode, '尾号8821的验证码：123456', '123456'],
  [extractVerificationCode, '验证码4821，5分钟内有效', '4821'],
  [extractVerificationCode, '12 34', '1234'],
  [extractVerificationCode, '12a', '12'],
  [extractVerificationCode, '12345678901', '1234567890'],
])('extracts digits with %p from "%s", giving %s', (extract, text, expected) => {
  expect(extract(text)).toBe(expected);
});

test('masks the middle of a number, and shows fewer characters of a short number', () => {
  const numbers = ['110101199203140029', 'AE721142', '12345', '123', '', undefined];
  const expected = ['110************029', 'AE7************142', '1************5', '************', '', ''];
  expect(numbers.map(maskIdNumber)).toEqual(expected);
  expect(maskMobile('13800001234')).toBe('138****1234');
});
