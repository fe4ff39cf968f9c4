import type { Result } from '../trelliskit/request';
import { operationsOf } from '../trelliskit/service/endpoints';
import { accountEndpoints, feedbackEndpoints } from './endpoints';

export const accountOperations = operationsOf(accountEndpoints);
export const feedbackOperations = operationsOf(feedbackEndpoints);

/**
 * Converts a successful response into a failure if the response has no data. Some platform operations signal a rejected
 * request only by omitting the data.
 */
export const requireData = <T>(result: Result<T>): Result<T> =>
  result.ok && result.data === undefined ? { ...result, ok: false } : result;
