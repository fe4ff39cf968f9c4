import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { inEditions } from '../trelliskit/service/editions';
import type { EmrRecord } from './record';

/** Whether patients choose, for each record, if doctors may view it. */
export const asksForAuthorisation = inEditions('VOMAR');

/** Whether a record can be edited. RILOM locks records that a hospital already uses. */
export const mayEdit = ({ is }: Service, { isAssociated }: EmrRecord) =>
  !is('RILOM') || isCode(isAssociated, '0');
