import { exceptIn } from '../trelliskit/service/editions';

/** The platform and the host are told that a text was read. */
export const tellsWhatWasRead = exceptIn('RILOM');
