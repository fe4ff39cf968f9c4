import { textOf } from '../rules/json';
import type { LaunchRecord, Service } from '.';
import { type Edition, editionOf, type Hospital, isHospital } from './editions';

/** Operations on the hospital platform. */
export interface Endpoints<K extends string = string> {
  rows: { readonly [key in K]: readonly [path: string, version: string] };
  /** Their server, where it isn't always the launch field `msaHost`. */
  server?(launch: LaunchRecord): unknown;
  /** The versions that an edition changes. */
  editions?: { [E in Edition]?: { readonly [key in NoInfer<K>]?: string } };
  /** Those that a hospital does in whatever edition has none of its own. */
  hospitals?: { [H in Hospital]?: { readonly [key in NoInfer<K>]?: string } };
}

/** Checks a table as it is written: an edition can only change what there is. */
export const endpoints = <K extends string>(table: Endpoints<K>) => table;

/** Hosts that fetch reports elsewhere say so. */
export const fetchServer = ({ fetchFlag, fetchAddress, msaHost }: LaunchRecord) =>
  String(fetchFlag) === '1' ? fetchAddress : msaHost;

export interface Address {
  url: string;
  version: string;
}

export function endpointVersion<K extends string>(
  { rows, editions = {}, hospitals = {} }: Endpoints<K>,
  key: K,
  { app, hospitalNo }: LaunchRecord,
): string {
  const edition = editionOf(app);
  const hospital = (Object.keys(hospitals) as Hospital[]).find(name => isHospital(hospitalNo, name));
  const own = (edition && editions[edition]?.[key]) ?? (hospital && hospitals[hospital]?.[key]);
  return own ?? rows[key]?.[1] ?? '';
}

function addressIn<K extends string>(table: Endpoints<K>, key: K, launch: LaunchRecord): Address {
  const server = table.server ? table.server(launch) : launch.msaHost;
  return {
    url: textOf(server) + table.rows[key][0],
    version: endpointVersion(table, key, launch),
  };
}

/** Has a service ask for these operations as this table says, whoever knows them in another form. */
export function installEndpoints({ launch, addresses }: Service, table: Endpoints) {
  for (const key of Object.keys(table.rows)) addresses[key] = addressIn(table, key, launch);
}

/** Where an operation is for a service. */
export type Operation = (service: Service) => Address;

/**
 * The operations of a table by their names: `const members = operationsOf(memberEndpoints)`, then
 * `call(members.GetMemberList, ...)`. What the service has installed holds; else the table itself.
 */
export const operationsOf = <K extends string>(table: Endpoints<K>): Record<K, Operation> => {
  const where =
    (key: K): Operation =>
    ({ launch, addresses }) =>
      addresses[key] ?? addressIn(table, key, launch);
  const keys = Object.keys(table.rows) as K[];
  return Object.fromEntries(keys.map(key => [key, where(key)])) as Record<K, Operation>;
};
