import { createSign, generateKeyPairSync } from 'node:crypto';
import { frontService } from '../../../playground/host/frontService';
import { hostCallArguments } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { handlerOnceTap, MemberUtils, Utils } from './utils';

test("signs a text with the host's private key, and throws if the key is invalid", () => {
  const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const text = '挂号费=12.50&pid=p-1001';
  const expected = createSign('RSA-SHA256').update(text).sign(privateKey, 'base64');
  const pem = privateKey.export({ type: 'pkcs1', format: 'pem' }).toString();
  const keyBody = pem.replace(/-----.*-----/g, '');
  expect(Utils.getBase64EncryptedParams(text, keyBody)).toBe(expected);
  startService({ privateKey: keyBody });
  expect(MemberUtils.getBase64EncryptedParams(frontService(), text)).toBe(expected);
  for (const invalidKey of ['', 'MIIB', keyBody.slice(0, 900)])
    expect(() => Utils.getBase64EncryptedParams(text, invalidKey)).toThrow();
});

test('the form helpers accept valid values, reject invalid ones and convert sex codes', () => {
  const rules = {
    empty: [Utils.isTextEmpty, [undefined, null, '', '  \n', 'undefined', []], ['0', 0, 'x']],
    'empty in forms': [MemberUtils.isTextEmpty, [undefined, null, ' '], ['undefined', 0]],
    phone: [
      MemberUtils.isPhoneAvailable,
      ['14500001111', '19912345678', '16812345678'],
      ['15412345678', '16912345678', '1381234567', '138123456789', ''],
    ],
    password: [
      MemberUtils.isValidPassword,
      ['abc123#', '#123abc', 'ab_12', '密1a'],
      ['abc123', '12#34#', 'a#b#', ''],
    ],
    'letters and digits': [MemberUtils.checkIsHaveNumAndLetter, ['a1', '#1#B'], ['abc', '123', '']],
    'list as text': [Utils.isJsonArrStr, ['[]', ' [1,{"a":2}] '], ['', '{"a":[]}', '[1', 'null', ['a']]],
  } as const;
  for (const [name, [validate, validValues, invalidValues]] of Object.entries(rules)) {
    const passes = (value: unknown) => (validate as (value: unknown) => boolean)(value);
    expect([name, validValues.filter(value => !passes(value))]).toEqual([name, []]);
    expect([name, (invalidValues as readonly unknown[]).filter(passes)]).toEqual([name, []]);
  }
  expect([1, '2', 3, 'size'].map(Utils.getSexString)).toEqual(['男', '女', '', '']);
  expect(['男', '女', '?'].map(Utils.getSexNumber)).toEqual(['1', '2', '']);
});

test('ignores a second tap within one second, even on a different control', () => {
  jest.useFakeTimers();
  const actions: string[] = [];
  const tap = (name: string) => handlerOnceTap(() => actions.push(name));
  tap('pay');
  jest.advanceTimersByTime(300);
  expect(tap('send')).toBeUndefined();
  jest.advanceTimersByTime(800);
  tap('again');
  expect(actions).toEqual(['pay', 'again']);
});

test('passes short messages to the host on iOS', () => {
  Utils.showOnlyMessage(startService({}), '已保存');
  expect(hostCallArguments('showOnlyMsg')).toEqual(['已保存']);
});
