import { Platform } from 'react-native';

// In a browser, the app uses its iOS behaviour by default. Add `platform=android` to the URL for Android behaviour.
const requestedPlatform = () => new URLSearchParams(globalThis.location.search).get('platform');

const browserPlatform = () => (requestedPlatform() === 'android' ? 'android' : 'ios');

export const platform: 'ios' | 'android' =
  Platform.OS === 'ios' || Platform.OS === 'android' ? Platform.OS : browserPlatform();
