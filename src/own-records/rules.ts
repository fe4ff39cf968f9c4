import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { inEditions } from '../trelliskit/service/editions';
import type { EmrRecord } from './record';

/** Whether the edition lets the patient allow or deny doctors' access to each record. */
export const asksForAuthorisation = inEditions('VOMAR');

/** Whether a record can be edited. The RILOM edition locks a record once a hospital uses it. */
export const mayEdit = ({ is }: Service, { isAssociated }: EmrRecord) =>
  !is('RILOM') || isCode(isAssociated, '0');
