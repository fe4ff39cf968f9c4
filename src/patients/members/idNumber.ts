import { withoutBlanks } from '../../trelliskit/rules/text';
import { holderOf, ValidateTools } from '../../trelliskit/rules/validate';

export const RESIDENT_ID = '1';
const OFFICER_ID = '5';

/**
 * A number as it is typed or pasted: without blanks, which don't count for its length, and in capitals where
 * small letters mean nothing.
 */
export const tidyIdNo = (text: string, idType: string) => {
  const number = withoutBlanks(text);
  return idType === OFFICER_ID ? number.slice(0, 30) : number.slice(0, 18).toUpperCase();
};

/** What a resident's number says of its holder; nothing for other documents and faulty numbers. */
export const toldByNumber = (idType: string, idNo: string) =>
  idType === RESIDENT_ID ? holderOf(idNo) : undefined;

export const isFaultyNumber = (idType: string, idNo: string) =>
  idType === RESIDENT_ID && !!idNo && !ValidateTools.validateIdCard(idNo);
