import { dayIn } from '../../../trelliskit/rules/dates';
import type { Fields } from '../../../trelliskit/rules/json';
import { tidyName } from '../../../trelliskit/rules/person';
import type { Service } from '../../../trelliskit/service';
import {
  asksSexAndBirthday,
  needsIdNo,
  sendsAllDocuments,
  sendsAnyDocument,
  showsHealthRows,
} from '../../rules';
import type { DetailRecord } from '../detail/detailRecord';
import { type HealthInfo, healthInfoOf } from '../form/fields';
import { isFaultyNumber, RESIDENT_ID, tidyIdNo, toldByNumber } from '../idNumber';
import { documentsOf, HOLDER, type IdDocument, type MemberInfo } from '../member';

/** A member's data while they are being changed. */
export interface Changes {
  name: string;
  relationship: string;
  sex: string;
  birthday: string;
  documents: readonly IdDocument[];
  /** Sex and birthday are entered by hand, not told by a resident's number. */
  byHand: boolean;
  health: HealthInfo;
}

const toldBy = ({ idType, idNo = '' }: IdDocument) => toldByNumber(idType, idNo);

export function startOf(member: MemberInfo, detail: Partial<DetailRecord>): Changes {
  const documents = documentsOf(member);
  const told = documents.map(toldBy).filter(Boolean).at(-1);
  const { sex = '', birthday = '' } = member;
  return {
    name: member.name,
    relationship: member.relationship || HOLDER,
    sex: sex === '1' || sex === '2' ? sex : (told?.sex ?? ''),
    birthday: told?.birthday ?? dayIn(birthday),
    documents,
    byHand: detail.idTypeEditFlag === '1',
    health: healthInfoOf(detail),
  };
}

/** Another number or type of one document, with what the number then tells of the member. */
export function withDocument(changes: Changes, index: number, part: Partial<IdDocument>): Changes {
  const before = changes.documents[index];
  if (!before) return changes;
  const document = { ...before, ...part, idType: part.idType ?? (before.idType || RESIDENT_ID) };
  document.idNo = tidyIdNo(document.idNo ?? '', document.idType);
  return {
    ...changes,
    ...toldBy(document),
    documents: changes.documents.map((other, i) => (i === index ? document : other)),
    byHand: part.idType ? part.idType !== RESIDENT_ID : changes.byHand,
  };
}

/** Why a document can't be sent as it has been filled in. A number that was never given may stay open. */
export function documentFault(service: Service, { idType, idNo = '' }: IdDocument, before?: IdDocument) {
  if (isFaultyNumber(idType, idNo)) return '身份证号码错误，请核对后重试';
  return idNo || (!before?.idNo && !needsIdNo(service, idType)) ? undefined : '请填写证件号码';
}

/**
 * The change requests. As a rule one takes a single document, so each changed document has its own.
 */
export function editPatientRequests(
  { service, launch }: Service,
  member: MemberInfo,
  changes: Changes,
): readonly (Fields & { idType?: string })[] {
  const { app, userId, plat } = launch;
  const { relationship, sex, birthday, documents, health } = changes;
  const common = {
    app,
    userId,
    plat,
    headIcon: '',
    name: tidyName(changes.name),
    pid: member.pid,
    relationship,
    ...(asksSexAndBirthday(service) && { sex, birthday }),
    ...(showsHealthRows(service) && health),
  };
  if (sendsAllDocuments(service)) return [{ ...common, authenticatedIdNos: documents }];

  const before = documentsOf(member);
  const changed = documents.filter(
    ({ idType, idNo }, i) => idNo && (idType !== before[i]?.idType || idNo !== before[i]?.idNo),
  );
  const kept = sendsAnyDocument(service)
    ? documents.at(-1)
    : documents.filter(({ idType, idNo }) => idType === RESIDENT_ID && idNo).at(-1);
  return (changed.length ? changed : [kept]).map(document => ({
    ...common,
    ...(document && { idNo: document.idNo?.toUpperCase(), idType: document.idType || RESIDENT_ID }),
  }));
}
