import type { Fields } from '../../src/trelliskit/rules/json';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import type { Account } from './account';

/** What an operation answers: its data, or `refuse(code, message)`. */
export type Operation = (fields: Fields, account: Account) => unknown;
export interface Answers {
  endpoints: Endpoints;
  operations: Record<string, Operation>;
  /** Versions that are taken beside the table's. */
  olderVersions?: Record<string, string>;
}
