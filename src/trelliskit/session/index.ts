import { createContext, useContext } from 'react';
import { Dimensions } from 'react-native';
import { platform } from '../device/platform';
import { textOf } from '../rules/json';
import { type Edition, editionOf, type Theme, themeOf } from './editions';
import { type Endpoints, endpointVersion, serverOf } from './endpoints';

/** The fields of the launch record: what hosts give stands in `host/launch.ts`. */
export interface LaunchFields {
  /** The platform's token for questionnaires and documents, once a service has asked for it. */
  tokenStr: unknown;
}
export type LaunchField = keyof LaunchFields;

/** What the host started the service with, as it came. */
export type LaunchRecord = { [F in LaunchField]?: unknown };

export interface ScreenConstants {
  KScreenW: number;
  KScreenH: number;
  KPlatIOS: boolean;
  KPlatAndroid: boolean;
  /** There is a home indicator to keep clear of. */
  KisIPhoneX: boolean;
}

/** Everything that holds for one running service. */
export interface Session {
  readonly variables: LaunchRecord;
  readonly Api: Record<string, string>;
  deffines: Theme;
  ConstDeffines: ScreenConstants;
  /** Usage code of the service, part of every usage report. */
  features: string;
  /** What has come for the service while another one covered it. */
  readonly waiting: (() => void)[];
  /** Addresses that something new was sent to without an answer, and nobody has looked for it since. */
  readonly unseen: Set<string>;
  /** The screen in front, by its route's key. */
  screen?: string;
  /** The forms that were sent without an answer: what they hold may have arrived. */
  readonly unclear: Set<string>;
  /** Told when the platform has answered a screen: what is looked for there can be seen. */
  looking?(): void;
}

const screenConstants = (): ScreenConstants => {
  const { width, height } = Dimensions.get('window');
  const ios = platform === 'ios';
  return {
    KScreenW: width,
    KScreenH: height,
    KPlatIOS: ios,
    KPlatAndroid: !ios,
    KisIPhoneX: ios && height >= 812,
  };
};

const newSession = (parameters: LaunchRecord, deffines?: Theme): Session => ({
  variables: { ...parameters },
  Api: {},
  deffines: { ...deffines, ...themeOf(parameters.app) },
  ConstDeffines: screenConstants(),
  features: '',
  waiting: [],
  unseen: new Set(),
  unclear: new Set(),
});

/** The service in front, and what holds for it. */
export let session = newSession({});
export let { variables, Api, deffines, ConstDeffines } = session;

function take(next: Session) {
  session = next;
  ({ variables, Api, deffines, ConstDeffines } = next);
}

/** The services that the host has open, the one in front last. */
const running: Session[] = [];

/** Puts a service before the others: at its start, when it is touched, when the one above it has closed. */
export function bringToFront(own: Session) {
  if (own === session && running.at(-1) === own) return;
  forget(own);
  running.push(own);
  take(own);
  for (const goOn of own.waiting.splice(0)) goOn();
}

function forget(own: Session) {
  const place = running.indexOf(own);
  if (place >= 0) running.splice(place, 1);
}

/** Ends a service. What was still to come for it never does, and the one below it goes on. */
export function closeSession(own: Session) {
  forget(own);
  own.waiting.length = 0;
  const below = running.at(-1);
  if (own === session && below) bringToFront(below);
}

/** Whether another service is open below the one in front. */
export const coversAnother = () => running.length > 1;

/** Does something for a service, as soon as no other covers it. */
export function whenInFront(own: Session, work: () => void) {
  if (own === session) work();
  else own.waiting.push(work);
}

/**
 * What the service in front waits for. Should another cover it meanwhile, the work runs on, and what follows it
 * waits until the service is in front again.
 */
export async function here<T>(work: Promise<T>, own = session): Promise<T> {
  await work.catch(() => {});
  while (own !== session) await new Promise<void>(goOn => own.waiting.push(goOn));
  return work;
}

/** Lets some time pass; should another service cover this one meanwhile, also until it is in front again. */
export const pause = (time: number) => here(new Promise<void>(done => setTimeout(done, time)));

export function startSession(parameters: LaunchRecord): Session {
  bringToFront(newSession(parameters, deffines));
  const { homeStr = '', hospitalNo = '' } = parameters;
  Api.Getcliniccharges = `${homeStr}/proc/getcliniccharges?plat=RN&partner=qv100000&format=json&hospitalNo=${hospitalNo}`;
  Api.GetclinicchargesVersion = '1.0.0';
  return session;
}

/** The service that a screen belongs to. */
export const SessionContext = createContext<Session | undefined>(undefined);
export const useSession = (): Session => useContext(SessionContext) ?? session;

/** Gives the running service the theme of an edition, and measures the screen again. */
export function SeviceConfig(app: unknown) {
  session.deffines = { ...deffines, ...themeOf(app) };
  session.ConstDeffines = screenConstants();
  take(session);
}

/** Gives the running service the host's own colour in place of the edition's, where it has one. */
export function setMainColor(mainColor?: string) {
  if (!mainColor) return;
  session.deffines = { ...deffines, mainColor };
  take(session);
}

/** A launch field as text; empty when it is missing or isn't one. */
export const launchText = (field: LaunchField): string => textOf(variables[field]);

/** Whether the service was opened from a push message. */
export const openedByPush = (): boolean =>
  !['', '0', 'false', 'null', 'undefined'].includes(String(variables.isPush));

export const isEdition = (...editions: readonly Edition[]): boolean => {
  const edition = editionOf(variables.app);
  return edition !== undefined && editions.includes(edition);
};

/** The word for a member in titles and texts. */
export const memberTitle = () => (isEdition('RILOM') ? '就诊人' : '成员');

/** Adds a service's operations to `Api`: the address under the key, the version under key + "Version". */
export function installEndpoints(table: Endpoints) {
  const server = serverOf(table, variables);
  for (const [key, [path]] of Object.entries(table.rows)) {
    Api[key] = `${server}${path}`;
    Api[`${key}Version`] = endpointVersion(table, key, variables.app);
  }
}

export interface Address {
  url: string;
  version: string;
}

/** Where an operation is for the running service. */
export type Operation = () => Address;

/**
 * The operations of a table by their names: `const members = operationsOf(memberEndpoints)`, then
 * `call(members.GetMemberList, ...)`. The running service's row holds; where it has none, the table's own.
 */
export const operationsOf = <K extends string>(table: Endpoints<K>): Record<K, Operation> => {
  const where = (key: K): Operation => {
    const own = () => ({
      url: serverOf(table, variables) + table.rows[key][0],
      version: endpointVersion(table, key, variables.app),
    });
    return () => {
      const url = Api[key];
      return url === undefined ? own() : { url, version: Api[`${key}Version`] ?? '' };
    };
  };
  const keys = Object.keys(table.rows) as K[];
  return Object.fromEntries(keys.map(key => [key, where(key)])) as Record<K, Operation>;
};
