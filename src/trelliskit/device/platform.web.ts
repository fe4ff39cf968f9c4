import { Platform } from 'react-native';

// A browser follows the rules of iOS or Android, as selected by the URL (&platform=android).
const asked = () => new URLSearchParams(globalThis.location.search).get('platform');

export const platform: 'ios' | 'android' =
  Platform.OS === 'ios' || Platform.OS === 'android'
    ? Platform.OS
    : asked() === 'android'
      ? 'android'
      : 'ios';
