import { Platform } from 'react-native';

/**
 * The phone's system, for rules that differ between iOS and Android. In a browser, `Platform.OS` is "web", but
 * `deviceOS` is the system that the page's URL selects.
 */
export const deviceOS = Platform.OS as 'ios' | 'android';
