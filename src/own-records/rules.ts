import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { inEditions } from '../trelliskit/service/editions';
import type { EmrRecord } from './record';

/** Whether the patient decides for each record whether doctors may view that record. */
export const asksForAuthorisation = inEditions('VOMAR');

/** Whether a record can be edited. The RILOM edition locks a record once a hospital uses it. */
export const mayEdit = ({ is }: Service, { isAssociated }: EmrRecord) =>
  !is('RILOM') || isCode(isAssociated, '0');
