import { PermissionsAndroid, Platform } from 'react-native';

const {
  CAMERA,
  READ_EXTERNAL_STORAGE,
  WRITE_EXTERNAL_STORAGE,
  ACCESS_FINE_LOCATION,
  ACCESS_COARSE_LOCATION,
} = PermissionsAndroid.PERMISSIONS;

const names = {
  camera: CAMERA,
  album: READ_EXTERNAL_STORAGE,
  storage: WRITE_EXTERNAL_STORAGE,
};
// Who is asked for his position may give a rough one. Android 12 ignores an app that asks for the exact one alone.
const positions = [ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION];
export type Permission = keyof typeof names | 'location';

// From Android 11 on nothing needs the permissions of stored pictures, and nobody can be granted all of them.
const isAsked = (name: Permission) =>
  Platform.OS === 'android' && !(['album', 'storage'].includes(name) && Platform.Version >= 30);

/** iOS asks by itself, when something is used. */
export async function hasPermission(name: Permission): Promise<boolean> {
  if (!isAsked(name)) return true;
  if (name !== 'location') return PermissionsAndroid.check(names[name]);
  const granted = await Promise.all(positions.map(position => PermissionsAndroid.check(position)));
  return granted.includes(true);
}

interface Reason {
  title: string;
  message: string;
}

/** Has the system ask the user; "never_ask_again" says that only its settings help. */
export async function requestPermission(name: Permission, reason?: Reason) {
  if (!isAsked(name)) return 'granted';
  if (name !== 'location')
    return PermissionsAndroid.request(names[name], reason && { ...reason, buttonPositive: 'OK' });
  const answers = Object.values(await PermissionsAndroid.requestMultiple(positions));
  return answers.find(answer => answer === 'granted') ?? answers[0];
}

/** Has the system ask the user, with a reason where it wants one. */
export const askPermission = async (name: Permission, reason?: Reason): Promise<boolean> =>
  (await requestPermission(name, reason)) === 'granted';
