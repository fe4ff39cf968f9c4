import { createContext, useContext } from 'react';
import type { Host } from '../host';
import type { Overlay } from '../overlay';
import type { Call, ShowError } from '../request';
import type { Send } from '../request/send';
import { fieldsOf, readJson, textOf } from '../rules/json';
import type { Edition, Theme } from './editions';
import type { Address } from './endpoints';
import type { Session } from './session';

/** The fields of the launch record: what hosts give stands in `host/launch.ts`. */
export interface LaunchFields {
  /** The platform's token for questionnaires and documents, once a service has asked for it. */
  tokenStr: unknown;
}
export type LaunchField = keyof LaunchFields;

/** What the host started the service with, as it came. */
export type LaunchRecord = { [F in LaunchField]?: unknown };

/**
 * A running service, with all that its screens work with. Several can be open at once, so nothing of it is shared.
 * Components take what they need from `useService()`; other functions are given it first: `loadVisit(service, id)`.
 */
export interface Service extends Overlay {
  /** All of it, to hand on. */
  readonly service: Service;
  readonly launch: LaunchRecord;
  /** A launch field as text; empty when it is missing or isn't one. */
  launchText(field: LaunchField): string;
  /** Whether the service runs in one of these editions. */
  is(...editions: readonly Edition[]): boolean;
  theme: Theme;
  /** Asks the platform. */
  readonly call: Call;
  /** Changes something on the platform. */
  readonly send: Send;
  /** Tells the user of a failure. */
  readonly showError: ShowError;
  readonly host: Host;

  // What the kit notes for it; screens need none of it.

  /** Usage code of the service, part of every usage report. */
  features: string;
  /** Where its operations are, by their names. */
  readonly addresses: Record<string, Address>;
  /** Its account's, as soon as the service is drawn. */
  session?: Session;
  /** What has to wait until no other service covers this one. */
  readonly waiting: (() => void)[];
  /** The screen in front, by its route's key. */
  screen?: string;
  /** That screen's header is dark, and what the phone writes above it light. */
  isDark?: boolean;
  /** The forms that were sent without an answer: what they hold may have arrived. */
  readonly unconfirmedScreens: Set<string>;
  /** Told when the platform has answered a screen: what is looked for there can be seen. */
  onLoadSuccess?(): void;
}

/** The service that a component stands in. */
export const ServiceContext = createContext<Service | undefined>(undefined);

/** What a component's service has: `const { launch, call, toast } = useService()`. */
export function useService(): Service {
  const service = useContext(ServiceContext);
  if (!service) throw new Error('useService must be called inside a `ServiceProvider`');
  return service;
}

/** Whether the service was opened from a push message. */
export const openedByPush = ({ launch }: Service): boolean =>
  !['', '0', 'false', 'null', 'undefined'].includes(String(launch.isPush));

/** What a host names, as the number of an order: by itself, or within one of the records that it hands over. */
export const namedAtLaunch = ({ launch }: Service, field: string): string =>
  [launch, launch.targetPageParams, launch.lookReportAndVisitParmas, launch.pushInfo]
    .map(record => textOf(fieldsOf(readJson(record))[field]))
    .find(Boolean) ?? '';

/** Gives a service the host's own colour in place of the edition's, where it has one. */
export function setMainColor(service: Service, mainColor?: string) {
  if (mainColor) service.theme = { ...service.theme, mainColor };
}
