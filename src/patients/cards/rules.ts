import { isEdition } from '../../trelliskit/session';
import { type Edition, type Hospital, isHospital } from '../../trelliskit/session/editions';
import type { HospitalCardType } from './hospital';

const VISIT_CARD = '1';
export const INSURANCE_CARD = '2';
const CITY_CARD = '4';
export const ID_CARD = '5';
const EXAMINATION_CARD = '6';
export const HEALTH_CODE = '7';
const FIRST_VISIT = '8';

/** For whom a row of the tables below is; what it leaves out doesn't matter. The first row that fits decides. */
interface For {
  cards?: readonly string[];
  editions?: readonly Edition[];
  hospitals?: readonly Hospital[];
}

const ruleFor = <R extends For>(rules: readonly R[], { cardType, hospitalNo }: HospitalCardType) =>
  rules.find(
    ({ cards, editions, hospitals }) =>
      (!cards || cards.includes(cardType)) &&
      (!editions || isEdition(...editions)) &&
      (!hospitals || isHospital(hospitalNo, ...hospitals)),
  );

export const FIRST_VISIT_PAGE = 'FirstVisitRegistrationRootPage_VEKOR';

type CardScreen =
  'VerifyMobileDUNAKPage' | 'OrdinaryCard' | 'IdCard' | 'HealthCodeCard' | typeof FIRST_VISIT_PAGE;

/** The screen that a card type opens in the catalogue. */
const screens: readonly (For & { screen: CardScreen })[] = [
  { cards: [VISIT_CARD, INSURANCE_CARD], editions: ['VOMAR'], screen: 'VerifyMobileDUNAKPage' },
  { cards: [VISIT_CARD, INSURANCE_CARD, CITY_CARD, EXAMINATION_CARD], screen: 'OrdinaryCard' },
  { cards: [ID_CARD], screen: 'IdCard' },
  { cards: [HEALTH_CODE], screen: 'HealthCodeCard' },
  { cards: [FIRST_VISIT], screen: FIRST_VISIT_PAGE },
];
export const screenFor = (card: HospitalCardType) => ruleFor(screens, card)?.screen;

/** What the user has to prove between the form and the binding. */
const proofs: readonly (For & { proof: 'nothing' | 'phone' | 'questions' })[] = [
  { cards: [ID_CARD], editions: ['NAPEL'], proof: 'questions' },
  { cards: [ID_CARD], editions: ['DORAV', 'PELOV', 'VEKOR'], proof: 'nothing' },
  { cards: [ID_CARD], proof: 'phone' },
  { cards: [HEALTH_CODE], proof: 'nothing' },
  { editions: ['PAVEK'], proof: 'phone' },
];
export const proofFor = (card: HospitalCardType) => ruleFor(proofs, card)?.proof ?? 'nothing';

/** Where the user may choose with which certificate the hospital knows the patient. */
const certificateEditions = ['RILOM', 'VOMAR', 'VEKOR', 'TIGAM', 'PAVEK', 'QUNOR', 'NAPEL'] as const;
export const choosesCertificate = ({ cardType }: HospitalCardType) =>
  cardType !== ID_CARD && cardType !== HEALTH_CODE && isEdition(...certificateEditions);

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

  { cards: [ID_CARD], ofCertificate: true },
  { cards: [HEALTH_CODE], looks: /./, wrong: '请填写健康码' },
];
export const cardNumberFor = (card: HospitalCardType): CardNumber => ruleFor(cardNumbers, card) ?? {};

/** What is wrong with a card number; nothing when it will do. */
export function cardNumberFault(card: HospitalCardType, cardNo: string): string | undefined {
  const { ofCertificate, optional, looks, wrong } = cardNumberFor(card);
  if (ofCertificate) return undefined;
  if (looks && !looks.test(cardNo)) return wrong ?? `请输入正确的${card.cardName}`;
  return cardNo || optional ? undefined : `请填写${card.cardName}`;
}
