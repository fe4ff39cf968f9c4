import { turn } from './load-list';

test.each([
  ['a loaded report', { index: 3, loaded: 20, total: 45 }, 1, 4],
  ['the first of the next page', { index: 19, loaded: 20, total: 35 }, 1, 20],
  ['behind the last', { index: 34, loaded: 35, total: 35 }, 1, 'last'],
  ['before the first', { index: 0, loaded: 20, total: 35 }, -1, 'first'],
  // The platform counted one that it doesn't have.
  ['a report that no page will bring', { index: 18, loaded: 19, total: 20 }, 1, 'last'],
] as const)('turns to %s', (_, place, step, to) => {
  expect(turn(place, step)).toBe(to);
});
