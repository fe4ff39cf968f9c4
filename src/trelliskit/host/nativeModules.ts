import { NativeModules } from 'react-native';
import type { HostModules } from './modules';

export const nativeModules = NativeModules as HostModules;
