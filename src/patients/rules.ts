import type { Service } from '../trelliskit/service';
import {
  byEdition,
  type Edition,
  exceptIn,
  type Hospital,
  inEditions,
  isHospital,
} from '../trelliskit/service/editions';
import {
  CITY_CARD,
  EXAMINATION_CARD,
  FIRST_VISIT,
  HEALTH_CODE,
  type HospitalCardType,
  ID_CARD_TYPE,
  INSURANCE_CARD,
  VISIT_CARD,
} from './cards/cardHospitals';
import { RESIDENT_ID } from './members/idNumber';
import type { IdDocument } from './members/member';

// What differs by edition and hospital, for members first and then for their cards.

/** The word for a member in titles and texts. */
export const memberTitle = byEdition({ RILOM: '就诊人' }, '成员');
export const addMemberText = byEdition({ RILOM: '添加就诊人' }, '创建新成员');
/** The list begins with what its buttons do, and with the one for a new member. */
export const explainsMemberList = inEditions('RILOM');
/** The way to change a member stands below the cards, not on the member's own. */
export const editsBelowCards = inEditions('RILOM');
/** Members can let hospitals show their records of other hospitals. */
export const sharesRecords = inEditions('VOMAR', 'PAVEK');
/** Consultations are booked for one of the members unless another is chosen. */
export const hasDefaultPatient = inEditions('VOMAR');
/** The platform is told whose card is deleted, and the host which card was. */
export const namesWhatIsDeleted = inEditions('VOMAR');
export const showsWholeCardNumbers = inEditions('PAVEK');
/** The host can check by the face whether a resident is who the number says. */
export const canBeVerified = ({ launchText }: Service, { idType }: { idType?: string }) =>
  idType === RESIDENT_ID && launchText('face_switch') === '1';
/** The medical-insurance voucher on a member's card: no edition has it yet. */
export const showsInsuranceVoucher = () => false;

/** Sex and birthday are asked where no resident's number tells them; only RILOM lets its patients say otherwise. */
export const picksSexAndBirthday = ({ is }: Service, { idType, idNo }: Pick<IdDocument, 'idType' | 'idNo'>) =>
  idType !== RESIDENT_ID || !idNo || is('RILOM');
/** A change carries them also when a number tells them. */
export const sendsSexAndBirthday = inEditions('RILOM', 'VOMAR', 'NOPIM', 'PAVEK', 'TIGAM');
export const showsHealthRows = inEditions('VOMAR', 'TIGAM', 'RUVEM');

/** The edition has one list of certificate types; elsewhere each hospital has its own. */
export const hasOwnIdTypes = inEditions('RILOM');
/** Where a new member's certificate is chosen its number is needed, too; elsewhere it may stay open. */
export const newMemberChoosesIdType = inEditions('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'QUNOR', 'NAPEL');
export const knownMemberChangesIdType = inEditions('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'NAPEL');
/** One request changes all documents of a member; elsewhere each has its own. */
export const sendsAllDocuments = inEditions('RILOM');
/** A change carries a document also when none has changed; elsewhere only a resident's. */
export const sendsAnyDocument = inEditions('VOMAR', 'TIGAM', 'PAVEK', 'NAPEL');

/** Whoever binds a card agrees to the hospital's notice on consultations first. */
export const asksForConsent = inEditions('PAVEK');
/** The host has its own page for first visits. */
export const hostRegistersFirstVisits = inEditions('VOMAR');
/** Questions are asked in this service; elsewhere the host takes them. */
export const takesFeedback = inEditions('TIGAM', 'VOMAR');
export const showsSampleCards = exceptIn('RILOM');
/** Advice speaks of visit cards alone. */
export const namesOnlyVisitCards = inEditions('RILOM');
export const explainsInsuranceNumber = ({ is }: Service, { cardType }: HospitalCardType) =>
  cardType === INSURANCE_CARD && is('PAVEK');
/** A list of causes, in place of the platform's message, when the hospital doesn't find the patient. */
export const explainsFailedBinding = inEditions('QUNOR');
/** A card can be taken over from the account that holds it. */
export const takesCardsOver = inEditions('PAVEK');
/** Cards are bound by an operation of the edition's own. */
export const hasOwnBinding = inEditions('RILOM');

/** Whether a card's own form binds it: all but documents and health codes. */
export const isOrdinary = ({ cardType }: Pick<HospitalCardType, 'cardType'>) =>
  cardType !== ID_CARD_TYPE && cardType !== HEALTH_CODE;
export const encryptsBinding = ({ is }: Service, card: Pick<HospitalCardType, 'cardType'>) =>
  is('RILOM') || (isOrdinary(card) && is('VOMAR'));

const certificateEditions = ['RILOM', 'VOMAR', 'VEKOR', 'TIGAM', 'PAVEK', 'QUNOR', 'NAPEL'] as const;
/** The user says with which certificate the hospital knows the patient. */
export const cardChoosesIdType = ({ is }: Service, card: HospitalCardType) =>
  isOrdinary(card) && is(...certificateEditions);

/** For whom a row of the tables below is; what it leaves out doesn't matter. The first row that fits decides. */
interface For {
  cards?: readonly string[];
  editions?: readonly Edition[];
  hospitals?: readonly Hospital[];
}

const ruleFor = <R extends For>(
  { is }: Service,
  rules: readonly R[],
  { cardType, hospitalNo }: HospitalCardType,
) =>
  rules.find(
    ({ cards, editions, hospitals }) =>
      (!cards || cards.includes(cardType)) &&
      (!editions || is(...editions)) &&
      (!hospitals || isHospital(hospitalNo, ...hospitals)),
  );

export const FIRST_VISIT_PAGE = 'FirstVisitRegistrationRootPage_VEKOR';

type CardScreen =
  'VerifyMobileDUNAKPage' | 'OrdinaryCard' | 'IdCard' | 'HealthCodeCard' | typeof FIRST_VISIT_PAGE;

/** The screen that a card type opens in the catalogue. */
const screens: readonly (For & { screen: CardScreen })[] = [
  { cards: [VISIT_CARD, INSURANCE_CARD], editions: ['VOMAR'], screen: 'VerifyMobileDUNAKPage' },
  { cards: [VISIT_CARD, INSURANCE_CARD, CITY_CARD, EXAMINATION_CARD], screen: 'OrdinaryCard' },
  { cards: [ID_CARD_TYPE], screen: 'IdCard' },
  { cards: [HEALTH_CODE], screen: 'HealthCodeCard' },
  { cards: [FIRST_VISIT], screen: FIRST_VISIT_PAGE },
];
export const screenFor = (service: Service, card: HospitalCardType) =>
  ruleFor(service, screens, card)?.screen;

/** What the user has to prove between the form and the binding. */
const proofs: readonly (For & { proof: 'nothing' | 'phone' | 'questions' })[] = [
  { cards: [ID_CARD_TYPE], editions: ['NAPEL'], proof: 'questions' },
  { cards: [ID_CARD_TYPE], editions: ['DORAV', 'PELOV', 'VEKOR'], proof: 'nothing' },
  { cards: [ID_CARD_TYPE], proof: 'phone' },
  { cards: [HEALTH_CODE], proof: 'nothing' },
  { editions: ['PAVEK'], proof: 'phone' },
];
export const proofFor = (service: Service, card: HospitalCardType) =>
  ruleFor(service, proofs, card)?.proof ?? 'nothing';

interface CardNumber extends For {
  /** There is none to type: the certificate's is sent. */
  ofCertificate?: true;
  optional?: true;
  looks?: RegExp;
  /** What is said of a number that looks otherwise. */
  wrong?: string;
}

const cardNumbers: readonly CardNumber[] = [
  { cards: [VISIT_CARD], hospitals: ['QUNOR'], looks: /./ },
  { cards: [VISIT_CARD], hospitals: ['KILEP'], looks: /^.{9}$/ },
  { cards: [VISIT_CARD], editions: certificateEditions, looks: /./ },
  { cards: [VISIT_CARD], hospitals: ['DAMUL'], looks: /^.{1,18}$/ },
  { cards: [VISIT_CARD], hospitals: ['KOVIL'], looks: /./ },
  { cards: [VISIT_CARD], hospitals: ['OLVEN'] },
  { cards: [VISIT_CARD], looks: /^.{10}$/ },

  { cards: [INSURANCE_CARD], editions: ['PAVEK'] },
  {
    cards: [INSURANCE_CARD],
    editions: ['TIGAM'],
    looks: /^(.{9}|.{12})$/,
    wrong: '请输入正确的医保卡号或民生卡号',
  },
  { cards: [INSURANCE_CARD], looks: /^.{11,12}$/, wrong: '请输入正确的医保卡号' },

  { cards: [CITY_CARD], looks: /^.{14,}$/, wrong: '请输入正确的区域就诊卡号' },

  { cards: [EXAMINATION_CARD], editions: ['NAPEL', 'SAVIK'], ofCertificate: true },
  { cards: [EXAMINATION_CARD], optional: true },

  { cards: [ID_CARD_TYPE], ofCertificate: true },
  { cards: [HEALTH_CODE], looks: /./, wrong: '请填写健康码' },
];
export const cardNumberFor = (service: Service, card: HospitalCardType): CardNumber =>
  ruleFor(service, cardNumbers, card) ?? {};
