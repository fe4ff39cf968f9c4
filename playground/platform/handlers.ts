import type { Fields } from '../../src/trelliskit/rules/json';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import type { Account } from './account';

/** Handles one operation of the stand-in platform. Returns the response data, or a failure made with `refuse`. */
export type OperationHandler = (fields: Fields, account: Account) => unknown;
export interface PlatformHandlers {
  endpoints: Endpoints;
  /**
   * The handlers by operation name. A handler answers every operation with the same path, including those that
   * other modules define under another name.
   */
  operations: Record<string, OperationHandler>;
  /**
   * Maps an operation's name to an API version that the stand-in platform accepts in addition to the versions in
   * `endpoints`.
   */
  olderVersions?: Record<string, string>;
}
