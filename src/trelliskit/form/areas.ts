import type { Endpoints } from '../session/endpoints';

/** A province, a city or a district. */
export interface Area {
  areaCode: string;
  areaName: string;
}

export interface ChosenArea {
  province?: Area;
  city?: Area;
  /** Some cities have none. */
  district?: Area;
}

export const areaEndpoints = {
  rows: { SearchAreas: ['/baseinfo/area/searchareas', '2.0.0'] },
} satisfies Endpoints;
