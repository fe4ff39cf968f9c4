import { NativeModules, PermissionsAndroid, Platform } from 'react-native';

const {
  CAMERA,
  READ_EXTERNAL_STORAGE,
  WRITE_EXTERNAL_STORAGE,
  ACCESS_FINE_LOCATION,
  ACCESS_COARSE_LOCATION,
} = PermissionsAndroid.PERMISSIONS;

const androidPermissions = {
  camera: CAMERA,
  album: READ_EXTERNAL_STORAGE,
  storage: WRITE_EXTERNAL_STORAGE,
};
// Both location permissions are requested together, because Android 12 ignores a request for the fine location alone.
// The user can still choose to grant just the coarse location.
const locationPermissions = [ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION];
export type Permission = keyof typeof androidPermissions | 'location';

// Returns whether the app must request the permission. Requests are needed only on Android. From Android 11 (API level
// 30), the album and storage permissions need no request.
const needsRequest = (name: Permission) =>
  Platform.OS === 'android' && !(['album', 'storage'].includes(name) && Platform.Version >= 30);

/**
 * Returns true if a permission is granted or needs no request. Always returns true on iOS, because iOS itself asks the
 * user on first use.
 */
export async function hasPermission(name: Permission): Promise<boolean> {
  if (!needsRequest(name)) return true;
  if (name !== 'location') return PermissionsAndroid.check(androidPermissions[name]);
  const checkResults = await Promise.all(
    locationPermissions.map(permission => PermissionsAndroid.check(permission)),
  );
  return checkResults.includes(true);
}

/**
 * Returns whether the user has refused access to the camera on iOS, where `hasPermission` always returns true. Without
 * access, a camera preview just stays black.
 */
export const isCameraRefusedOnIos = async (): Promise<boolean> =>
  Platform.OS === 'ios' &&
  (await NativeModules.RNCameraKitModule.checkDeviceCameraAuthorizationStatus()) === false;

interface PermissionReason {
  title: string;
  message: string;
}

/**
 * Requests a permission and returns the system's result, or "granted" if no request is needed. If the result is
 * "never_ask_again", the user can grant the permission only in the system settings.
 */
export async function requestPermission(name: Permission, reason?: PermissionReason) {
  if (!needsRequest(name)) return 'granted';
  if (name !== 'location')
    return PermissionsAndroid.request(
      androidPermissions[name],
      reason && { ...reason, buttonPositive: 'OK' },
    );
  const results = Object.values(await PermissionsAndroid.requestMultiple(locationPermissions));
  return results.find(result => result === 'granted') ?? results[0];
}

/**
 * Requests a permission and returns whether it was granted. Android may show `reason` before the system prompt.
 * Location requests ignore `reason`.
 */
export const ensurePermission = async (name: Permission, reason?: PermissionReason): Promise<boolean> =>
  (await requestPermission(name, reason)) === 'granted';
