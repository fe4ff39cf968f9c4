import { byEdition } from '../trelliskit/service/editions';
import type { FormName } from './forms/items';

/** The route of the registration form that the edition uses for new patients. */
export const formRouteOf = byEdition<FormName>(
  { VOMAR: 'RegistrationFormVekor', VEKOR: 'RegistrationFormVekor', NOPIM: 'RegistrationFormNopim' },
  'RegistrationFormPelov',
);
