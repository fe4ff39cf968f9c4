import { barsOf } from './barCode';

test('encodes digits in pairs between the start, check and stop symbols, and gives no bars for unsupported text', () => {
  expect(barsOf('12')).toBe(['11010011100', '10110011100', '10011001110', '1100011101011'].join(''));
  expect(barsOf('患者')).toBe('');
  expect(barsOf('')).toBe('');
});
