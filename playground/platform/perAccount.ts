import type { Account } from './account';

/** Returns a getter for per-account data that is created on first use: `const ordersOf = perAccount(() => [...])`. */
export function perAccount<T>(create: (account: Account) => T): (account: Account) => T {
  const values = new WeakMap<Account, T>();
  return account => {
    const value = values.get(account) ?? create(account);
    values.set(account, value);
    return value;
  };
}
