import { nameToSend, tidyName } from '../../../trelliskit/rules/person';
import { ValidateTools } from '../../../trelliskit/rules/validate';
import type { Service } from '../../../trelliskit/service';
import { RESIDENT_ID } from '../../members/idNumber';
import { documentsOf, type IdDocument, type MemberInfo } from '../../members/member';
import { canChooseIdTypeForCard, cardNumberRuleFor, isOrdinaryCard } from '../../rules';
import type { BindCardRecord } from '../BindCardService';
import { HEALTH_CODE, type HospitalCardType, ID_CARD_TYPE } from '../cardHospitals';

/** The field values of the card binding form. */
export interface CardValues {
  name: string;
  idNo: string;
  idType: string;
  idTypeName: string;
  /** True if the platform has marked the ID document's number as unchangeable. */
  isIdNoLocked: boolean;
  cardNo: string;
  /** True if the card number was scanned from a QR code. */
  isScanned: boolean;
  code: string;
}

/** Returns the form values for an ID document. */
export const documentValues = ({ idNo, idType, idTypeName, status }: IdDocument) => ({
  idNo: idNo ?? '',
  idType: idType || RESIDENT_ID,
  idTypeName: idTypeName?.trim() || '居民身份证',
  isIdNoLocked: status === '1' && !!idNo,
});

export function initialCardValues(card: HospitalCardType, member: MemberInfo, cardNo = ''): CardValues {
  const [document] = isOrdinaryCard(card) ? documentsOf(member) : [];
  const residentId = { idNo: member.patientSn, idType: RESIDENT_ID, idTypeName: '身份证' };
  const documentFields = documentValues(document ?? residentId);
  return { name: member.name ?? '', ...documentFields, cardNo, isScanned: false, code: '' };
}

const DEFAULT_NAME = '默认成员';

/**
 * Returns which fields are editable. The result depends on the member's saved name and ID number. If it depended on the
 * typed text, a field could become read-only while the user types.
 */
export function editableFields(
  service: Service,
  card: HospitalCardType,
  member: MemberInfo,
  { isIdNoLocked, isScanned }: CardValues,
) {
  const initialValues = initialCardValues(card, member);
  const isMemberEditable = !member.editFlag || member.editFlag === '0';
  if (initialValues.name === DEFAULT_NAME) return { name: true, idNo: true, cardNo: true };
  if (canChooseIdTypeForCard(service, card))
    return { name: isMemberEditable && !isIdNoLocked, idNo: !isIdNoLocked, cardNo: true };
  const isHealthCode = card.cardType === HEALTH_CODE;
  const isIdentityEditable = isMemberEditable || !initialValues.idNo || (isHealthCode && !isScanned);
  return { name: isIdentityEditable, idNo: isIdentityEditable, cardNo: isIdentityEditable || !isHealthCode };
}

/** Returns the validation error for a card number, or `undefined` if the number is valid. */
function cardNumberError(service: Service, card: HospitalCardType, cardNo: string): string | undefined {
  const { usesDocumentNumber, optional, pattern, errorMessage } = cardNumberRuleFor(service, card);
  if (usesDocumentNumber) return undefined;
  if (pattern && !pattern.test(cardNo)) return errorMessage ?? `请输入正确的${card.cardName}`;
  return cardNo || optional ? undefined : `请填写${card.cardName}`;
}

/** Returns the form's validation checks, in the order in which errors are reported. */
export function validationChecks(service: Service, card: HospitalCardType, values: CardValues) {
  const { idNo, idType, idTypeName, cardNo, code } = values;
  const name = tidyName(values.name);
  const cardNoError = cardNumberError(service, card, cardNo) ?? '';
  return [
    ['name', !name, '请填写真实姓名'],
    ['name', name.length === 1, '真实姓名填写错误，请重试'],
    ['idNo', !idNo, `请填写${idTypeName}号`],
    ['idNo', idType === RESIDENT_ID && !ValidateTools.validateIdCard(idNo), '身份证号码错误，请核对后重试'],
    ['code', !!card.mobile && !code, '请输入验证码'],
    ['cardNo', !!cardNoError, cardNoError],
  ] as const;
}

/** Returns the type of the ID document that the binding request sends. */
function idTypeToSend(service: Service, card: HospitalCardType, member: MemberInfo, values: CardValues) {
  let idType: string | undefined;
  if (card.cardType === ID_CARD_TYPE) idType = member.idType?.trim();
  else if (canChooseIdTypeForCard(service, card)) idType = values.idType;
  return idType || RESIDENT_ID;
}

export function bindCardRecordOf(
  { service, launch }: Service,
  card: HospitalCardType,
  member: MemberInfo,
  values: CardValues,
): BindCardRecord {
  const { app, plat, userId } = launch;
  const { cardType, hospitalNo, mobile } = card;
  const idNo = values.idNo.toUpperCase();
  const cardNo = cardType === HEALTH_CODE ? values.cardNo.toUpperCase() : values.cardNo;
  const record: BindCardRecord = {
    app,
    hospitalNo,
    plat,
    userId,
    cardNo: cardNumberRuleFor(service, card).usesDocumentNumber ? idNo : cardNo,
    cardType,
    idNo,
    patientName: nameToSend(values.name, member.name),
    pid: member.pid,
    recordId: '',
    idType: idTypeToSend(service, card, member, values),
  };
  return mobile ? { ...record, mobile, code: values.code } : record;
}
