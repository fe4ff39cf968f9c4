import { barsOf } from './barCode';

test('digits are packed in pairs between start, check and stop; what a scanner cannot read is left out', () => {
  expect(barsOf('12')).toBe(['11010011100', '10110011100', '10011001110', '1100011101011'].join(''));
  expect(barsOf('患者')).toBe('');
  expect(barsOf('')).toBe('');
});
