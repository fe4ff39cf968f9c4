import { money, total, withCents } from './money';

test('amounts have two decimals, halves go away from zero, and what is no amount shows nothing', () => {
  expect([12.5, '8', 0, '0.125', -0.125, '-45'].map(withCents)).toEqual([
    '12.50',
    '8.00',
    '0.00',
    '0.13',
    '-0.13',
    '-45.00',
  ]);
  expect([12.3, '', null, undefined, '面议', Number.NaN].map(money)).toEqual(['¥12.30', '', '', '', '', '']);
});

test('a sum is exact to the cent', () => {
  expect(total(['0.1', 0.2])).toBe(0.3);
  expect(total([])).toBe(0);
  expect(money(total([12, '面议']))).toBe('');
});
