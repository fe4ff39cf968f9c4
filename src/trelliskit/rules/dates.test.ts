import { readTime, toTheMinute } from './dates';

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

test.each([
  ['2026-12-25 09:30:15', '2026-12-25 09:30'],
  ['2026/12/5 9:05:15.0', '2026-12-05 09:05'],
  ['2026-12-25', '2026-12-25'],
  ['2026-12-25 09:30-10:00', '2026-12-25 09:30-10:00'],
  ['', ''],
])('"%s" is read as "%s"', (sent, read) => {
  expect(toTheMinute(sent)).toBe(read);
});
