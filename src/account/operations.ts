import type { Answer } from '../trelliskit/request';
import { operationsOf } from '../trelliskit/service/endpoints';
import { accountEndpoints, feedbackEndpoints } from './endpoints';

export const accounts = operationsOf(accountEndpoints);
export const feedback = operationsOf(feedbackEndpoints);

/** Turns a successful response without data into a failure, because some operations reject a request that way. */
export const withData = <T>(answer: Answer<T>): Answer<T> =>
  answer.ok && answer.data === undefined ? { ...answer, ok: false } : answer;
