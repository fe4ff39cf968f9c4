import type { Fields } from '../../src/trelliskit/rules/json';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import type { Account } from './account';

/** Handles one operation of the simulated platform. Returns the response data, or a failure made with `refuse`. */
export type Operation = (fields: Fields, account: Account) => unknown;
export interface Answers {
  endpoints: Endpoints;
  operations: Record<string, Operation>;
  /**
   * An extra API version that the simulated platform accepts for an operation, in addition to the versions in
   * `endpoints`. The key is the operation's name.
   */
  olderVersions?: Record<string, string>;
}
