import { DeviceEventEmitter, NativeEventEmitter } from 'react-native';
import { platform } from '../device/platform';
import { readJson } from '../rules/json';
import type { Service } from '../service';
import { isInFront, markServiceClosing, whenInFront } from '../service/front';
import { markSignedOut, markTicketRejected } from '../service/session';
import { type Events, hostEvents, type ScreenEvents } from './events';
import type { TaveloApp } from './modules';
import { nativeModules } from './nativeModules';
import { closingOps, type HostOps, quietOps, refusalOps } from './operations';

export type { Events, PoiItem } from './events';
export type { HostModules } from './modules';
export type { CertificateCameraRequest, MedicalRecordSelection, NursePayRequest } from './operations';

/** The names of the host's asynchronous methods. */
type Asked = {
  [M in keyof TaveloApp]-?: NonNullable<TaveloApp[M]> extends (...given: never[]) => Promise<unknown>
    ? M
    : never;
}[keyof TaveloApp];
type Method<M extends keyof TaveloApp> = Extract<TaveloApp[M], (...given: never[]) => unknown>;
/** The names of the host's synchronous (blocking) methods. */
type Blocking = 'operateNativeForBack' | 'decodeDicFromBase64String' | 'AESDecrypt' | 'operateImgAsBase64Img';

/** The interface to the host's native code. Screens normally use it through the per-service wrapper `hostOf`. */
export const host = {
  send<K extends keyof HostOps>(operation: K, argument: HostOps[K]) {
    const given: unknown = argument;
    const text = typeof given === 'string' || given === null ? given : JSON.stringify(given);
    nativeModules.TaveloApp?.operateNative(operation, text);
  },

  /**
   * Calls a blocking host method and returns its result. Throws if the result is missing or is a promise. Development
   * builds also log the error, to help the host's developer find the cause.
   */
  answer<M extends Blocking>(method: M, ...given: Parameters<Method<M>>): ReturnType<Method<M>> {
    const { TaveloApp: app } = nativeModules;
    const blocking = app?.[method] as ((...given: unknown[]) => ReturnType<Method<M>>) | undefined;
    const answer: unknown = blocking?.apply(app, given);
    if (answer !== undefined && answer !== null && !('then' in Object(answer)))
      return answer as ReturnType<Method<M>>;
    const fault = `TaveloApp.${method} has to be a blocking method that answers`;
    if (__DEV__) console.error(fault);
    throw new Error(fault);
  },

  /**
   * Calls an asynchronous host method. Resolves to `undefined` if the host lacks the method or the call rejects, for
   * example because the user cancels.
   */
  ask<M extends Asked>(method: M, ...given: Parameters<Method<M>>) {
    const { TaveloApp: app } = nativeModules;
    const asked = app?.[method] as ((...given: unknown[]) => ReturnType<Method<M>>) | undefined;
    const answer = Promise.resolve(asked?.apply(app, given) as Awaited<ReturnType<Method<M>>> | undefined);
    return answer.catch(() => undefined);
  },

  get app(): TaveloApp | undefined {
    return nativeModules.TaveloApp;
  },

  /** The host's native modules. A host must provide `TaveloApp`, but may omit the other modules. */
  get modules() {
    return nativeModules;
  },

  /**
   * Subscribes to an event and returns a function that unsubscribes. If the event was sent with `hostOf(service).emit`,
   * the listener also receives that service as `from`.
   */
  on<K extends keyof Events>(event: K, hear: (news: Events[K], from?: Service) => void): () => void {
    const read = Object.hasOwn(hostEvents, event) && hostEvents[event as keyof typeof hostEvents];
    // A payload may arrive as JSON text (Android hosts) or as an object (iOS hosts).
    const heard = (sent?: unknown, from?: unknown) =>
      hear((read ? read(readJson(sent, sent)) : sent) as Events[K], from as Service | undefined);
    // On iOS, the events listed in `hostEvents` arrive through the host's emitter, `IOSSendMsgToRN`. That emitter
    // rejects unlisted event names. In every other case, listen on `DeviceEventEmitter`.
    const source = platform === 'ios' && read && nativeModules.IOSSendMsgToRN;
    const subscription = source
      ? new NativeEventEmitter(source).addListener(event, heard)
      : DeviceEventEmitter.addListener(event, heard);
    return () => subscription.remove();
  },

  emit<K extends keyof Events>(event: K, ...news: Events[K] extends undefined ? [] : [Events[K]]) {
    DeviceEventEmitter.emit(event, ...news);
  },
};

/**
 * Returns the host API for one service.
 * The host applies a call such as "close" to the topmost service. For that reason, `send` and `ask` delay most calls
 * until `service` is on top. If `service` closes while a call is waiting, the call is dropped.
 */
export const hostOf = (service: Service) => ({
  send<K extends keyof HostOps>(operation: K, argument: HostOps[K]) {
    const ask = () => {
      host.send(operation, argument);
      if (closingOps.includes(operation)) markServiceClosing(service);
    };
    if (refusalOps.includes(operation) && !markTicketRejected(service)) return;
    if (operation === 'loginOutAction') markSignedOut(service);
    if (quietOps.includes(operation)) ask();
    else whenInFront(service, ask);
  },

  async ask<M extends Asked>(method: M, ...given: Parameters<Method<M>>) {
    if (method !== 'getAppVersion' && !isInFront(service))
      await new Promise<void>(goOn => whenInFront(service, goOn));
    return host.ask(method, ...given);
  },

  answer: host.answer,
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
    ...news: ScreenEvents[K] extends undefined ? [] : [ScreenEvents[K]]
  ) {
    DeviceEventEmitter.emit(event, news[0], service);
  },

  reportUsage(current_page: string) {
    nativeModules.RNBuryPointBridge?.buryPointWithInfo({ current_page, features: service.features });
  },
});
export type Host = ReturnType<typeof hostOf>;
