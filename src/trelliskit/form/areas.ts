import { recordParser, textOf } from '../rules/json';

/** Parses a province, city or district. */
export const parseArea = recordParser({ areaCode: textOf, areaName: textOf });
export type Area = ReturnType<typeof parseArea>;

export interface SelectedArea {
  province?: Area;
  city?: Area;
  /** Missing for cities that have no districts. */
  district?: Area;
}
