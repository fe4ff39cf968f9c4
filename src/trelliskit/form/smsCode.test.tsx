import { act, renderHook } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { hideToast } from '../overlay';
import type { Result } from '../request';
import { useSmsCode } from './smsCode';

afterEach(hideToast);

test.each([
  ['succeeds', { ok: true, code: '0', message: '' }],
  ['is rejected', { ok: false, code: '12', message: '发送过于频繁' }],
  ['gets no response', { ok: false, code: '', message: '' }],
] as const)('runs the resend countdown from the tap on, also if the request %s', async (_, response) => {
  const { result } = await renderHook(
    () => useSmsCode(async (): Promise<Result<unknown>> => response),
    inService,
  );
  await act(async () => result.current.onPress());
  expect(result.current.isCountingDown).toBe(true);
});
