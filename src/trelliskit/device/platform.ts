import { Platform } from 'react-native';

export const deviceOS = Platform.OS as 'ios' | 'android';
