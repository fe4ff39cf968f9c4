import { matchesCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { inEditions } from '../trelliskit/service/editions';
import type { EmrRecord } from './record';

/** Whether the edition lets the patient allow or deny doctors' access to each record. */
export const hasAccessSetting = inEditions('VOMAR');

/**
 * Whether the user can edit a record. In the RILOM edition, a record is editable only while no hospital has used the
 * record (`isAssociated` is "0").
 */
export const canEdit = ({ isEdition }: Service, { isAssociated }: EmrRecord) =>
  !isEdition('RILOM') || matchesCode(isAssociated, '0');
