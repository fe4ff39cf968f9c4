import { rawDatePart } from '../../../trelliskit/rules/dates';
import type { Fields } from '../../../trelliskit/rules/json';
import { nameToSend, sexOf } from '../../../trelliskit/rules/person';
import type { Service } from '../../../trelliskit/service';
import {
  knownMemberChangesIdType,
  newMemberChoosesIdType,
  sendsAllDocuments,
  sendsAnyDocument,
  sendsSexAndBirthday,
  showsHealthRows,
} from '../../rules';
import type { DetailRecord } from '../detail/detailRecord';
import { type HealthInfo, healthInfoOf } from '../form/fields';
import { isFaultyNumber, RESIDENT_ID, tidyIdNo, toldByNumber } from '../idNumber';
import { documentsOf, HOLDER, type IdDocument, type MemberInfo } from '../member';

/** The field values of the form for editing a member. */
export interface Changes {
  name: string;
  relationship: string;
  sex: string;
  birthday: string;
  documents: readonly IdDocument[];
  /** Whether the user may enter sex and birthday manually when the resident ID number is masked or invalid. */
  takesPerson: boolean;
  health: HealthInfo;
}

/**
 * Returns which fields the edit form shows and sends. If `forConsultation` is true, the form has no health fields, and
 * the user cannot change the type of an ID document.
 */
export const scopeOf = (service: Service, forConsultation = false) => {
  const takesAll = sendsAllDocuments(service);
  return forConsultation
    ? { choosesType: false, listsAll: takesAll, sendsPerson: takesAll, sendsAny: false, hasHealth: false }
    : {
        choosesType: knownMemberChangesIdType(service),
        listsAll: knownMemberChangesIdType(service),
        sendsPerson: sendsSexAndBirthday(service),
        sendsAny: sendsAnyDocument(service),
        hasHealth: showsHealthRows(service),
      };
};

const toldBy = ({ idType, idNo = '' }: IdDocument) => toldByNumber(idType, idNo);
const toldByAny = (documents: readonly IdDocument[]) => documents.map(toldBy).filter(Boolean).at(-1);

/**
 * Returns whether the user enters sex and birthday manually.
 * - With a valid resident ID number, returns false, because the number encodes sex and birthday.
 * - With a masked or invalid resident ID number, returns `takesPerson`.
 * - Without a resident ID number, returns true.
 */
export const isByHand = ({ documents, takesPerson }: Changes) =>
  !toldByAny(documents) &&
  (takesPerson || !documents.some(({ idType, idNo }) => idNo && (idType || RESIDENT_ID) === RESIDENT_ID));

export function startOf(member: MemberInfo, detail?: Partial<DetailRecord>): Changes {
  const documents = documentsOf(member);
  const told = toldByAny(documents);
  const sex = told?.sex ?? sexOf(member.sex);
  const birthday = told?.birthday ?? rawDatePart(member.birthday ?? '');
  return {
    name: member.name,
    // Without the member's details, an empty relationship is unknown: don't save the member as the account holder.
    relationship: member.relationship || (detail ? HOLDER : ''),
    sex,
    birthday,
    documents,
    takesPerson: detail?.idTypeEditFlag === '1' || !sex || !birthday,
    health: healthInfoOf(detail),
  };
}

/** Returns the form values with one document changed. A valid resident ID number also sets sex and birthday. */
export function withDocument(changes: Changes, index: number, part: Partial<IdDocument>): Changes {
  const before = changes.documents[index];
  if (!before) return changes;
  const document = { ...before, ...part, idType: part.idType ?? (before.idType || RESIDENT_ID) };
  document.idNo = tidyIdNo(document.idNo ?? '', document.idType);
  return {
    ...changes,
    ...toldBy(document),
    documents: changes.documents.map((other, i) => (i === index ? document : other)),
    takesPerson: part.idType ? part.idType !== RESIDENT_ID : changes.takesPerson,
  };
}

/**
 * Returns the validation error for an ID document, if any. An empty ID number is an error if the saved document
 * (`before`) had a number. In some editions, an empty ID number is always an error.
 */
export function documentFault(service: Service, { idType, idNo = '' }: IdDocument, before?: IdDocument) {
  if (isFaultyNumber(idType, idNo)) return '身份证号码错误，请核对后重试';
  return idNo || (!before?.idNo && !newMemberChoosesIdType(service)) ? undefined : '请填写证件号码';
}

/**
 * Returns the fields of each request needed to save the form. Most editions send one request per changed ID document.
 * If no document has changed, one request is still sent.
 */
export function editPatientRequests(
  { service, launch }: Service,
  member: MemberInfo,
  changes: Changes,
  { sendsPerson, sendsAny, hasHealth } = scopeOf(service),
): readonly (Fields & { idType?: string })[] {
  const { app, userId, plat } = launch;
  const { relationship, sex, birthday, documents, health } = changes;
  const common = {
    app,
    userId,
    plat,
    headIcon: '',
    name: nameToSend(changes.name, member.name),
    pid: member.pid,
    ...(relationship && { relationship }),
    ...((sendsPerson || isByHand(changes)) && { sex, birthday }),
    ...(hasHealth && health),
  };
  if (sendsAllDocuments(service)) return [{ ...common, authenticatedIdNos: documents }];

  const before = documentsOf(member);
  const changed = documents.filter(
    ({ idType, idNo }, i) => idNo && (idType !== before[i]?.idType || idNo !== before[i]?.idNo),
  );
  const kept = documents.filter(({ idType, idNo }) => idNo && (sendsAny || idType === RESIDENT_ID)).at(-1);
  return (changed.length ? changed : [kept]).map(document => ({
    ...common,
    ...(document && { idNo: document.idNo?.toUpperCase(), idType: document.idType || RESIDENT_ID }),
  }));
}
