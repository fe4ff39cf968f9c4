import type { Answer } from '../trelliskit/request';
import { operationsOf } from '../trelliskit/service/endpoints';
import { accountEndpoints, feedbackEndpoints } from './endpoints';

export const accounts = operationsOf(accountEndpoints);
export const feedback = operationsOf(feedbackEndpoints);

/** Some operations refuse by an answer that brings nothing. */
export const withData = <T>(answer: Answer<T>): Answer<T> =>
  answer.ok && answer.data === undefined ? { ...answer, ok: false } : answer;
