import { front } from '../../../playground/host/front';
import { upTo } from './textBox';

test.each([
  ['keeps a text within the limit', '12345', '12345'],
  ['truncates a longer text', '1234567', '12345'],
  ['drops an emoji that the limit would split', '1234😀', '1234'],
])('`upTo` %s', (_, typed, taken) => {
  const change = jest.fn();
  upTo(front(), 5, '不能超过5个字符！', change)(typed);
  expect(change).toHaveBeenCalledWith(taken);
});
