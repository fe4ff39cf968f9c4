import type { Account } from './account';

/** What a subject keeps for each account, made when it is first asked for: `const ordersOf = perAccount(() => [...])`. */
export function perAccount<T>(make: (account: Account) => T): (account: Account) => T {
  const kept = new WeakMap<Account, T>();
  return account => {
    const known = kept.get(account) ?? make(account);
    kept.set(account, known);
    return known;
  };
}
