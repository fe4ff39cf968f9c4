import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/** Reads a medicine. `recordOf` keeps the fields not listed here, and the guidance sheet shows them. */
export const readDrug = recordOf({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);
