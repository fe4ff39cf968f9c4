import { NativeModules } from 'react-native';
import type { HostModules } from '.';

export const nativeModules = NativeModules as HostModules;
