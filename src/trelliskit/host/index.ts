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

/** Methods that take time. */
type Asked = {
  [M in keyof TaveloApp]-?: NonNullable<TaveloApp[M]> extends (...given: never[]) => Promise<unknown>
    ? M
    : never;
}[keyof TaveloApp];
type Method<M extends keyof TaveloApp> = Extract<TaveloApp[M], (...given: never[]) => unknown>;
/** Methods that the script waits for. */
type Blocking = 'operateNativeForBack' | 'decodeDicFromBase64String' | 'AESDecrypt' | 'operateImgAsBase64Img';

/** The only door to the host app's native code. Services have their own `host`, which knows who asks. */
export const host = {
  send<K extends keyof HostOps>(operation: K, argument: HostOps[K]) {
    const given: unknown = argument;
    const text = typeof given === 'string' || given === null ? given : JSON.stringify(given);
    nativeModules.TaveloApp?.operateNative(operation, text);
  },

  /** What a blocking method answers. Users see a failure where there is nothing; the host's developer has to know why. */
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

  /** What a method comes to; nothing when the host doesn't have it, the user leaves it, or it fails. */
  ask<M extends Asked>(method: M, ...given: Parameters<Method<M>>) {
    const { TaveloApp: app } = nativeModules;
    const asked = app?.[method] as ((...given: unknown[]) => ReturnType<Method<M>>) | undefined;
    const answer = Promise.resolve(asked?.apply(app, given) as Awaited<ReturnType<Method<M>>> | undefined);
    return answer.catch(() => undefined);
  },

  get app(): TaveloApp | undefined {
    return nativeModules.TaveloApp;
  },

  /** Modules beside `TaveloApp`, which only some hosts have. */
  get modules() {
    return nativeModules;
  },

  /** Screens' own events say which service they are from. */
  on<K extends keyof Events>(event: K, hear: (news: Events[K], from?: Service) => void): () => void {
    const read = Object.hasOwn(hostEvents, event) && hostEvents[event as keyof typeof hostEvents];
    // Android hosts send what belongs to an event as JSON text, iOS hosts as the record itself.
    const heard = (sent?: unknown, from?: unknown) =>
      hear((read ? read(readJson(sent, sent)) : sent) as Events[K], from as Service | undefined);
    // An iOS host's event source refuses names that it doesn't know, as those of the screens' own events.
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
 * The host as a service reaches it. Closing a service or opening a page of the host's own would hit the service in
 * front: a covered one does it when it is seen again, and one that has closed never does.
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

  /** Tells the other screens of the service. */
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
