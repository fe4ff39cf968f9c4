import { DeviceEventEmitter, NativeEventEmitter } from 'react-native';
import { deviceOS } from '../device/platform';
import { parseJson } from '../rules/json';
import type { Service } from '../service';
import { isInFront, markServiceClosing, whenInFront } from '../service/serviceStack';
import { markSignedOut, markTicketRejected } from '../service/session';
import { type Events, hostEvents, type ScreenEvents } from './events';
import type { TaveloApp } from './modules';
import { nativeModules } from './nativeModules';
import {
  backgroundOperations,
  closingOperations,
  type HostOperations,
  ticketRejectedOperations,
} from './operations';

export type { Events, Place } from './events';
export type { HostModules } from './modules';
export type { CertificateCameraRequest, MedicalRecordSelection, NursePayRequest } from './operations';

type AsyncMethodName = {
  [M in keyof TaveloApp]-?: NonNullable<TaveloApp[M]> extends (...args: never[]) => Promise<unknown>
    ? M
    : never;
}[keyof TaveloApp];
type Method<M extends keyof TaveloApp> = Extract<TaveloApp[M], (...args: never[]) => unknown>;
type SyncMethodName =
  'operateNativeForBack' | 'decodeDicFromBase64String' | 'AESDecrypt' | 'operateImgAsBase64Img';

/** The interface to the host's native code. Screens normally use their service's `host`, which `hostOf` returns. */
export const host = {
  send<K extends keyof HostOperations>(operation: K, argument: HostOperations[K]) {
    const value: unknown = argument;
    const text = typeof value === 'string' || value === null ? value : JSON.stringify(value);
    nativeModules.TaveloApp?.operateNative(operation, text);
  },

  /**
   * Calls a blocking host method and returns its result. Throws if the result is missing or is a promise. Development
   * builds also log the error, to help the host's developer find the cause.
   */
  callSync<M extends SyncMethodName>(method: M, ...args: Parameters<Method<M>>): ReturnType<Method<M>> {
    const { TaveloApp: app } = nativeModules;
    const nativeMethod = app?.[method] as ((...args: unknown[]) => ReturnType<Method<M>>) | undefined;
    const result: unknown = nativeMethod?.apply(app, args);
    if (result !== undefined && result !== null && !('then' in Object(result)))
      return result as ReturnType<Method<M>>;
    const message = `TaveloApp.${method} must be a blocking method that returns a result`;
    if (__DEV__) console.error(message);
    throw new Error(message);
  },

  /**
   * Calls an asynchronous host method. Resolves to `undefined` if the host lacks the method or the call rejects, for
   * example because the user cancels.
   */
  callAsync<M extends AsyncMethodName>(method: M, ...args: Parameters<Method<M>>) {
    const { TaveloApp: app } = nativeModules;
    const nativeMethod = app?.[method] as ((...args: unknown[]) => ReturnType<Method<M>>) | undefined;
    const resultPromise = Promise.resolve(
      nativeMethod?.apply(app, args) as Awaited<ReturnType<Method<M>>> | undefined,
    );
    return resultPromise.catch(() => undefined);
  },

  get app(): TaveloApp | undefined {
    return nativeModules.TaveloApp;
  },

  /** The host's native modules. `HostModules` says which of them a host may omit. */
  get modules() {
    return nativeModules;
  },

  /**
   * Subscribes to an event and returns a function that unsubscribes. If the event was sent with `hostOf(service).emit`,
   * the listener also receives that service as `sender`.
   */
  on<K extends keyof Events>(event: K, listener: (payload: Events[K], sender?: Service) => void): () => void {
    const parse = Object.hasOwn(hostEvents, event) && hostEvents[event as keyof typeof hostEvents];
    // Android hosts send some payloads as JSON text.
    const handler = (raw?: unknown, sender?: unknown) =>
      listener((parse ? parse(parseJson(raw, raw)) : raw) as Events[K], sender as Service | undefined);
    // On iOS, the events listed in `hostEvents` arrive through the host's emitter, `IOSSendMsgToRN`. That emitter
    // rejects unlisted event names. In every other case, listen on `DeviceEventEmitter`.
    const iosEmitter = deviceOS === 'ios' && parse && nativeModules.IOSSendMsgToRN;
    const subscription = iosEmitter
      ? new NativeEventEmitter(iosEmitter).addListener(event, handler)
      : DeviceEventEmitter.addListener(event, handler);
    return () => subscription.remove();
  },

  emit<K extends keyof Events>(event: K, ...payload: Events[K] extends undefined ? [] : [Events[K]]) {
    DeviceEventEmitter.emit(event, ...payload);
  },
};

/**
 * Returns the host API for one service.
 * The host applies a call such as "close" to the topmost service. For that reason, `send` and `callAsync` delay most
 * calls until `service` is on top. If `service` closes while a call is waiting, the call is dropped.
 */
export const hostOf = (service: Service) => ({
  send<K extends keyof HostOperations>(operation: K, argument: HostOperations[K]) {
    const sendNow = () => {
      host.send(operation, argument);
      if (closingOperations.includes(operation)) markServiceClosing(service);
    };
    if (ticketRejectedOperations.includes(operation) && !markTicketRejected(service)) return;
    if (operation === 'loginOutAction') markSignedOut(service);
    if (backgroundOperations.includes(operation)) sendNow();
    else whenInFront(service, sendNow);
  },

  async callAsync<M extends AsyncMethodName>(method: M, ...args: Parameters<Method<M>>) {
    if (method !== 'getAppVersion' && !isInFront(service))
      await new Promise<void>(resolve => whenInFront(service, resolve));
    return host.callAsync(method, ...args);
  },

  callSync: host.callSync,
  on: host.on,

  get app() {
    return host.app;
  },
  get modules() {
    return host.modules;
  },

  /**
   * Sends an event to this service's screens. The service is passed with the event, so that `useHostEvent` can ignore
   * events from other services.
   */
  emit<K extends keyof ScreenEvents>(
    event: K,
    ...payload: ScreenEvents[K] extends undefined ? [] : [ScreenEvents[K]]
  ) {
    DeviceEventEmitter.emit(event, payload[0], service);
  },

  reportUsage(current_page: string) {
    nativeModules.RNBuryPointBridge?.buryPointWithInfo({ current_page, features: service.features });
  },
});
export type Host = ReturnType<typeof hostOf>;
