import type { BoundCard } from '../../src/patients/members/detail/detailRecord';
import { type Person, people } from './people';
import { type Question, questions } from './questions';

/** Everything the platform knows of one signed-in user. */
export interface Account {
  members: Person[];
  /** Hospitals that may show a member's records of other hospitals, by the member's card. */
  sharing: Record<string, Sharing>;
  /** What the app may notify about, by the service's code: "1" it may, "2" it may not. */
  notices: Record<string, string>;
  /** Face checks by the record that their token names. */
  faceChecks: Record<string, { pid: string; passed: boolean }>;
  /**
   * What has happened outside of the system: "paid" and an order's id (with " 2" for what came on top), "evaluated" and
   * the id, and what `newsOf` tells.
   */
  doneByHost: Set<string>;
  /** The password's MD5 digest. */
  password: string;
  /** What the user has asked the hospital, the latest first. */
  questions: Question[];
}

export interface Sharing {
  /** "1" is on, "2" off; also that of each hospital. */
  authStatus: string;
  hospitalCaseAuthVoList: { hospitalName: string; hospitalNo: string; status: string }[];
}

export const newAccount = ({ empty = false } = {}): Account => ({
  members: empty ? [] : structuredClone(people),
  sharing: {},
  faceChecks: {},
  notices: { 100008: '2', 10011: '2' },
  doneByHost: new Set(),
  password: 'e10adc3949ba59abbe56e057f20f883e', // 123456
  questions: empty ? [] : structuredClone(questions),
});

let bindings = 100;

export const bindCard = (person: Person, card: Omit<BoundCard, 'id'>) =>
  setCards(person, [...(person.listCardVos ?? []), { id: `b-${++bindings}`, ...card }]);

export function setCards(person: Person, cards: BoundCard[]) {
  person.listCardVos = cards;
  person.bindCardCount = String(cards.length);
  person.bindCardFlag = cards.length ? '1' : '0';
  person.cardNo = cards[0]?.cardNo ?? '';
}
