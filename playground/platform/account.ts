import type { BoundCard } from '../../src/patients/members/detail/detailRecord';
import { type Person, people } from './people';
import { type Question, questions } from './questions';

/** The stand-in platform's data for one signed-in user. */
export interface Account {
  members: Person[];
  /**
   * The settings for sharing records between hospitals, keyed by the `patientId` that the app sends in its requests.
   */
  sharing: Record<string, Sharing>;
  /** Push notification settings, keyed by the notification type's `serviceCode`: "1" is on, "2" is off. */
  notificationSettings: Record<string, string>;
  /**
   * Face recognition checks, keyed by `recordId`. The platform issues this ID when the app requests a token for a
   * check.
   */
  faceChecks: Record<string, { pid: string; passed: boolean }>;
  /**
   * Simulated events from outside the app, such as a payment made in the host. Examples:
   * - "paid <order ID>": the user paid for the order.
   * - "paid <order ID> 2": the user paid the surcharge of a nursing order.
   * - "evaluated <order ID>": the user rated the order.
   */
  externalEvents: Set<string>;
  /** The password's MD5 digest. */
  password: string;
  /** The user's feedback questions to the hospital, newest first. */
  questions: Question[];
}

export interface Sharing {
  /** Whether records are shared: "1" is on, "2" is off. Each hospital's `status` below also uses these values. */
  authStatus: string;
  hospitalCaseAuthVoList: { hospitalName: string; hospitalNo: string; status: string }[];
}

export const newAccount = ({ empty = false } = {}): Account => ({
  members: empty ? [] : structuredClone(people),
  sharing: {},
  faceChecks: {},
  notificationSettings: { 100008: '2', 10011: '2' },
  externalEvents: new Set(),
  password: 'e10adc3949ba59abbe56e057f20f883e', // the MD5 digest of "123456"
  questions: empty ? [] : structuredClone(questions),
});

let lastBindingNumber = 100;

export const bindCard = (person: Person, card: Omit<BoundCard, 'id'>) =>
  setCards(person, [...(person.listCardVos ?? []), { id: `b-${++lastBindingNumber}`, ...card }]);

export function setCards(person: Person, cards: BoundCard[]) {
  person.listCardVos = cards;
  person.bindCardCount = String(cards.length);
  person.bindCardFlag = cards.length ? '1' : '0';
  person.cardNo = cards[0]?.cardNo ?? '';
}
