import type { Account } from './account';

/** Returns a getter for per-account data that is created on first use: `const ordersOf = perAccount(() => [...])`. */
export function perAccount<T>(make: (account: Account) => T): (account: Account) => T {
  const kept = new WeakMap<Account, T>();
  return account => {
    const known = kept.get(account) ?? make(account);
    kept.set(account, known);
    return known;
  };
}
