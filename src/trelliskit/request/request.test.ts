import { frontService } from '../../../playground/host/frontService';
import { hostCallArguments } from '../../../playground/testing';
import { encoded } from '../../../playground/wire';
import { startService } from '../../shell/startService';
import { host } from '../host';
import { listParser, recordParser, textOf } from '../rules/json';
import { isOutcomeUnknown } from '../rules/result';
import { errorMessageOf, type Failure, Networking, NetworkingBasic } from '.';

const respondWith = (body: unknown) => {
  globalThis.fetch = jest.fn(async () => ({ json: async () => body })) as unknown as typeof fetch;
};
const getSentFields = () => JSON.parse(jest.mocked(fetch).mock.calls[0]?.[1]?.body as string);

const endpoint = { url: 'http://platform/read', version: '2.0.0' };

beforeEach(() => void startService({}));

const record = { name: '林知夏' };

test.each([
  ['2.5.0', encoded(record, '2.5.0'), record],
  ['4.0.7', encoded(record, '4.0.7'), record],
  ['4.0.7', record, record],
  ['2.0.0', 'plain text', 'plain text'],
  ['10.0.0', 'plain text', 'plain text'],
  ['4.0.7', null, null],
  ['4.0.7', '', ''],
])(
  'a POST to version %s decodes the data only if that version encodes it',
  async (version, data, expected) => {
    respondWith({ errCode: '0', data });
    expect((await Networking.POST('http://platform/read', version)).data).toEqual(expected);
  },
);

test('leaves the data undecoded for GET requests and for NetworkingBasic', async () => {
  respondWith({ errCode: 0, data: 'sealed' });
  expect((await Networking.GET('http://platform/read', '4.0.0')).data).toBe('sealed');
  expect((await NetworkingBasic.POST('http://platform/read', '4.0.0')).data).toBe('sealed');
});

test('encrypts the request fields from version 4 on', async () => {
  respondWith({ errCode: '0' });
  await frontService().call(endpoint, { pid: '7' });
  expect(getSentFields()).toMatchObject({ pid: '7' });
  respondWith({ errCode: '0' });
  await frontService().call({ ...endpoint, version: '4.0.1' }, { pid: '7' });
  expect(getSentFields()).not.toHaveProperty('pid');
});

test.each([
  ['该卡已被其他账号绑定', '该卡已被其他账号绑定'],
  ['Invalid card: see https://platform.example/cards', 'Invalid card: see https://platform.example/cards'],
  ['', '出错了，请稍候重试'],
  [null, '出错了，请稍候重试'],
  ['null', '出错了，请稍候重试'],
  ['Success ', '出错了，请稍候重试'],
])('shows the platform error "%s" as "%s"', async (errMsg, expected) => {
  respondWith({ errCode: '500', errMsg });
  expect(errorMessageOf((await frontService().call(endpoint)) as Failure)).toBe(expected);
});

test.each([
  ['an HTML response', () => Promise.reject(new SyntaxError('Unexpected token <'))],
  ['a null response', async () => null],
  ['a response without errCode', async () => ({ message: 'hello' })],
])('treats %s as a failed request', async (_, json) => {
  globalThis.fetch = jest.fn(async () => ({ json })) as unknown as typeof fetch;
  expect(await frontService().call(endpoint)).toMatchObject({ ok: false, code: '' });
});

const parseVisit = recordParser({ time: textOf });

test.each([
  ['times unchanged', [{ time: '2026-3-1 8:05' }], listParser(parseVisit), [{ time: '2026-3-1 8:05' }]],
  ['record numbers unchanged', { recordNo: '2026-3-1' }, parseVisit, { recordNo: '2026-3-1' }],
  ['an empty list for a null list', null, listParser(parseVisit), []],
  ['undefined for a null record', null, parseVisit, undefined],
])('call with a parse function returns %s', async (_, data, parse, expectedData) => {
  respondWith({ errCode: '0', data });
  expect(await frontService().call<unknown>(endpoint, {}, { parse })).toMatchObject({
    ok: true,
    data: expectedData,
  });
});

test('shows a specific message and treats the outcome as unknown when the response cannot be read', async () => {
  respondWith({ errCode: '0', data: {} });
  const parse = () => {
    throw new TypeError('no list');
  };
  const failure = (await frontService().call(endpoint, {}, { parse })) as Failure;
  expect(errorMessageOf(failure, '网络异常')).toBe('暂未获取到数据，请稍候重试');
  expect(isOutcomeUnknown(failure)).toBe(true);
});

describe('when a host method is missing or broken', () => {
  const mockHostMethods = (methods: object) => {
    jest.replaceProperty(host.modules, 'TaveloApp', { ...host.app, ...methods } as typeof host.app);
    return jest.spyOn(console, 'error').mockReturnValue();
  };
  afterEach(jest.restoreAllMocks);

  test.each([
    ['2.5.0', 'decodeDicFromBase64String'],
    ['4.0.7', 'AESDecrypt'],
  ] as const)(
    'the request fails if the host cannot decode a version %s response',
    async (version, method) => {
      respondWith({ errCode: '0', data: encoded(record, version) });
      const consoleError = mockHostMethods({ [method]: undefined });
      expect(await frontService().call({ ...endpoint, version })).toMatchObject({ ok: false, code: '' });
      expect(consoleError).toHaveBeenCalledWith(expect.stringContaining(method));
      expect((await Networking.POST(endpoint.url, version)).data).toEqual(encoded(record, version));
    },
  );

  test.each([undefined, Promise.resolve({})])(
    'a request is not sent if the host does not sign it synchronously',
    async signResult => {
      respondWith({ errCode: '0' });
      const consoleError = mockHostMethods({ operateNativeForBack: () => signResult });
      expect(await frontService().call(endpoint)).toMatchObject({ ok: false });
      expect(fetch).not.toHaveBeenCalled();
      expect(consoleError).toHaveBeenCalledWith(expect.stringContaining('operateNativeForBack'));
    },
  );
});

describe('timeouts and delays', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('reports an ended session to the host half a second after the response', async () => {
    respondWith({ errCode: '58', errMsg: '已在其他设备登录' });
    expect(await frontService().call(endpoint)).toMatchObject({ ok: false, code: '58' });
    expect(hostCallArguments('singleAppLogin')).toEqual([]);
    jest.advanceTimersByTime(500);
    expect(hostCallArguments('singleAppLogin')).toEqual(['已在其他设备登录']);
  });

  test('times out after 30 seconds, but still reports an ended session to the host if the response arrives later', async () => {
    let finishResponse = (_: unknown) => {};
    const lateBodyPromise = new Promise(resolve => {
      finishResponse = resolve;
    });
    globalThis.fetch = jest.fn(async () => ({ json: () => lateBodyPromise })) as unknown as typeof fetch;
    const result = Networking.postRequest('http://platform/read', '2.0.0', {});
    await jest.advanceTimersByTimeAsync(30000);
    expect(await result).toBe('请求超时');
    finishResponse({ errCode: 43, errMsg: '登录已过期' });
    await jest.advanceTimersByTimeAsync(500);
    expect(hostCallArguments('ticketError')).toEqual(['登录已过期']);
  });

  test.each([
    ['an upload', 120, () => frontService().call(endpoint, { doc: 'photo' }, { isUpload: true })],
    ['a change', 30, () => frontService().send(() => endpoint, { pid: '7' })],
  ])(
    '%s times out after %i seconds and is aborted before the caller gets the result',
    async (_, seconds, sendRequest) => {
      let usedSignal: AbortSignal | null | undefined;
      globalThis.fetch = jest.fn(async (_, { signal }: RequestInit = {}) => {
        usedSignal = signal;
        return new Promise(() => {});
      }) as unknown as typeof fetch;
      const onEnd = jest.fn(() => expect(usedSignal?.aborted).toBe(true));
      sendRequest().then(onEnd);
      await jest.advanceTimersByTimeAsync((seconds - 1) * 1000);
      expect(onEnd).not.toHaveBeenCalled();
      await jest.advanceTimersByTimeAsync(1000);
      expect(onEnd).toHaveBeenCalledTimes(1);
    },
  );
});
