import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/**
 * Parses a medicine. `recordOf` also keeps the fields that are not listed here. The guidance sheet shows those fields.
 */
export const readDrug = recordOf({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);
