import { textOf } from '../rules/json';
import type { LaunchRecord } from '.';
import { type Edition, editionOf } from './editions';

/** Operations on the hospital platform. */
export interface Endpoints<K extends string = string> {
  rows: { readonly [key in K]: readonly [path: string, version: string] };
  /** Their server, where it isn't always the launch field `msaHost`. */
  server?(launch: LaunchRecord): unknown;
  /** The versions that an edition changes. */
  editions?: { [E in Edition]?: { readonly [key in NoInfer<K>]?: string } };
}

/** Checks a table as it is written: an edition can only change what there is. */
export const endpoints = <K extends string>(table: Endpoints<K>) => table;

/** Hosts that fetch reports elsewhere say so. */
export const fetchServer = ({ fetchFlag, fetchAddress, msaHost }: LaunchRecord) =>
  String(fetchFlag) === '1' ? fetchAddress : msaHost;

export const serverOf = ({ server }: Endpoints, launch: LaunchRecord): string =>
  textOf(server ? server(launch) : launch.msaHost);

export const endpointVersion = <K extends string>({ rows, editions }: Endpoints<K>, key: K, app: unknown) => {
  const edition = editionOf(app);
  return (edition && editions?.[edition]?.[key]) ?? rows[key]?.[1] ?? '';
};
