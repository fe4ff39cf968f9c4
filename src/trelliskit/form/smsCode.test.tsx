import { act, renderHook } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { hideToast } from '../overlay';
import type { Result } from '../request';
import { useSmsCode } from './smsCode';

afterEach(hideToast);

test.each([
  ['succeeds', { ok: true, code: '0', message: '' }, true],
  ['is rejected', { ok: false, code: '12', message: '发送过于频繁' }, true],
  ['gets no response', { ok: false, code: '', message: '' }, false],
] as const)(
  'runs the resend countdown only if the platform responded (the request %s)',
  async (_, response, isCountingDown) => {
    const { result } = await renderHook(
      () => useSmsCode(async (): Promise<Result<unknown>> => response),
      inService,
    );
    await act(async () => result.current.onPress());
    expect(result.current.isCountingDown).toBe(isCountingDown);
  },
);
