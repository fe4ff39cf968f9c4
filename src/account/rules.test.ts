import { frontService } from '../../playground/host/frontService';
import { startService } from '../shell/startService';
import { AppCode, type Edition } from '../trelliskit/service/editions';
import { createPasswordChecks } from './rules';

const defaultMessage = '密码需要8位及以上，密码中必须包含字母、数字';
const strictMessage = `${defaultMessage}和字符`;
const invalidFormatMessage = '密码格式不正确,请核对后重试';

test.each<[Edition, string, string | undefined]>([
  ['VOMAR', 'abcdefgh', defaultMessage],
  ['VOMAR', 'abc1234', defaultMessage],
  ['VOMAR', 'abcd1234', undefined],
  ['VOMAR', 'a1'.repeat(30), undefined],
  ['VOMAR', 'abcd1234😀', '密码不能包含表情！'],
  ['RILOM', 'abc12#', strictMessage],
  ['RILOM', 'abcd1234#abcd1234', strictMessage],
  ['RILOM', 'abcd1234', invalidFormatMessage],
  ['RILOM', '##1234abcd', undefined],
  ['RILOM', 'abcd 1234', undefined],
])('%s validates the password %s by its own rules', (edition, password, expectedMessage) => {
  startService({ app: AppCode[edition] });
  expect(createPasswordChecks(frontService(), password).find(([hasFailed]) => hasFailed)?.[1]).toBe(
    expectedMessage,
  );
});
