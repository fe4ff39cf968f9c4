import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';

/** Parses a medicine's name and copies its other fields unchanged, for the `MedicineGuide` component to display. */
export const readDrug = recordParser({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof readDrug>;
export const readDrugs = listParser(readDrug);
