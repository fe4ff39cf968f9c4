import { createContext, useContext } from 'react';
import type { Host } from '../host';
import type { Overlay } from '../overlay';
import type { Call, ShowError } from '../request';
import type { Send } from '../request/send';
import { fieldsOf, parseJson, textOf } from '../rules/json';
import type { Edition, Theme } from './editions';
import type { Endpoint } from './endpoints';
import type { Session } from './session';

/**
 * The launch parameters. This declaration holds the parameter that the app sets itself. `host/launch.ts` adds the
 * host's parameters through declaration merging.
 */
export interface LaunchFields {
  /** The platform's token for questionnaires and documents. `loadPlatformToken` fetches it if it is missing. */
  tokenStr: unknown;
}
export type LaunchField = keyof LaunchFields;

/** The launch parameters from the host. The values are not validated. */
export type LaunchParameters = { [F in LaunchField]?: unknown };

/**
 * Everything that the screens of one running service need. Several services can be open at once, so each has its own
 * object. Components get the service from `useService()`. Other functions take the service as their first argument.
 */
export interface Service extends Overlay {
  /**
   * A reference to this same object, so that one line can get both the service and its fields:
   * `const { service, call } = useService()`.
   */
  readonly service: Service;
  readonly launch: LaunchParameters;
  /** Returns a launch parameter as a string, or "" if the parameter is neither a string nor a finite number. */
  launchText(field: LaunchField): string;
  isEdition(...editions: readonly Edition[]): boolean;
  theme: Theme;
  /** Requests data from the platform. */
  readonly call: Call;
  /** Sends a change (write request) to the platform. */
  readonly send: Send;
  /**
   * Shows a toast that explains why a request failed. No toast is shown for `SILENT_FAILURE`. By default, an ended
   * session gets no toast either.
   */
  readonly showError: ShowError;
  readonly host: Host;

  // The shared code in `trelliskit` manages the fields below. Screens rarely need these fields.

  /** The code that identifies this service in usage analytics. */
  features: string;
  /** The URL and version of platform operations, by operation name. `installEndpoints` adds the entries. */
  readonly endpoints: Record<string, Endpoint>;
  /** The session of the service's account. Set when the service is mounted. */
  session?: Session;
  /** Callbacks that are waiting for this service to become the frontmost service. */
  readonly waitingCallbacks: (() => void)[];
  focusedRouteKey?: string;
  /** Whether the focused screen has a dark header, which needs light status bar text. */
  hasDarkHeader?: boolean;
  /**
   * The route keys of screens that sent a change to the platform but got no readable response. The platform may have
   * saved the change anyway.
   */
  readonly unconfirmedRouteKeys: Set<string>;
  /**
   * Called when a screen loads data successfully. If a submission gets no response, the user can go and check whether
   * it was saved. `send` then sets this callback, so that the next successful load clears the warning about submitting
   * twice.
   */
  onLoadSuccess?(): void;
}

/** Provides the service that a component belongs to. */
export const ServiceContext = createContext<Service | undefined>(undefined);

/** Returns the component's service: `const { launch, call, toast } = useService()`. */
export function useService(): Service {
  const service = useContext(ServiceContext);
  if (!service) throw new Error('useService must be called inside a `ServiceProvider`');
  return service;
}

export const wasOpenedByPush = ({ launch }: Service): boolean =>
  !['', '0', 'false', 'null', 'undefined'].includes(String(launch.isPush));

/**
 * Returns a value that the host passed at launch, such as an order ID. Looks for `field` among the top-level launch
 * parameters first, then inside the three nested objects below.
 */
export const launchValueOf = ({ launch }: Service, field: string): string =>
  [launch, launch.targetPageParams, launch.lookReportAndVisitParmas, launch.pushInfo]
    .map(record => textOf(fieldsOf(parseJson(record))[field]))
    .find(Boolean) ?? '';

/** Overrides the edition's main colour with the host's colour, if the host provides one. */
export function setMainColor(service: Service, mainColor?: string) {
  if (mainColor) service.theme = { ...service.theme, mainColor };
}
