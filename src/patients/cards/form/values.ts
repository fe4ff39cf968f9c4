import { ValidateTools } from '../../../trelliskit/rules/validate';
import type { Service } from '../../../trelliskit/service';
import { RESIDENT_ID_TYPE } from '../../members/idNumber';
import {
  DEFAULT_NAME,
  type IdDocument,
  idDocumentsOf,
  type MemberInfo,
  nameToSend,
} from '../../members/member';
import { canChooseIdTypeForCard, cardNumberRuleFor, isOrdinaryCard } from '../../rules';
import type { BindCardRequest } from '../BindCardService';
import { type CardOption, HEALTH_CODE_TYPE, ID_CARD_TYPE } from '../cardHospitals';

/** The field values of the card binding form. */
export interface CardValues {
  name: string;
  idNo: string;
  idType: string;
  idTypeName: string;
  /** True if the platform has marked the ID document's number as unchangeable. */
  isIdNoLocked: boolean;
  cardNo: string;
  isCardNoScanned: boolean;
  smsCode: string;
}

export const documentValuesOf = ({ idNo, idType, idTypeName, status }: IdDocument) => ({
  idNo: idNo ?? '',
  idType: idType || RESIDENT_ID_TYPE,
  idTypeName: idTypeName?.trim() || '居民身份证',
  isIdNoLocked: status === '1' && !!idNo,
});

export function initialCardValuesOf(cardOption: CardOption, member: MemberInfo, cardNo = ''): CardValues {
  const [document] = isOrdinaryCard(cardOption) ? idDocumentsOf(member) : [];
  const residentIdDocument = { idNo: member.patientSn, idType: RESIDENT_ID_TYPE, idTypeName: '身份证' };
  const documentFields = documentValuesOf(document ?? residentIdDocument);
  return { name: member.name ?? '', ...documentFields, cardNo, isCardNoScanned: false, smsCode: '' };
}

/**
 * Returns which fields are editable. The result depends on the member's saved name and ID number. If it depended on the
 * typed text, a field could become read-only while the user types.
 */
export function editableFieldsFor(
  service: Service,
  cardOption: CardOption,
  member: MemberInfo,
  { isIdNoLocked, isCardNoScanned }: CardValues,
) {
  const initialValues = initialCardValuesOf(cardOption, member);
  const isMemberEditable = !member.editFlag || member.editFlag === '0';
  if (initialValues.name === DEFAULT_NAME) return { name: true, idNo: true, cardNo: true };
  if (canChooseIdTypeForCard(service, cardOption))
    return { name: isMemberEditable && !isIdNoLocked, idNo: !isIdNoLocked, cardNo: true };
  const isHealthCode = cardOption.cardType === HEALTH_CODE_TYPE;
  const isIdentityEditable = isMemberEditable || !initialValues.idNo || (isHealthCode && !isCardNoScanned);
  return { name: isIdentityEditable, idNo: isIdentityEditable, cardNo: isIdentityEditable || !isHealthCode };
}

function cardNumberErrorOf(service: Service, cardOption: CardOption, cardNo: string): string | undefined {
  const { usesDocumentNumber, optional, pattern, errorMessage } = cardNumberRuleFor(service, cardOption);
  if (usesDocumentNumber) return undefined;
  if (pattern && !pattern.test(cardNo)) return errorMessage ?? `请输入正确的${cardOption.cardName}`;
  return cardNo || optional ? undefined : `请填写${cardOption.cardName}`;
}

/** Returns the form's validation checks, in the order in which errors are reported. */
export function validationChecksOf(service: Service, cardOption: CardOption, values: CardValues) {
  const { idNo, idType, idTypeName, cardNo, smsCode } = values;
  const name = values.name.trim();
  const cardNoError = cardNumberErrorOf(service, cardOption, cardNo) ?? '';
  return [
    ['name', !name, '请填写真实姓名'],
    ['name', name.length === 1, '真实姓名填写错误，请重试'],
    ['idNo', !idNo, `请填写${idTypeName}号`],
    [
      'idNo',
      idType === RESIDENT_ID_TYPE && !ValidateTools.validateIdCard(idNo),
      '身份证号码错误，请核对后重试',
    ],
    ['code', !!cardOption.mobile && !smsCode, '请输入验证码'],
    ['cardNo', !!cardNoError, cardNoError],
  ] as const;
}

function idTypeToSend(service: Service, cardOption: CardOption, member: MemberInfo, values: CardValues) {
  let idType: string | undefined;
  if (cardOption.cardType === ID_CARD_TYPE) idType = member.idType?.trim();
  else if (canChooseIdTypeForCard(service, cardOption)) idType = values.idType;
  return idType || RESIDENT_ID_TYPE;
}

export function bindCardRequestOf(
  { service, launch }: Service,
  cardOption: CardOption,
  member: MemberInfo,
  values: CardValues,
): BindCardRequest {
  const { app, plat, userId } = launch;
  const { cardType, hospitalNo, mobile } = cardOption;
  const idNo = values.idNo.toUpperCase();
  const cardNo = cardType === HEALTH_CODE_TYPE ? values.cardNo.toUpperCase() : values.cardNo;
  const request: BindCardRequest = {
    app,
    hospitalNo,
    plat,
    userId,
    cardNo: cardNumberRuleFor(service, cardOption).usesDocumentNumber ? idNo : cardNo,
    cardType,
    idNo,
    patientName: nameToSend(values.name),
    pid: member.pid,
    recordId: '',
    idType: idTypeToSend(service, cardOption, member, values),
  };
  return mobile ? { ...request, mobile, code: values.smsCode } : request;
}
