import { Platform } from 'react-native';

/**
 * The phone's system, for rules that differ between iOS and Android. In a browser, `platform.web.ts` replaces this
 * file, and the page's URL selects the system.
 */
export const deviceOS = Platform.OS as 'ios' | 'android';
