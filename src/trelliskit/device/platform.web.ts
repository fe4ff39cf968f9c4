import { Platform } from 'react-native';

// In a browser, the app uses its iOS behaviour by default. Add `platform=android` to the URL for Android behaviour.
const getRequestedOS = () => new URLSearchParams(globalThis.location.search).get('platform');

const getBrowserOS = () => (getRequestedOS() === 'android' ? 'android' : 'ios');

export const deviceOS: 'ios' | 'android' =
  Platform.OS === 'ios' || Platform.OS === 'android' ? Platform.OS : getBrowserOS();
