import { DeviceEventEmitter, Platform } from 'react-native';
import { deviceOS } from '../../src/trelliskit/device/platform.web';
import type { HostModules } from '../../src/trelliskit/host';
import type { HostOperations } from '../../src/trelliskit/host/operations';
import { decodedText, decryptedText, sign, signAndEncrypt } from '../wire';
import { faceRecognition } from './faceCheck';
import {
  emitPosition,
  openEvaluation,
  openRoom,
  operationHandlers,
  showDirections,
  takeBase64Photo,
} from './operationHandlers';

/**
 * A log of the app's calls to the stand-in host, oldest first. A few methods, such as `getAppVersion`, are not logged.
 */
export const hostLog: { op: string; arg: unknown }[] = [];

const listeners = new Set<(op: string, arg: unknown) => void>();
export const onHostCall = (listener: (op: string, arg: unknown) => void) => {
  listeners.add(listener);
  return () => listeners.delete(listener);
};

const log = (op: string, arg: unknown) => {
  hostLog.push({ op, arg });
  for (const listener of listeners) listener(op, arg);
};

export const hostEmit = (event: string, payload?: unknown) => DeviceEventEmitter.emit(event, payload);

Object.assign(globalThis, { hostLog, hostEmit });

const operate = (op: string, argument: string) => {
  log(op, argument);
  operationHandlers[op as keyof HostOperations]?.(argument);
};

/**
 * The native modules of the stand-in host. They implement the behaviour that the app needs, and record most calls in
 * `hostLog`.
 */
export const nativeModules: HostModules = {
  TaveloApp: {
    operateNative: operate,
    operateNativeForBack(op, fields) {
      log(op, fields);
      // Return the photo unchanged, because photos taken in the browser are already scaled down.
      if (op === 'scalePhoto') return { scaledBase64: fields.base64Str };
      return op === 'signParams_aes' ? signAndEncrypt(fields) : sign(fields);
    },
    decodeDicFromBase64String(data) {
      log('decodeDicFromBase64String', data);
      return deviceOS === 'ios' ? JSON.parse(decodedText(data)) : decodedText(data);
    },
    AESDecrypt(data) {
      log('AESDecrypt', data);
      return decryptedText(data);
    },
    updatePrivacyPolicyIsReadedStatus: code => log('updatePrivacyPolicyIsReadedStatus', code),
    updatePassword: digest => log('updatePassword', digest),
    operateImgAsBase64Img: (_, picture) => JSON.parse(picture).photo ?? '',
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
  RnPushNative: {
    OpenRongCloudVC(room) {
      log('OpenRongCloudVC', room);
      if (room.openPage === 'RongCloudDemo') openRoom(room.chatModel);
      else openEvaluation(room.chatModel);
    },
  },
  QLVRPayModule: { weixinPrescription: operate, alipayPrescription: operate },
  QLVRMapModule: {
    getLocationInfo() {
      log('getLocationInfo', '');
      emitPosition();
    },
    callMap(drugstore) {
      log('callMap', drugstore);
      showDirections();
    },
  },
  IDCardCameraModule: {
    async openCamera(request) {
      log('IDCardCameraModule', request);
      const base64 = await takeBase64Photo();
      return base64 ? [{ base64 }] : [];
    },
  },
};
