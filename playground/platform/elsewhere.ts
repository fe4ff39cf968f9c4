import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/** What becomes of an order by what happens to it, with what is said of that: `{ costs: payAmount => ({ payAmount }) }`. */
export type News = Record<string, (more: string) => Fields>;

/** What has happened to an order on another phone or in the hospital since it was last asked for: "costs order-1 45". */
export function newsOf({ doneByHost }: Account, id: unknown, news: News): Fields {
  const told: Fields = {};
  for (const deed of [...doneByHost]) {
    const [what = '', order, more = ''] = deed.split(' ');
    const become = order === id && news[what];
    if (!become) continue;
    Object.assign(told, become(more));
    doneByHost.delete(deed);
  }
  return told;
}
