import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';

/** Parses a medicine. `recordOf` keeps the platform's other fields unchanged, and `MedicineGuide` displays them. */
export const readDrug = recordOf({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);
