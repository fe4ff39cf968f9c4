import { byEdition } from '../trelliskit/service/editions';
import type { FormName } from './forms/items';

/** The form in which patients introduce themselves to the hospital. */
export const formRoute = byEdition<FormName>(
  { VOMAR: 'RegistrationFormVekor', VEKOR: 'RegistrationFormVekor', NOPIM: 'RegistrationFormNopim' },
  'RegistrationFormPelov',
);
