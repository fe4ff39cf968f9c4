import { PermissionsAndroid, Platform } from 'react-native';

const { CAMERA, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE, ACCESS_FINE_LOCATION } =
  PermissionsAndroid.PERMISSIONS;

const names = {
  camera: CAMERA,
  album: READ_EXTERNAL_STORAGE,
  storage: WRITE_EXTERNAL_STORAGE,
  location: ACCESS_FINE_LOCATION,
};
export type Permission = keyof typeof names;

// From Android 13 on nobody can be granted the permissions of stored pictures, and nothing needs them.
const isAsked = (name: Permission) =>
  Platform.OS === 'android' && !(['album', 'storage'].includes(name) && Platform.Version >= 33);

/** iOS asks by itself, when something is used. */
export const hasPermission = async (name: Permission): Promise<boolean> =>
  !isAsked(name) || PermissionsAndroid.check(names[name]);

/** Has the system ask the user, with a reason where it wants one. */
export async function askPermission(
  name: Permission,
  reason?: { title: string; message: string },
): Promise<boolean> {
  if (!isAsked(name)) return true;
  const why = reason && { ...reason, buttonPositive: 'OK' };
  return (await PermissionsAndroid.request(names[name], why)) === PermissionsAndroid.RESULTS.GRANTED;
}
