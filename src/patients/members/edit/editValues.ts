import { rawDatePart } from '../../../trelliskit/rules/dates';
import { type Fields, withoutEmptyFields } from '../../../trelliskit/rules/json';
import { sexCodeOf } from '../../../trelliskit/rules/person';
import type { Service } from '../../../trelliskit/service';
import {
  canChangeMemberIdType,
  maxNameLengthInEditForm,
  requiresSexAndBirthday,
  sendsAllDocuments,
  sendsLastDocumentOfAnyType,
  showsHealthRows,
} from '../../rules';
import type { MemberDetail } from '../detail/detailRecord';
import { type HealthInfo, healthInfoOf } from '../form/fields';
import { isInvalidIdNo, RESIDENT_ID_TYPE, sexAndBirthdayOfDocument, tidyIdNo } from '../idNumber';
import {
  ACCOUNT_HOLDER,
  type IdDocument,
  idDocumentsOf,
  isAccountHolder,
  type MemberInfo,
  nameToSend,
} from '../member';

/** The field values of the form for editing a member. */
export interface EditValues {
  name: string;
  relationship: string;
  sex: string;
  birthday: string;
  documents: readonly IdDocument[];
  canEnterSexAndBirthday: boolean;
  health: HealthInfo;
}

/**
 * Returns which fields the edit form shows, requires and sends. If `forConsultation` is true, the form has no health
 * fields, doesn't ask for consent to save a minor, and the user cannot change the type of an ID document.
 */
export function formOptionsOf(service: Service, forConsultation = false) {
  if (forConsultation)
    return {
      maxNameLength: 20,
      canChangeIdType: false,
      canShowAllDocuments: sendsAllDocuments(service),
      requiresSexAndBirthday: sendsAllDocuments(service),
      sendsUnchangedDocumentOfAnyType: false,
      hasHealthFields: false,
      needsMinorConsent: false,
    };
  return {
    maxNameLength: maxNameLengthInEditForm(service),
    canChangeIdType: canChangeMemberIdType(service),
    canShowAllDocuments: canChangeMemberIdType(service),
    requiresSexAndBirthday: requiresSexAndBirthday(service),
    sendsUnchangedDocumentOfAnyType: sendsLastDocumentOfAnyType(service),
    hasHealthFields: showsHealthRows(service),
    needsMinorConsent: true,
  };
}

const sexAndBirthdayFromDocument = ({ idType, idNo = '' }: IdDocument) =>
  sexAndBirthdayOfDocument(idType, idNo);
const sexAndBirthdayFromDocuments = (documents: readonly IdDocument[]) =>
  documents.map(sexAndBirthdayFromDocument).filter(Boolean).at(-1);

/**
 * Returns the default relationship for a member who has none yet. The default is `ACCOUNT_HOLDER` if the member list has
 * loaded and doesn't include the account holder. Otherwise the default is "", which selects no relationship.
 */
const defaultRelationshipFor = (members?: readonly MemberInfo[]) =>
  members && !members.some(isAccountHolder) ? ACCOUNT_HOLDER : '';

export function initialValuesOf(
  member: MemberInfo,
  detail?: Partial<MemberDetail>,
  memberList?: readonly MemberInfo[],
  forConsultation = false,
): EditValues {
  const documents = idDocumentsOf(member);
  const encodedSexAndBirthday = sexAndBirthdayFromDocuments(documents);
  const savedBirthday = rawDatePart(member.birthday ?? '');
  // The saved sex takes precedence over the sex in the ID number, so that saving the form doesn't change it. When the
  // user selects a patient for a consultation, the same applies to the birthday.
  const sex = sexCodeOf(member.sex) || (encodedSexAndBirthday?.sex ?? '');
  const birthday = (forConsultation && savedBirthday) || (encodedSexAndBirthday?.birthday ?? savedBirthday);
  return {
    name: member.name,
    // Without the member's details, the platform may have a relationship that is missing here: don't replace it.
    relationship: member.relationship || (detail ? defaultRelationshipFor(memberList) : ''),
    sex,
    birthday,
    documents,
    // For a consultation, a missing sex or birthday can't be added here. The consultation screens refer the user to the
    // form in the member list instead.
    canEnterSexAndBirthday:
      (detail ?? member).idTypeEditFlag === '1' || (!forConsultation && (!sex || !birthday)),
    health: healthInfoOf(detail),
  };
}

/** Returns the form values with one document changed. A valid resident ID number also sets sex and birthday. */
export function withChangedDocument(
  values: EditValues,
  index: number,
  changes: Partial<IdDocument>,
): EditValues {
  const previousDocument = values.documents[index];
  if (!previousDocument) return values;
  const document = {
    ...previousDocument,
    ...changes,
    idType: changes.idType ?? (previousDocument.idType || RESIDENT_ID_TYPE),
  };
  document.idNo = tidyIdNo(document.idNo ?? '', document.idType);
  return {
    ...values,
    ...sexAndBirthdayFromDocument(document),
    documents: values.documents.map((existingDocument, i) => (i === index ? document : existingDocument)),
    canEnterSexAndBirthday: changes.idType
      ? changes.idType !== RESIDENT_ID_TYPE
      : values.canEnterSexAndBirthday,
  };
}

export function documentErrorOf({ idType, idNo }: IdDocument) {
  if (!idNo) return '请填写证件号码';
  return isInvalidIdNo(idType, idNo) ? '身份证号码错误，请核对后重试' : undefined;
}

/**
 * Returns the fields of each request needed to save the form. Most editions send one request per changed ID document.
 * If no document has changed, one request is still sent.
 */
export function requestFieldsForChanges(
  { service, launch }: Service,
  member: MemberInfo,
  values: EditValues,
  {
    requiresSexAndBirthday: alwaysSendsSexAndBirthday,
    sendsUnchangedDocumentOfAnyType,
    hasHealthFields,
  } = formOptionsOf(service),
): readonly (Fields & { idType?: string })[] {
  const { app, userId, plat } = launch;
  const { relationship, sex, birthday, documents, health } = values;
  const commonFields: Fields = {
    app,
    userId,
    plat,
    headIcon: '',
    name: nameToSend(values.name),
    pid: member.pid,
  };
  if (relationship) commonFields.relationship = relationship;
  if (alwaysSendsSexAndBirthday || values.canEnterSexAndBirthday)
    Object.assign(commonFields, withoutEmptyFields({ sex, birthday }));
  if (hasHealthFields) Object.assign(commonFields, health);
  if (sendsAllDocuments(service)) return [{ ...commonFields, authenticatedIdNos: documents }];

  const requestFieldsFor = ({ idNo, idType }: IdDocument) => ({
    ...commonFields,
    idNo: idNo?.toUpperCase(),
    idType: idType || RESIDENT_ID_TYPE,
  });
  const savedDocuments = idDocumentsOf(member);
  const changedDocuments = documents.filter(({ idType, idNo }, index) => {
    const savedDocument = savedDocuments[index];
    return idNo && (idType !== savedDocument?.idType || idNo !== savedDocument?.idNo);
  });
  if (changedDocuments.length) return changedDocuments.map(requestFieldsFor);
  const unchangedDocument = documents
    .filter(({ idType, idNo }) => idNo && (sendsUnchangedDocumentOfAnyType || idType === RESIDENT_ID_TYPE))
    .at(-1);
  return [unchangedDocument ? requestFieldsFor(unchangedDocument) : commonFields];
}
