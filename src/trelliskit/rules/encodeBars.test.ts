import { encodeBars } from './encodeBars';

test('encodes digits in pairs between the start, check and stop symbols, and gives no bars for unsupported text', () => {
  expect(encodeBars('12')).toBe(['11010011100', '10110011100', '10011001110', '1100011101011'].join(''));
  expect(encodeBars('患者')).toBe('');
  expect(encodeBars('')).toBe('');
});
