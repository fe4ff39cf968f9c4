import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/** A medicine with its guidance, which goes to the sheet as it came. */
export const readDrug = recordOf({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);
