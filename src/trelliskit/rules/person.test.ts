import {
  ageFromBirthday,
  ageText,
  isSameName,
  personText,
  prepareNameToSend,
  sexCodeOf,
  sexText,
  tidyName,
} from './person';

beforeAll(() => jest.useFakeTimers({ now: new Date(2026, 11, 25, 9) }));

test.each([
  ['34', '', '34岁'],
  [34, '2018-02-03', '34岁'],
  ['3个月', '', '3个月'],
  ['34岁', '', '34岁'],
  ['0', '2026-09-25', '3个月'],
  ['0', '2026-09-26', '2个月'],
  [0, '2026-12-24', '不满1个月'],
  ['0', '', '不满1岁'],
  [0, '2027-01-01', '不满1岁'],
  ['', '2018-02-03', '8岁'],
  [null, '2025-12-25', '1岁'],
  ['', '', ''],
  [undefined, '不详', ''],
])('formats the age %p with the birthday "%s" as "%s"', (age, birthday, text) => {
  expect(ageText(age, birthday)).toBe(text);
});

test('increases the age on the birthday, not before', () => {
  expect(['2018-12-25', '2018-12-26', '2026-12-01', ''].map(ageFromBirthday)).toEqual([8, 7, 0, undefined]);
});

test('reads a sex from a code or a word', () => {
  const rawValues = ['1', 2, '男', '女', '0', null];
  expect(rawValues.map(sexText)).toEqual(['男', '女', '男', '女', '', '']);
  expect(rawValues.map(sexCodeOf)).toEqual(['1', '2', '1', '2', '', '']);
});

test("omits unknown details from a person's description", () => {
  expect(personText('林小月', '女', '0')).toBe('林小月  女');
  expect(personText('林小月', '0', '')).toBe('林小月');
});

test('normalises the whitespace in a name, and compares names after normalising', () => {
  const names = [' 王\u00A0 芳 ', '𠮷 小 月', ' Anna   Maria ', 'José 林'];
  expect(names.map(tidyName)).toEqual(['王芳', '𠮷小月', 'Anna Maria', 'José 林']);
  expect(isSameName('王 芳', '王芳')).toBe(true);
  expect(isSameName('王芳', '王芬')).toBe(false);
  // An ID card's text recognition may return a different middle dot, and capital letters.
  expect(isSameName('古丽努尔•买买提', '古丽努尔·买买提')).toBe(true);
  expect(isSameName('Anna Maria', 'ANNA MARIA')).toBe(true);
});

test.each([
  ['\u00A0王 芳 ', '王 芳', '王芳芳'],
  ['王\u00A0芳', '王 芳', '王芳芳'],
])(
  'keeps the space within the name %p unless the user edits the name',
  (storedName, uneditedName, editedName) => {
    expect([
      prepareNameToSend(storedName, storedName),
      prepareNameToSend(`${storedName}芳`, storedName),
    ]).toEqual([uneditedName, editedName]);
  },
);
