import { exceptEditions } from '../trelliskit/service/editions';

/** Whether the platform and the host are notified that the user has read an agreement or policy. */
export const notifiesOfReadDocuments = exceptEditions('RILOM');
