import { visitPeriodText, visitTypeLabelOf } from './visit';

test.each([
  ['1', '2026-08-11 08:00:00', '2026-08-19 10:00:00', '2026.08.11-2026.08.19'],
  ['3', '2026-12-24 22:10:00', '2026-12-25 06:00:00', '2026.12.24'],
  ['1', '2026-08-11 08:00:00', '2026-08-11 19:00:00', '2026.08.11'],
  ['1', '2026-08-11', '', '2026.08.11'],
  ['0', '2026-08-11', '2026-08-19', '2026.08.11'],
  ['0', '', '2026-08-19', '2026.08.19'],
  ['', '', '', '暂无日期'],
])(
  'formats a visit of type "%s" from "%s" to "%s" as %s',
  (visitType, startDateTime, endDateTime, expectedText) => {
    expect(visitPeriodText({ visitType, startDateTime, endDateTime })).toBe(expectedText);
  },
);

test('labels an unknown visit type as "other" or with the given fallback, and leaves an empty type empty', () => {
  expect(['0', '3', '4', ''].map(type => visitTypeLabelOf(type))).toEqual(['门诊', '急诊', '其他', '']);
  expect(visitTypeLabelOf('9', '日间手术')).toBe('日间手术');
});
