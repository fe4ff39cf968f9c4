import { DeviceEventEmitter, Platform } from 'react-native';
import { platform } from '../../src/trelliskit/device/platform.web';
import type { HostModules } from '../../src/trelliskit/host';
import { decodedText, decryptedText, sign, signAndEncrypt } from '../wire';
import { faceRecognition } from './faceCheck';

/** Every call that the system made to native code, in order. */
export const hostLog: { op: string; arg: unknown }[] = [];

const heard = new Set<(op: string, arg: unknown) => void>();
export const onHostCall = (hear: (op: string, arg: unknown) => void) => {
  heard.add(hear);
  return () => heard.delete(hear);
};

const log = (op: string, arg: unknown) => {
  hostLog.push({ op, arg });
  for (const hear of heard) hear(op, arg);
};

export const hostEmit = (event: string, payload?: unknown) => DeviceEventEmitter.emit(event, payload);

Object.assign(globalThis, { hostLog, hostEmit });

/** The stand-in for the host app: it does what the system relies on and writes down what it was asked. */
export const nativeModules: HostModules = {
  TaveloApp: {
    operateNative: log,
    operateNativeForBack(op, fields) {
      log(op, fields);
      return op === 'signParams_aes' ? signAndEncrypt(fields) : sign(fields);
    },
    decodeDicFromBase64String(data) {
      log('decodeDicFromBase64String', data);
      return platform === 'ios' ? JSON.parse(decodedText(data)) : decodedText(data);
    },
    AESDecrypt(data) {
      log('AESDecrypt', data);
      return decryptedText(data);
    },
    updatePrivacyPolicyIsReadedStatus: code => log('updatePrivacyPolicyIsReadedStatus', code),
    async faceRecognition(token) {
      log('faceRecognition', token);
      return faceRecognition(token);
    },
    getAppVersion: async () => '6.0.0',
    async startQrcodeScanner() {
      log('startQrcodeScanner', '');
      const text = globalThis.prompt?.('二维码内容');
      if (!text) throw new Error('no code was read');
      return text;
    },
    showOnlyMsg: Platform.OS === 'android' ? undefined : text => log('showOnlyMsg', text),
  },
  RNBuryPointBridge: { buryPointWithInfo: info => log('buryPointWithInfo', info) },
};
