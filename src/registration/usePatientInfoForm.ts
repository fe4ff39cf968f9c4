import { useState } from 'react';
import { RESIDENT_ID_TYPE, tidyIdNo } from '../patients';
import { useFormErrors, type ValidationCheck } from '../trelliskit/form';
import { errorMessageOf } from '../trelliskit/request';
import { isSameValue } from '../trelliskit/rules/json';
import {
  ageFromBirthday,
  hasChineseCharacter,
  isSameName,
  prepareNameToSend,
  sexText,
  withStandardDot,
} from '../trelliskit/rules/person';
import { hasEmoji, tidyTypedNumber, withoutSpaces } from '../trelliskit/rules/text';
import { IdNumberInfo, sexAndBirthdayOfIdNo, ValidateTools } from '../trelliskit/rules/validate';
import { useNavigate } from '../trelliskit/screens/navigation';
import { type Service, useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { showNotice } from '../trelliskit/web/notice';
import type { PatientInfo, StepProps } from '.';
import { confirmIdentity } from './confirmIdentity';
import { EXISTING_CARD_MESSAGES, hospitalTextOr } from './defaultTexts';
import {
  certificateNameOf,
  certificateOptionsOf,
  commonFieldsFor,
  ID_CARD_NAME,
  needsDialog,
  PatientType,
  type Registration,
  type RegistrationConfig,
  registrationOperations,
  residentIdOf,
} from './registration';
import { formRouteOf } from './rules';
import { useStoredPhotos } from './storedRegistration';

/**
 * Returns the name of an ID document type. If the hospital's settings lack the name, returns `ID_CARD_NAME` for an ID card
 * or if no type is set, and otherwise an empty string.
 */
const certificateLabelOf = (config: RegistrationConfig, type = '') =>
  certificateNameOf(config, type) || (['', RESIDENT_ID_TYPE].includes(type) ? ID_CARD_NAME : '');

// The platform's codes for ID document types in registration. Except for the ID card, they differ from the `idType` codes
// of members, where '2' is a passport.
const MILITARY_ID_TYPES = ['2', '3'];
const TRAVEL_PERMIT_TYPES = ['4', '5'];
const PASSPORT_TYPE = '6';

/**
 * Returns whether the document type is a passport or travel permit. These documents don't carry a resident ID number.
 */
const isTravelDocument = (type = '') => [...TRAVEL_PERMIT_TYPES, PASSPORT_TYPE].includes(type);

/** Returns whether the document is the ID of a soldier or armed police officer. Its number contains Chinese characters. */
const isMilitaryId = (type = '') => MILITARY_ID_TYPES.includes(type);

/**
 * Returns the form's initial values, from the first of these sources that exists: a saved draft, the details recognised
 * in the ID photo, or the family member's details.
 */
function initialInfoOf({
  registration,
  certificateType,
  recognised: recognisedInfo,
  draft,
}: RouteParams): PatientInfo {
  const { config, patient } = registration;
  const defaultType = certificateOptionsOf(registration)[0]?.documentType;
  if (draft)
    return {
      // A newborn's draft is stored without a document type.
      certificateType: draft.certificateType || defaultType,
      patientName: draft.patientName,
      sex: draft.sex,
      identityCard: draft.identityCard,
      birthday: draft.birthday,
      familyAddress: draft.familyAddress,
      nation: draft.nationName,
      patientHead: draft.patientHead,
    };
  const initialType = certificateType ?? defaultType ?? '';
  if (recognisedInfo)
    return {
      certificateType: initialType,
      patientName: recognisedInfo.patientName,
      sex: recognisedInfo.sex,
      identityCard: recognisedInfo.identityCard,
      birthday: recognisedInfo.birth,
      familyAddress: recognisedInfo.familyAddress,
      nation: recognisedInfo.nation,
      patientHead: recognisedInfo.patientHead,
    };
  const isIdCard = certificateLabelOf(config, initialType) === ID_CARD_NAME;
  return {
    certificateType: initialType,
    patientName: patient?.name ?? '',
    sex: '',
    identityCard: patient && isIdCard ? residentIdOf(patient) : '',
    birthday: '',
    familyAddress: '',
    nation: '',
    patientHead: '',
  };
}
type RouteParams = StepProps<'FirstVisitRegistration_VEKOR'>['route']['params'];

const MAX_NAME_LENGTH = 20;

function isNameTooLong(name: string, certificateLabel: string): boolean {
  // Whether the 10-character limit applies. It doesn't apply to a name with a middle dot, such as "阿卜杜拉·买买提".
  const hasShortLimit =
    (certificateLabel === ID_CARD_NAME || hasChineseCharacter(name)) && !withStandardDot(name).includes('·');
  return name.length > (hasShortLimit ? 10 : MAX_NAME_LENGTH);
}

interface CheckOptions {
  /** The patient's age group, a `PatientType`. */
  patientType: string;
  /** True if `identityCard` must be a resident ID number. */
  isResidentId: boolean;
  hasInvalidNameLength: boolean;
}

function patientInfoChecksOf(
  { patientName, sex, identityCard = '', birthday, familyAddress }: PatientInfo,
  { patientType, isResidentId, hasInvalidNameLength }: CheckOptions,
): readonly ValidationCheck<'name' | 'sex' | 'number' | 'birthday' | 'address'>[] {
  const isNewborn = patientType === PatientType.Newborn;
  const isChild = patientType === PatientType.Child;
  const isAdult = (ageFromBirthday(IdNumberInfo.getBirth(identityCard)) ?? 0) >= 18;
  const requiresResidentId = isResidentId && !isNewborn;
  return [
    ['name', hasInvalidNameLength, '请输入合理的姓名'],
    ['name', hasEmoji(patientName), '姓名中不能包含特殊字符'],
    ['sex', !sexText(sex), '请输入性别'],
    ['number', !isNewborn && !identityCard, isResidentId ? '请输入身份证号码' : '请输入证件号码'],
    ['number', requiresResidentId && !ValidateTools.validateIdCard(identityCard), '请输入正确的身份证号码'],
    ['number', requiresResidentId && isChild && isAdult, '您已超过18岁'],
    ['number', hasEmoji(identityCard), '证件号码中不能包含特殊字符'],
    ['birthday', !birthday, '请输入出生日期'],
    ['address', !familyAddress, '请输入家庭住址详细地址'],
    ['address', hasEmoji(familyAddress), '家庭住址中不能包含特殊字符'],
  ];
}

/**
 * Asks the platform whether the patient can be registered. If not, usually because the patient already has a card,
 * shows the reason and returns false.
 */
async function checkPatientEligibility(
  { service, call, showError, showDialog, busy }: Service,
  registration: Registration,
  { patientName, identityCard }: PatientInfo,
): Promise<boolean> {
  const requestFields = { ...commonFieldsFor(service, registration), patientName, identityCard };
  const result = await busy(call(registrationOperations.Whetherregisterorbinding, requestFields));
  if (result.ok) return true;
  const existingCardMessage = EXISTING_CARD_MESSAGES[result.code];
  if (existingCardMessage) {
    const html = hospitalTextOr(existingCardMessage, registration.config.patientRecordedShow);
    await showNotice(service, { html, buttons: ['确定'] });
  } else if (needsDialog(result)) await showDialog({ title: errorMessageOf(result), buttons: ['确定'] });
  else showError(result);
  return false;
}

/**
 * The form for the patient's basic details. `goToNextStep` validates the details, lets the user confirm them, and
 * checks that the patient isn't registered yet. Then it opens the hospital's registration form.
 */
export function usePatientInfoForm(params: RouteParams) {
  const service = useService();
  const { registration, draft } = params;
  const { config, patientType } = registration;
  const navigate = useNavigate();
  const [agreed, setAgreed] = useState(true);
  const storedPhotos = useStoredPhotos(draft);
  const photos = draft ? storedPhotos : params.photos;
  const [initialInfo] = useState(() => initialInfoOf(params));
  const [input, setInput] = useState(initialInfo);
  const changeInput = (changes: Partial<PatientInfo>) => setInput(previous => ({ ...previous, ...changes }));

  /** The length limit doesn't apply to these names, because the user didn't type them in this form. */
  const prefilledNames = [initialInfo.patientName, registration.patient?.name ?? ''];
  const certificateLabel = certificateLabelOf(config, input.certificateType);
  const isNewborn = patientType === PatientType.Newborn;
  const isChild = patientType === PatientType.Child;
  const hasPhotos = draft ? !!draft.patientCredentFrontUrl : photos.length > 0;
  // The document number is treated as a resident ID number in two cases:
  // - The document is an ID card.
  // - The user photographed a child's document, other than a passport or travel permit.
  const isResidentId =
    certificateLabel === ID_CARD_NAME || (isChild && hasPhotos && !isTravelDocument(input.certificateType));
  const normaliseCertificateNumber = (text: string) =>
    isResidentId ? tidyIdNo(text, RESIDENT_ID_TYPE) : tidyTypedNumber(text).slice(0, 100).toUpperCase();
  const sexAndBirthdayFromId =
    isResidentId && !isNewborn
      ? sexAndBirthdayOfIdNo(normaliseCertificateNumber(input.identityCard ?? ''))
      : undefined;
  const info = { ...input, ...sexAndBirthdayFromId };
  const errors = useFormErrors({
    name: info.patientName,
    sex: info.sex,
    number: [info.certificateType, info.identityCard],
    birthday: info.birthday,
    address: info.familyAddress,
    agreement: agreed,
  });

  const goToNextStep = useSubmit(async () => {
    const patientName = prepareNameToSend(info.patientName, draft?.patientName ?? registration.patient?.name);
    const identityCard = isNewborn ? '' : normaliseCertificateNumber(info.identityCard ?? '');
    const normalisedInfo = {
      ...info,
      patientName,
      identityCard,
      familyAddress: withoutSpaces(info.familyAddress),
    };
    const isNamePrefilled = prefilledNames.some(name => isSameName(name, patientName));
    const hasInvalidNameLength =
      patientName.length < 2 || (!isNamePrefilled && isNameTooLong(patientName, certificateLabel));
    const checks = patientInfoChecksOf(normalisedInfo, { patientType, isResidentId, hasInvalidNameLength });
    if (errors.showAny([...checks, ['agreement', !agreed, '请阅读并同意《首诊建档须知》']])) return;

    const identity = { name: patientName, certificateNumber: identityCard, isResidentId };
    const { identityInformationShow, identityInformationShowFlag } = config;
    const needsConfirmation = identityInformationShowFlag !== '0';
    if (needsConfirmation && !(await confirmIdentity(service, identityInformationShow, identity))) return;

    // A draft's patient was already checked before the draft was saved.
    if (!draft && !(await checkPatientEligibility(service, registration, normalisedInfo))) return;
    const blankCertificateFields = { certificateType: undefined, identityCard: undefined };
    const formInfo = isNewborn ? { ...normalisedInfo, ...blankCertificateFields } : normalisedInfo;
    navigate(formRouteOf(service), { registration, info: formInfo, photos, draft });
  });

  return {
    info,
    errors,
    photos,
    certificateLabel,
    isNewborn,
    isResidentId,
    agreed,
    setAgreed,
    goToNextStep,
    changeInput,
    changeCertificateNumber(text: string) {
      // A military ID's number contains Chinese characters. On iOS, changing the text would interrupt the typing of a
      // Chinese word, so only `goToNextStep` normalises such a number.
      const keepsTypedText = !isResidentId && isMilitaryId(input.certificateType);
      changeInput({ identityCard: keepsTypedText ? text : normaliseCertificateNumber(text) });
    },
    hasChanges: !isSameValue(input, initialInfo),
    canSelectCertificateType: !draft && !hasPhotos && certificateOptionsOf(registration).length > 1,
    /** True if the sex and birthday come from the resident ID number. The user can't edit them then. */
    hasDerivedSexAndBirthday: !!sexAndBirthdayFromId,
    maxNameLength: Math.max(MAX_NAME_LENGTH, ...prefilledNames.map(name => name.length)),
  };
}
