import { Platform } from 'react-native';

export const platform = Platform.OS as 'ios' | 'android';
