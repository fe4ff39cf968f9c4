import { host } from '../host';
import { launchText } from '../session';

/** Hands control back to the host; some services tell it a word with it. */
export const closeService = (word = '') => host.send('popView', word);

/** The same, to where the message was for a service that a push message has opened. */
export const closeOrReturnToPush = (word = '') => closeService(launchText('isPush') ? 'popView_push' : word);
