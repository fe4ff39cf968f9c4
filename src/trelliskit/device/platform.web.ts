import { Platform } from 'react-native';

// A browser has no rules of its own: the address says whose apply (&platform=android).
const asked = () => new URLSearchParams(globalThis.location.search).get('platform');

export const platform: 'ios' | 'android' =
  Platform.OS === 'ios' || Platform.OS === 'android'
    ? Platform.OS
    : asked() === 'android'
      ? 'android'
      : 'ios';
