import {
  type Fields,
  fieldsOf,
  listOf,
  listParser,
  parseJson,
  recordParser,
  textOf,
} from '../../trelliskit/rules/json';
import { ageFromBirthday, personText, sexCodeOf } from '../../trelliskit/rules/person';

export interface IdDocument {
  idType: string;
  idNo?: string;
  /** "1" if the number can no longer be changed. */
  status?: string;
  idTypeName?: string;
}

/**
 * A member of the account: the account holder, or a patient whom the holder looks after. A member has no phone number
 * here: the hospital keeps it, and `GetBindPhone` requests it to verify a user who binds a card.
 */
export interface MemberInfo {
  /**
   * The member's ID on the platform. Don't confuse it with `patientId`, the patient's number at one hospital, which comes
   * with a visit, report or order.
   */
  pid: string;
  name: string;
  /** The member's relationship to the account holder. See `isAccountHolder` for the holder's own value. */
  relationship?: string;
  /** "1" is male, "2" female. */
  sex?: string;
  birthday?: string;
  age?: string | number;
  idNo?: string;
  /** The same number as `idNo`, under the name that the platform's member list uses. */
  patientSn?: string;
  idType?: string;
  idTypeName?: string;
  /** "1" if the platform marks the member's name and ID number as no longer editable. */
  editFlag?: string;
  authenticatedIdNos?: IdDocument[];
  /** "1" if at least one hospital card is bound. */
  bindCardFlag?: string;
  bindCardCount?: string | number;
  isDefault?: string;
  /** "1" if the member has passed identity verification (the face check). */
  identityStatus?: string;
  /** "1" if the identity verification has not expired. */
  authoritySwitch?: string;
  cardNo?: string;
  /** "1" if the user may enter sex and birthday manually. The platform sends this flag with the member's details. */
  idTypeEditFlag?: string;
  /** The record as the platform sent it. See `receivedRecordOf`. */
  received?: Fields;
}

/** The placeholder name of a member whose real name is unknown. */
export const DEFAULT_NAME = '默认成员';

/** The `relationship` value that the app sends for the account holder ("self"). */
export const ACCOUNT_HOLDER = '本人';

const idTypeNames: Record<string, string> = {
  '1': '居民身份证',
  '2': '护照 ',
  '3': '港澳通行证',
  '4': '居民户口簿',
  '5': '军官证 ',
  '6': '医保卡',
  '7': '香港居民身份证',
  '8': '澳门居民身份证',
  '9': '台湾居民身份证',
  '10': '台湾居民来往内地通行证',
  '11': '驾驶证',
  '12': '出生证',
  '13': '外国人永久居住证',
  '14': '武警证',
};

export const idTypeNameOf = (code: unknown) => idTypeNames[String(code)] ?? '居民身份证';

const parseIdDocuments = listParser(
  recordParser({ idType: textOf, idNo: textOf, status: textOf, idTypeName: textOf }),
);

/**
 * Returns a member's ID documents, filling in missing type names. If `authenticatedIdNos` is empty, returns one
 * document built from the member's `idType` and `patientSn`.
 */
export function idDocumentsOf(member: MemberInfo): IdDocument[] {
  const { idType, patientSn: idNo, editFlag: status, idTypeName, authenticatedIdNos } = member;
  const authenticatedDocuments = parseIdDocuments(parseJson(authenticatedIdNos));
  const documents = authenticatedDocuments.length
    ? authenticatedDocuments
    : parseIdDocuments([{ idType, idNo, status, idTypeName }]);
  return documents.map(document => ({
    ...document,
    idTypeName: document.idTypeName || idTypeNameOf(document.idType),
  }));
}

/**
 * Returns `member` with the ID documents from the member's details, unless the details have fewer. The platform may omit
 * documents from the member list or from the details, and saving an incomplete list would delete the others.
 */
export const withDocumentsFrom = <M extends MemberInfo>(detail: MemberInfo | undefined, member: M): M =>
  listOf(parseJson(detail?.authenticatedIdNos)).length >= idDocumentsOf(member).length
    ? { ...member, authenticatedIdNos: detail?.authenticatedIdNos }
    : member;

/** Parses a member from the platform's response. Converts numbers to strings and drops `null` fields. */
export function parseMember<T extends MemberInfo>(raw: unknown): T {
  const received = fieldsOf(raw);
  const entries = Object.entries(received)
    .filter(([, value]) => value !== null)
    .map(([field, value]) => [field, typeof value === 'number' ? String(value) : value]);
  const member = Object.fromEntries(entries) as unknown as T & { birthDay?: string };
  member.name ??= '';
  if (member.birthDay) member.birthday = member.birthDay;
  // The platform may send the ID document number in only one of these fields.
  member.idNo ||= member.patientSn;
  member.patientSn ||= member.idNo;
  const age = ageFromBirthday(member.birthday);
  if (!member.age && age !== undefined) member.age = String(age);
  if (sexCodeOf(member.sex)) member.sex = sexCodeOf(member.sex);
  return { ...member, received };
}

/**
 * Returns the member's record as the platform sent it, to pass to the host or to a web page of the platform. If the
 * record has no list of ID documents, one is added.
 */
export function receivedRecordOf(member: MemberInfo): Fields {
  const record: Fields = member.received ?? { ...member };
  const hasDocuments = listOf(parseJson(record.authenticatedIdNos)).length > 0;
  return hasDocuments ? record : { ...record, authenticatedIdNos: idDocumentsOf(member) };
}

/** Returns whether the member is the account holder. The platform may have stored the relationship as "我" ("me"). */
export const isAccountHolder = ({ relationship }: Pick<MemberInfo, 'relationship'>) =>
  relationship === ACCOUNT_HOLDER || relationship === '我';

/** Returns whether the member has passed identity verification and the verification has not expired. */
export const isVerified = ({ identityStatus, authoritySwitch }: MemberInfo) =>
  identityStatus === '1' && authoritySwitch === '1';

/**
 * Returns whether the member's name and existing ID numbers are locked against editing. The lock applies once the
 * member has a bound hospital card or has passed identity verification.
 */
export const isIdentityLocked = ({ bindCardFlag, identityStatus }: MemberInfo) =>
  bindCardFlag === '1' || identityStatus === '1';

/** Formats a member's name, sex and age, such as "林知夏  女  34岁". */
export const memberText = ({ name, sex, age }: MemberInfo) => personText(name, sex, age);

/** Returns a typed name as it is sent to the platform: trimmed, and with its first no-break space as a normal space. */
export const nameToSend = (name: string) => name.replace('\u00A0', ' ').trim();
