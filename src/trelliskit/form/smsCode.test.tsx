import { act, renderHook } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { hideToast } from '../overlay';
import type { Answer } from '../request';
import { useSmsCode } from './smsCode';

afterEach(hideToast);

test.each([
  ['was sent', { ok: true, code: '0', message: '' }, true],
  ['the platform refuses', { ok: false, code: '12', message: '发送过于频繁' }, true],
  ['could not be asked for', { ok: false, code: '', message: '' }, false],
] as const)('after a code that %s, another can be asked for at once or later', async (_, answer, waiting) => {
  const { result } = await renderHook(
    () => useSmsCode(async (): Promise<Answer<unknown>> => answer),
    inService,
  );
  await act(async () => result.current.tap());
  expect(result.current.waiting).toBe(waiting);
});
