import type { Answer } from '../trelliskit/request';
import { operationsOf } from '../trelliskit/service/endpoints';
import { accountEndpoints, feedbackEndpoints } from './endpoints';

export const accounts = operationsOf(accountEndpoints);
export const feedback = operationsOf(feedbackEndpoints);

/**
 * Turns a successful response without data into a failure. Some operations report a rejected request as a success
 * without data.
 */
export const withData = <T>(answer: Answer<T>): Answer<T> =>
  answer.ok && answer.data === undefined ? { ...answer, ok: false } : answer;
