import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';

/** Parses a medicine's name and copies its other fields unchanged, for `MedicineGuideSections` to display. */
export const parseDrug = recordParser({ drugName: textOf });
export type SpecialDrug = ReturnType<typeof parseDrug>;
export const parseDrugs = listParser(parseDrug);
