import { recordOf, textOf } from '../rules/json';
import { endpoints } from '../session/endpoints';

/** A province, a city or a district. */
export const readArea = recordOf({ areaCode: textOf, areaName: textOf });
export type Area = ReturnType<typeof readArea>;

export interface ChosenArea {
  province?: Area;
  city?: Area;
  /** Some cities have none. */
  district?: Area;
}

export const areaEndpoints = endpoints({
  rows: { SearchAreas: ['/baseinfo/area/searchareas', '2.0.0'] },
});
