import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/** Reads a medicine. Its guidance fields are kept unchanged for the guidance sheet. */
export const readDrug = recordOf({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);
