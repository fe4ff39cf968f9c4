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
// The user may grant only the coarse location. Android 12 ignores a request for the fine location alone.
const positions = [ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION];
export type Permission = keyof typeof names | 'location';

// From Android 11, the storage permissions aren't needed for pictures, and they can't all be granted anyway.
const isAsked = (name: Permission) =>
  Platform.OS === 'android' && !(['album', 'storage'].includes(name) && Platform.Version >= 30);

/** Returns whether a permission is granted. Always true on iOS, which prompts automatically on first use. */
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

/** Shows the system's permission prompt. After "never_ask_again", only the system settings can grant access. */
export async function requestPermission(name: Permission, reason?: Reason) {
  if (!isAsked(name)) return 'granted';
  if (name !== 'location')
    return PermissionsAndroid.request(names[name], reason && { ...reason, buttonPositive: 'OK' });
  const answers = Object.values(await PermissionsAndroid.requestMultiple(positions));
  return answers.find(answer => answer === 'granted') ?? answers[0];
}

/** Requests a permission and returns whether it was granted. `reason` is shown if the system wants a rationale. */
export const askPermission = async (name: Permission, reason?: Reason): Promise<boolean> =>
  (await requestPermission(name, reason)) === 'granted';
