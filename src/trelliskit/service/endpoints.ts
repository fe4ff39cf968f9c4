import { textOf } from '../rules/json';
import type { LaunchParameters, Service } from '.';
import { type Edition, editionOf, type Hospital, isHospital } from './editions';

/** A table of operations on the hospital platform. */
export interface Endpoints<K extends string = string> {
  rows: { readonly [key in K]: readonly [path: string, version: string] };
  /** Returns the server URL for these operations. Defaults to the launch parameter `msaHost`. */
  server?(launch: LaunchParameters): unknown;
  /** Version overrides by edition. */
  editions?: { [E in Edition]?: { readonly [key in NoInfer<K>]?: string } };
  /** Version overrides by hospital. An edition's override takes precedence. */
  hospitals?: { [H in Hospital]?: { readonly [key in NoInfer<K>]?: string } };
}

/**
 * Returns `table` unchanged. Exists only so that TypeScript rejects an override for an operation that is not in `rows`.
 */
export const defineEndpoints = <K extends string>(table: Endpoints<K>) => table;

/**
 * Returns the URL of the server for reports and medicines, taken from the launch parameters. The URL is `fetchAddress`
 * if `fetchFlag` is "1", and `msaHost` otherwise.
 */
export const reportServer = ({ fetchFlag, fetchAddress, msaHost }: LaunchParameters) =>
  String(fetchFlag) === '1' ? fetchAddress : msaHost;

export interface Endpoint {
  url: string;
  version: string;
}

/**
 * Returns an operation's version in this table. The service may have installed another table with the same operation.
 * To get the version that requests use, call the operation: `cardOperations.GetBindPhone(service).version`.
 */
export function endpointVersion<K extends string>(
  { rows, editions = {}, hospitals = {} }: Endpoints<K>,
  key: K,
  { app, hospitalNo }: LaunchParameters,
): string {
  const edition = editionOf(app);
  const hospital = (Object.keys(hospitals) as Hospital[]).find(name => isHospital(hospitalNo, name));
  const override = (edition && editions[edition]?.[key]) ?? (hospital && hospitals[hospital]?.[key]);
  return override ?? rows[key]?.[1] ?? '';
}

function endpointFor<K extends string>(table: Endpoints<K>, key: K, launch: LaunchParameters): Endpoint {
  const server = table.server ? table.server(launch) : launch.msaHost;
  return {
    url: textOf(server) + table.rows[key][0],
    version: endpointVersion(table, key, launch),
  };
}

/**
 * Makes a service use the URLs and versions in `table`. They apply to every operation with a matching name, and replace
 * any that were installed earlier under that name.
 */
export function installEndpoints({ launch, endpoints }: Service, table: Endpoints) {
  for (const key of Object.keys(table.rows)) endpoints[key] = endpointFor(table, key, launch);
}

export type Operation = (service: Service) => Endpoint;

/**
 * Creates an `Operation` for each row of `table`, to pass to `call`. A service can override an operation's URL and
 * version with `installEndpoints`.
 */
export const operationsOf = <K extends string>(table: Endpoints<K>): Record<K, Operation> => {
  const operationFor =
    (key: K): Operation =>
    ({ launch, endpoints }) =>
      endpoints[key] ?? endpointFor(table, key, launch);
  const keys = Object.keys(table.rows) as K[];
  return Object.fromEntries(keys.map(key => [key, operationFor(key)])) as Record<K, Operation>;
};
