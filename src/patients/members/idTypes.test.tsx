import { act, renderHook } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { inService } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { hideToast } from '../../trelliskit/overlay';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { AppCode, type Edition } from '../../trelliskit/service/editions';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { memberEndpoints } from '../endpoints';
import { useIdTypePicker } from './idTypes';

afterEach(hideToast);

jest.mock('../../trelliskit/overlay/pickers', () => ({ pickOption: jest.fn() }));

const defaultTypeNames = [
  '居民身份证',
  '居民户口簿',
  '香港居民身份证',
  '澳门居民身份证',
  '台湾居民身份证',
  '护照',
];
const hospitalIdTypes = [
  { certificateCode: 2, certificateName: '护照', certificateCustomName: '' },
  { certificateCode: '12', certificateName: '出生证', certificateCustomName: '出生医学证明' },
];

test.each<[string, Edition, object, string[], string]>([
  [
    "the hospital's own ID document types",
    'VOMAR',
    { errCode: '0', data: hospitalIdTypes },
    ['护照', '出生医学证明'],
    '护照',
  ],
  [
    "RILOM's own ID document types",
    'RILOM',
    { errCode: '0', data: [{ credentialsType: '2', credentialsTypeName: '护照本' }] },
    ['护照本'],
    '护照本',
  ],
  ['the default types when the list is empty', 'VOMAR', { errCode: '0', data: [] }, defaultTypeNames, '护照'],
  [
    'the default types when the request fails',
    'VOMAR',
    { errCode: '9', errMsg: '维护中' },
    defaultTypeNames,
    '护照',
  ],
])('offers %s', async (_, edition, response, expectedNames, passportName) => {
  globalThis.fetch = (async () => ({ json: async () => response })) as unknown as typeof fetch;
  startService({ app: AppCode[edition], msaHost: 'http://platform' });
  installEndpoints(frontService(), memberEndpoints);
  const { result } = await renderHook(() => useIdTypePicker(), inService);
  await act(async () => {
    await result.current('2');
  });
  const [, options, preselectedType] = jest.mocked(pickOption).mock.lastCall ?? [];
  expect(options?.map(({ label }) => label)).toEqual(expect.arrayContaining(expectedNames));
  expect(preselectedType).toEqual({ idType: '2', idTypeName: passportName });
});
