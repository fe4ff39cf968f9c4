import { Platform } from 'react-native';

// In a browser, the app behaves as on iOS, or as on Android if the URL has `platform=android`.
const asked = () => new URLSearchParams(globalThis.location.search).get('platform');

export const platform: 'ios' | 'android' =
  Platform.OS === 'ios' || Platform.OS === 'android'
    ? Platform.OS
    : asked() === 'android'
      ? 'android'
      : 'ios';
