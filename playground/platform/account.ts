import type { MemberInfo } from '../../src/Mine/member';
import { people } from './people';

/** Everything the platform knows of one signed-in user. */
export interface Account {
  members: MemberInfo[];
}

export const newAccount = ({ empty = false } = {}): Account => ({
  members: empty ? [] : structuredClone(people),
});
