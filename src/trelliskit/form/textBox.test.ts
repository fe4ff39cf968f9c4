import { front } from '../../../playground/host/front';
import { upTo } from './textBox';

test.each([
  ['a text that fits', '12345', '12345'],
  ['a longer one', '1234567', '12345'],
  ['one that would end in half a character', '1234😀', '1234'],
])('takes %s', (_, typed, taken) => {
  const change = jest.fn();
  upTo(front(), 5, '不能超过5个字符！', change)(typed);
  expect(change).toHaveBeenCalledWith(taken);
});
