import { isCode } from '../trelliskit/rules/json';
import { isEdition } from '../trelliskit/session';
import type { EmrRecord } from './record';

/** Patients decide for each record whether doctors may look at it. */
export const asksForAuthorisation = () => isEdition('VOMAR');

/** A record that hospitals already work with is no longer changed. */
export const mayEdit = ({ isAssociated }: EmrRecord) => !isEdition('RILOM') || isCode(isAssociated, '0');
