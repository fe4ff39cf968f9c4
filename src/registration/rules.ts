import { byEdition } from '../trelliskit/service/editions';
import type { FormName } from './forms/items';

/** The route of the edition's registration form. */
export const formRouteOf = byEdition<FormName>(
  { VOMAR: 'RegistrationFormVekor', VEKOR: 'RegistrationFormVekor', NOPIM: 'RegistrationFormNopim' },
  'RegistrationFormPelov',
);
