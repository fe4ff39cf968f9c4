import { frontService } from '../../../playground/host/frontService';
import { limitLength } from './textBox';

test.each([
  ['keeps a text within the limit', '12345', '12345'],
  ['truncates a longer text', '1234567', '12345'],
  ['drops an emoji that the limit would split', '1234😀', '1234'],
  ['does not truncate a Chinese word that is still being typed', 'tou\u2006bao', 'tou\u2006bao'],
])('`limitLength` %s', (_, input, expected) => {
  const onChange = jest.fn();
  limitLength(frontService(), 5, '不能超过5个字符！', onChange)(input);
  expect(onChange).toHaveBeenCalledWith(expected);
});
