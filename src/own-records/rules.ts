import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { inEditions } from '../trelliskit/service/editions';
import type { EmrRecord } from './record';

/** Patients decide for each record whether doctors may look at it. */
export const asksForAuthorisation = inEditions('VOMAR');

/** A record that hospitals already work with is no longer changed. */
export const mayEdit = ({ is }: Service, { isAssociated }: EmrRecord) =>
  !is('RILOM') || isCode(isAssociated, '0');
