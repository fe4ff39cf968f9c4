import { isComposing, tidyTypedNumber } from '../../trelliskit/rules/text';
import { sexAndBirthdayOfIdNo, ValidateTools } from '../../trelliskit/rules/validate';

export const RESIDENT_ID_TYPE = '1';
const MILITARY_ID_TYPE = '5';
/** The IDs of military and armed police officers. Their numbers contain Chinese characters, such as "军字第0012345号". */
const officerIdTypes = [MILITARY_ID_TYPE, '14'];

/** Removes spaces from a typed or pasted ID number, unless the user is still typing a Chinese word in an officer's ID. */
export const idNoWithoutSpaces = (text: string, idType: string) =>
  officerIdTypes.includes(idType) && isComposing(text) ? text : tidyTypedNumber(text);

/**
 * Normalises a typed or pasted ID number: removes spaces and limits the length. An officer's ID keeps its letter case.
 * All other IDs are converted to upper case.
 */
export const tidyIdNo = (text: string, idType: string) => {
  const idNo = idNoWithoutSpaces(text, idType).slice(0, idType === MILITARY_ID_TYPE ? 30 : 18);
  return officerIdTypes.includes(idType) ? idNo : idNo.toUpperCase();
};

/**
 * Returns the sex and birthday encoded in a resident ID number. Returns `undefined` for other document types and for
 * invalid numbers.
 */
export const sexAndBirthdayOfDocument = (idType: string, idNo: string) =>
  idType === RESIDENT_ID_TYPE ? sexAndBirthdayOfIdNo(idNo) : undefined;

export const isInvalidIdNo = (idType: string, idNo: string) =>
  idType === RESIDENT_ID_TYPE && !!idNo && !ValidateTools.validateIdCard(idNo);
