import { readTime } from './dates';

test.each([
  ['2026-12-25 09:30:15', new Date(2026, 11, 25, 9, 30, 15)],
  ['2026/12/25 09:30:15', new Date(2026, 11, 25, 9, 30, 15)],
  ['2026-12-25T09:30:15.000', new Date(2026, 11, 25, 9, 30, 15)],
  ['2026-12-5 9:05', new Date(2026, 11, 5, 9, 5)],
  ['2026-12-25', new Date(2026, 11, 25)],
  ['', undefined],
])('"%s" is a local time', (text, time) => {
  expect(readTime(text)).toEqual(time);
});
