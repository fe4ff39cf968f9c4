import { recordOf, textOf } from '../rules/json';

/** Parses a province, city or district. */
export const readArea = recordOf({ areaCode: textOf, areaName: textOf });
export type Area = ReturnType<typeof readArea>;

export interface ChosenArea {
  province?: Area;
  city?: Area;
  /** Missing for cities that have no districts. */
  district?: Area;
}
