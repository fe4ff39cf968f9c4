import { NativeModules, Platform } from 'react-native';
import { ensurePermission, hasPermission } from './permissions';

test.each([
  [29, Platform.OS === 'ios'],
  [30, true],
])(
  'on OS version %i, pictures can be saved without the storage permission: %s',
  async (version, isAllowed) => {
    jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version);
    const { PermissionsAndroid } = NativeModules;
    jest.spyOn(PermissionsAndroid, 'checkPermission').mockResolvedValue(false);
    jest.spyOn(PermissionsAndroid, 'requestPermission').mockResolvedValue('never_ask_again');
    expect([await hasPermission('storage'), await ensurePermission('storage')]).toEqual([
      isAllowed,
      isAllowed,
    ]);
    jest.restoreAllMocks();
  },
);
