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

interface Reason {
  title: string;
  message: string;
}

/** Has the system ask the user; "never_ask_again" says that only its settings help. */
export async function requestPermission(name: Permission, reason?: Reason) {
  if (!isAsked(name)) return 'granted';
  return PermissionsAndroid.request(names[name], reason && { ...reason, buttonPositive: 'OK' });
}

/** Has the system ask the user, with a reason where it wants one. */
export const askPermission = async (name: Permission, reason?: Reason): Promise<boolean> =>
  (await requestPermission(name, reason)) === 'granted';
