import { NativeModules } from 'react-native';
import type { HostModules } from '../host';

export const nativeModules = NativeModules as HostModules;
