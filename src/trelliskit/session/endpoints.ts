import { type Edition, editionOf } from './editions';

/** A service's operations on the hospital platform. */
export interface Endpoints {
  rows: Record<string, readonly [path: string, version: string]>;
  /** Their server, where it isn't always the launch field `msaHost`. */
  server?(launch: Record<string, unknown>): unknown;
  /** The versions that an edition changes. */
  editions?: { [E in Edition]?: Record<string, string> };
}

export const endpointVersion = ({ rows, editions }: Endpoints, key: string, app: unknown) => {
  const edition = editionOf(app);
  return (edition && editions?.[edition]?.[key]) ?? rows[key]?.[1] ?? '';
};

/** Settings that the platform keeps for each hospital, the same for every edition. */
export const settingOperations = {
  checkhospitalappservice: ['/appinfo/checkhospitalappservice', '2.0.0'],
  gethospbindmode: ['/appinfo/hospital/gethospbindmode', '4.0.0'],
  querypatientinfolist: ['/patientuser/patient/querypatientinfolist', '4.0.0'],
} as const;
