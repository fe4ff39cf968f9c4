import type { Service } from '../trelliskit/service';
import {
  byEdition,
  type Edition,
  exceptEditions,
  type Hospital,
  inEditions,
  isHospital,
} from '../trelliskit/service/editions';
import {
  type CardOption,
  CITY_CARD_TYPE,
  EXAMINATION_CARD_TYPE,
  FIRST_VISIT_TYPE,
  HEALTH_CODE_TYPE,
  ID_CARD_TYPE,
  INSURANCE_CARD_TYPE,
  VISIT_CARD_TYPE,
} from './cards/cardHospitals';
import { RESIDENT_ID_TYPE } from './members/idNumber';
import type { IdDocument } from './members/member';

// Rules that differ by edition or hospital: first for members, then for cards.

/** Whether the interface calls a family member 就诊人 (patient) instead of 成员 (member). */
export const callsMembersPatients = inEditions('RILOM');
/** The word for a family member in titles and buttons. Some hints and error messages say 成员 in every edition. */
export const memberTerm = (service: Service) => (callsMembersPatients(service) ? '就诊人' : '成员');
export const addMemberText = (service: Service) =>
  callsMembersPatients(service) ? '添加就诊人' : '创建新成员';
/** The message for an account without members, in services where the user can't add one. */
export const noMembersText = (service: Service) =>
  `请先在${memberTerm(service)}列表中添加${memberTerm(service)}`;
/** Whether the member list starts with a usage hint and has the "add member" button at the top. */
export const hasMemberListHint = inEditions('RILOM');
/** Whether the edit button is shown below the bound cards instead of on the member's identity panel. */
export const hasEditButtonBelowCards = inEditions('RILOM');
/** Whether users can authorise the sharing of a member's medical records across hospitals. */
export const canShareRecords = inEditions('VOMAR', 'PAVEK');
/** Whether one member can be set as the default patient for booking consultations. */
export const supportsDefaultPatient = inEditions('VOMAR');
/**
 * Whether a deletion sends extra details: the platform receives the member's `pid`, and the host receives the card
 * number. This applies to deleting a member or a card.
 */
export const sendsDeletionDetails = inEditions('VOMAR');
export const showsWholeCardNumbers = inEditions('PAVEK');
/**
 * Whether face recognition is available for a member. The host must support it, and the member must have a resident ID.
 */
export const canBeVerified = ({ launchText }: Service, { idType }: { idType?: string }) =>
  idType === RESIDENT_ID_TYPE && launchText('face_switch') === '1';
/** Whether a member's row has a button that opens the medical insurance voucher. No edition has this button yet. */
export const showsInsuranceVoucher = () => false;

/**
 * Whether the forms for new and existing members require sex and birthday. In the other editions, a new member has them
 * only if a resident ID number provides them.
 */
export const requiresSexAndBirthday = inEditions('RILOM', 'VOMAR', 'NOPIM', 'PAVEK', 'TIGAM');
/**
 * Whether the user can pick a new member's sex and birthday. For a resident ID, whose number provides both, this is
 * possible only in RILOM, or while the number is empty and optional.
 */
export const canPickSexAndBirthday = (
  service: Service,
  { idType, idNo }: Pick<IdDocument, 'idType' | 'idNo'>,
) =>
  idType !== RESIDENT_ID_TYPE || service.isEdition('RILOM') || (!idNo && !canChooseNewMemberIdType(service));
export const showsHealthRows = inEditions('VOMAR', 'TIGAM', 'RUVEM');

/** Whether the ID document types are loaded with `GetCredentials` instead of `gethospitalcertificatetype`. */
export const usesGetCredentials = inEditions('RILOM');
/**
 * Whether the form for a new member lets the user choose the ID document type. These editions also require an ID number,
 * and have their own version of `AddPatient`. See also `canChooseIdTypeForCard`.
 */
export const canChooseNewMemberIdType = inEditions('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'QUNOR', 'NAPEL');
/** Like `canChooseNewMemberIdType`, for the form that the host opens for a consultation (`PreviousPage.Host`). */
export const canChooseIdTypeForConsultation = inEditions('RILOM');
export const maxNameLengthInEditForm = byEdition({ RILOM: 60 }, 20);
/**
 * Whether the form for editing a member lets the user change the type of an ID document, and see all documents. These
 * editions have their own version of `EditPatient`.
 */
export const canChangeMemberIdType = inEditions('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'NAPEL');
/** Whether one request updates all of a member's ID documents, instead of one request per changed document. */
export const sendsAllDocuments = inEditions('RILOM');
/**
 * Whether saving a member with unchanged ID documents sends the last document of any type, instead of the last resident
 * ID. Ignored if `sendsAllDocuments` is true, and treated as false if the form was opened for a consultation.
 */
export const sendsLastDocumentOfAnyType = inEditions('VOMAR', 'TIGAM', 'PAVEK', 'NAPEL');

/** Whether the user must accept the hospital's notice before binding a card. */
export const requiresCardBindingNotice = inEditions('PAVEK');
/** Whether the host has its own page for first-visit registration. */
export const hostRegistersFirstVisits = inEditions('VOMAR');
/** Whether the card help page opens the built-in feedback screens. If false, the host handles feedback. */
export const hasFeedbackScreens = inEditions('TIGAM', 'VOMAR');
export const showsSampleCards = exceptEditions('RILOM');
/** Whether the card help page mentions only visit cards (就诊卡) and no other card types. */
export const mentionsOnlyVisitCards = inEditions('RILOM');
export const hasInsuranceNumberNotice = ({ isEdition }: Service, { cardType }: CardOption) =>
  cardType === INSURANCE_CARD_TYPE && isEdition('PAVEK');
/**
 * Whether a dialog lists possible causes when binding an ordinary card fails because the hospital can't find the patient.
 * If false, the platform's error message is shown.
 */
export const hasBindingFailureDialog = inEditions('QUNOR');
/** Whether the SMS verification page offers to move a card from someone else's account to the user's account. */
export const canTakeOverCards = inEditions('PAVEK');
/** Whether cards are bound with the platform operation `BindCardRILOM` instead of `BindCard`. */
export const usesBindCardRILOM = inEditions('RILOM');

/** Whether a card is an ordinary card, meaning any type other than an ID card or a health code. */
export const isOrdinaryCard = ({ cardType }: Pick<CardOption, 'cardType'>) =>
  cardType !== ID_CARD_TYPE && cardType !== HEALTH_CODE_TYPE;
export const encryptsBinding = ({ isEdition }: Service, cardOption: Pick<CardOption, 'cardType'>) =>
  isEdition('RILOM') || (isOrdinaryCard(cardOption) && isEdition('VOMAR'));

const idTypeChoiceEditions = ['RILOM', 'VOMAR', 'VEKOR', 'TIGAM', 'PAVEK', 'QUNOR', 'NAPEL'] as const;
/**
 * Whether the card binding form lets the user choose which type of ID document they registered with at the hospital,
 * unless the document's number is sent as the card number (`usesDocumentNumber`). If false, an ordinary card is always
 * bound with the type of a resident ID, even if the member has only a passport.
 */
export const canChooseIdTypeForCard = ({ isEdition }: Service, cardOption: CardOption) =>
  isOrdinaryCard(cardOption) && isEdition(...idTypeChoiceEditions);

/**
 * The conditions of a row in the rule tables below. The first row that matches the card, edition and hospital applies.
 * An omitted condition matches everything.
 */
interface RuleConditions {
  cardTypes?: readonly string[];
  editions?: readonly Edition[];
  hospitals?: readonly Hospital[];
}

const ruleFor = <R extends RuleConditions>(
  { isEdition }: Service,
  rules: readonly R[],
  { cardType, hospitalNo }: Pick<CardOption, 'cardType' | 'hospitalNo'>,
) =>
  rules.find(
    ({ cardTypes, editions, hospitals }) =>
      (!cardTypes || cardTypes.includes(cardType)) &&
      (!editions || isEdition(...editions)) &&
      (!hospitals || isHospital(hospitalNo, ...hospitals)),
  );

export const FIRST_VISIT_PAGE = 'FirstVisitRegistrationRootPage_VEKOR';

type CardScreen =
  'VerifyMobileDUNAKPage' | 'OrdinaryCard' | 'IdCard' | 'HealthCodeCard' | typeof FIRST_VISIT_PAGE;

/** The screen that opens when the user picks a card type to bind. */
const cardScreenRules: readonly (RuleConditions & { screen: CardScreen })[] = [
  { cardTypes: [VISIT_CARD_TYPE, INSURANCE_CARD_TYPE], editions: ['VOMAR'], screen: 'VerifyMobileDUNAKPage' },
  {
    cardTypes: [VISIT_CARD_TYPE, INSURANCE_CARD_TYPE, CITY_CARD_TYPE, EXAMINATION_CARD_TYPE],
    screen: 'OrdinaryCard',
  },
  { cardTypes: [ID_CARD_TYPE], screen: 'IdCard' },
  { cardTypes: [HEALTH_CODE_TYPE], screen: 'HealthCodeCard' },
  { cardTypes: [FIRST_VISIT_TYPE], screen: FIRST_VISIT_PAGE },
];
export const cardScreenFor = (service: Service, cardOption: CardOption) =>
  ruleFor(service, cardScreenRules, cardOption)?.screen;

const verificationRules: readonly (RuleConditions & { verification: 'nothing' | 'phone' | 'questions' })[] = [
  { cardTypes: [ID_CARD_TYPE], editions: ['NAPEL'], verification: 'questions' },
  { cardTypes: [ID_CARD_TYPE], editions: ['DORAV', 'PELOV', 'VEKOR'], verification: 'nothing' },
  { cardTypes: [ID_CARD_TYPE], verification: 'phone' },
  { cardTypes: [HEALTH_CODE_TYPE], verification: 'nothing' },
  { editions: ['PAVEK'], verification: 'phone' },
];
/**
 * The identity verification required after the form is filled in and before the card is bound: an SMS code sent to the
 * phone number on file at the hospital ("phone"), questions about earlier visits, or nothing.
 */
export const verificationFor = (service: Service, cardOption: Pick<CardOption, 'cardType' | 'hospitalNo'>) =>
  ruleFor(service, verificationRules, cardOption)?.verification ?? 'nothing';

interface CardNumberRule extends RuleConditions {
  /** True if the form has no card number field and the ID document number is sent instead. */
  usesDocumentNumber?: true;
  optional?: true;
  pattern?: RegExp;
  /** The validation error for a number that doesn't match `pattern`. */
  errorMessage?: string;
}

const cardNumberRules: readonly CardNumberRule[] = [
  { cardTypes: [VISIT_CARD_TYPE], hospitals: ['QUNOR'], pattern: /./ },
  { cardTypes: [VISIT_CARD_TYPE], hospitals: ['KILEP'], pattern: /^.{9}$/ },
  { cardTypes: [VISIT_CARD_TYPE], editions: idTypeChoiceEditions, pattern: /./ },
  { cardTypes: [VISIT_CARD_TYPE], hospitals: ['DAMUL'], pattern: /^.{1,18}$/ },
  { cardTypes: [VISIT_CARD_TYPE], hospitals: ['KOVIL'], pattern: /./ },
  { cardTypes: [VISIT_CARD_TYPE], hospitals: ['OLVEN'] },
  { cardTypes: [VISIT_CARD_TYPE], pattern: /^.{10}$/ },

  { cardTypes: [INSURANCE_CARD_TYPE], editions: ['PAVEK'] },
  {
    cardTypes: [INSURANCE_CARD_TYPE],
    editions: ['TIGAM'],
    pattern: /^(.{9}|.{12})$/,
    errorMessage: '请输入正确的医保卡号或民生卡号',
  },
  { cardTypes: [INSURANCE_CARD_TYPE], pattern: /^.{11,12}$/, errorMessage: '请输入正确的医保卡号' },

  { cardTypes: [CITY_CARD_TYPE], pattern: /^.{14,}$/, errorMessage: '请输入正确的区域就诊卡号' },

  { cardTypes: [EXAMINATION_CARD_TYPE], editions: ['NAPEL', 'SAVIK'], usesDocumentNumber: true },
  { cardTypes: [EXAMINATION_CARD_TYPE], optional: true },

  { cardTypes: [ID_CARD_TYPE], usesDocumentNumber: true },
  { cardTypes: [HEALTH_CODE_TYPE], pattern: /./, errorMessage: '请填写健康码' },
];
export const cardNumberRuleFor = (service: Service, cardOption: CardOption): CardNumberRule =>
  ruleFor(service, cardNumberRules, cardOption) ?? {};
