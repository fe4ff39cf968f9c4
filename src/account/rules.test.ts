import { front } from '../../playground/host/front';
import { startService } from '../shell/startService';
import { AppCode, type Edition } from '../trelliskit/service/editions';
import { passwordFaults } from './rules';

const usual = '密码需要8位及以上，密码中必须包含字母、数字';
const strict = `${usual}和字符`;
const badForm = '密码格式不正确,请核对后重试';

test.each<[Edition, string, string | undefined]>([
  ['VOMAR', 'abcdefgh', usual],
  ['VOMAR', 'abc1234', usual],
  ['VOMAR', 'abcd1234', undefined],
  ['VOMAR', 'a1'.repeat(30), undefined],
  ['VOMAR', 'abcd1234😀', '密码不能包含表情！'],
  ['RILOM', 'abc12#', strict],
  ['RILOM', 'abcd1234#abcd1234', strict],
  ['RILOM', 'abcd1234', badForm],
  ['RILOM', '##1234abcd', undefined],
  ['RILOM', 'abcd 1234', undefined],
])('%s validates the password %s by its own rules', (edition, password, told) => {
  startService({ app: AppCode[edition] });
  expect(passwordFaults(front(), password).find(([fails]) => fails)?.[1]).toBe(told);
});
