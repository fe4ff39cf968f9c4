import { recordOf, textOf } from '../rules/json';

/** A province, a city or a district. */
export const readArea = recordOf({ areaCode: textOf, areaName: textOf });
export type Area = ReturnType<typeof readArea>;

export interface ChosenArea {
  province?: Area;
  city?: Area;
  /** Some cities have none. */
  district?: Area;
}
