import { amountOf, formatMoney, priceWithCents, sumAmounts, withCents } from './money';

test.each([
  [12.5, '12.50'],
  ['8', '8.00'],
  [0, '0.00'],
  ['0.125', '0.13'],
  [-0.125, '-0.13'],
  ['-45', '-45.00'],
  // Floating point stores the next two amounts as slightly less than written (1.005 as 1.00499...). They must still
  // round up.
  [1.005, '1.01'],
  ['8.575', '8.58'],
  [1e-7, '0.00'],
])('formats %s with two decimals, rounding halves away from zero', (amount, expected) => {
  expect(withCents(amount)).toBe(expected);
});

test('formats a value that is not an amount as an empty string', () => {
  expect([12.3, '', null, undefined, '面议', Number.NaN].map(formatMoney)).toEqual([
    '¥12.30',
    '',
    '',
    '',
    '',
    '',
  ]);
});

test.each([
  ['12.5000', '12.50'],
  ['12.', '12.00'],
  ['12', '12.00'],
  ['7.5', '7.50'],
  ['3.14159', '3.14159'],
  ['1.0050', '1.005'],
  ['1,280.5元', '1280.50'],
  ['0.0125元', '0.0125'],
  ['0.01250元', '0.0125'],
  ['', ''],
])('formats the unit price "%s" as "%s"', (price, expected) => {
  expect(priceWithCents(price)).toBe(expected);
});

test('parses amounts with separators, currency signs or units, and returns undefined instead of 0 for other values', () => {
  expect(['1280元', '1,280.50', '¥12.5/次', 36, '0', '-8', 1e-7].map(amountOf)).toEqual([
    1280, 1280.5, 12.5, 36, 0, -8, 1e-7,
  ]);
  expect(['', ' ', '面议', '约12元', '10-20元', '1.2万元', '50分', null, undefined].map(amountOf)).toEqual(
    Array(9).fill(undefined),
  );
});

test('sums amounts exactly to the cent', () => {
  expect(sumAmounts(['0.1', 0.2])).toBe(0.3);
  expect(sumAmounts(['1.005'])).toBe(1.01);
  expect(sumAmounts(['1,280.00', 20])).toBe(1300);
  expect(sumAmounts([])).toBe(0);
  expect(formatMoney(sumAmounts([12, '面议']))).toBe('');
});
