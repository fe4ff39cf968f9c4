import { tidyNumber } from '../../trelliskit/rules/text';
import { sexAndBirthdayOfIdNo, ValidateTools } from '../../trelliskit/rules/validate';

export const RESIDENT_ID_TYPE = '1';
const OFFICER_ID_TYPE = '5';

/**
 * Normalises a typed or pasted ID number: removes spaces and limits the length. A military officer's ID keeps its
 * letter case. All other IDs are converted to upper case.
 */
export const tidyIdNo = (text: string, idType: string) => {
  const idNo = tidyNumber(text);
  return idType === OFFICER_ID_TYPE ? idNo.slice(0, 30) : idNo.slice(0, 18).toUpperCase();
};

/**
 * Returns the sex and birthday encoded in a resident ID number. Returns `undefined` for other document types and for
 * invalid numbers.
 */
export const sexAndBirthdayOfDocument = (idType: string, idNo: string) =>
  idType === RESIDENT_ID_TYPE ? sexAndBirthdayOfIdNo(idNo) : undefined;

export const isInvalidIdNo = (idType: string, idNo: string) =>
  idType === RESIDENT_ID_TYPE && !!idNo && !ValidateTools.validateIdCard(idNo);
