import { Dimensions } from 'react-native';
import { platform } from '../device/platform';
import { textOf } from '../rules/json';
import { type Edition, editionOf, type Theme, themeOf } from './editions';
import { type Endpoints, endpointVersion } from './endpoints';

/** What the host started the service with, as it came, and what screens leave there for the next one. */
export type LaunchRecord = Record<string, unknown>;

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
});

export let session = newSession({});
export let { variables, Api, deffines, ConstDeffines } = session;

/** Makes a session the current one; a root does this when the user touches it again. */
export function resumeSession(next: Session) {
  session = next;
  ({ variables, Api, deffines, ConstDeffines } = next);
}

/** Does something in a running service, whichever the user touched last. */
export function within(service: Session, work: () => void) {
  const touched = session;
  resumeSession(service);
  try {
    work();
  } finally {
    resumeSession(touched);
  }
}

export function startSession(parameters: LaunchRecord): Session {
  resumeSession(newSession(parameters, deffines));
  const { homeStr = '', hospitalNo = '' } = parameters;
  Api.Getcliniccharges = `${homeStr}/proc/getcliniccharges?plat=RN&partner=qv100000&format=json&hospitalNo=${hospitalNo}`;
  Api.GetclinicchargesVersion = '1.0.0';
  return session;
}

/** Gives the running service the theme of an edition, and measures the screen again. */
export function SeviceConfig(app: unknown) {
  session.deffines = { ...deffines, ...themeOf(app) };
  session.ConstDeffines = screenConstants();
  resumeSession(session);
}

/** A launch field as text; empty when it is missing or isn't one. */
export const launchText = (field: string): string => textOf(variables[field]);

export const isEdition = (...editions: Edition[]): boolean => {
  const edition = editionOf(variables.app);
  return edition !== undefined && editions.includes(edition);
};

/** The word for a member in titles and texts. */
export const memberTitle = () => (isEdition('RILOM') ? '就诊人' : '成员');

/** Adds a service's operations to `Api`: the address under the key, the version under key + "Version". */
export function installEndpoints(table: Endpoints) {
  const base = table.server?.(variables) ?? launchText('msaHost');
  for (const [key, [path]] of Object.entries(table.rows)) {
    Api[key] = `${base}${path}`;
    Api[`${key}Version`] = endpointVersion(table, key, variables.app);
  }
}
