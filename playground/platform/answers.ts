import type { Fields } from '../../src/trelliskit/rules/json';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import type { Account } from './account';

/** A stand-in operation's handler. Returns the response data, or a failure made with `refuse`. */
export type Operation = (fields: Fields, account: Account) => unknown;
export interface Answers {
  endpoints: Endpoints;
  operations: Record<string, Operation>;
  /** Operation versions that are accepted in addition to those in the endpoint table. */
  olderVersions?: Record<string, string>;
}
