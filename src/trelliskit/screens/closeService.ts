import { host } from '../host';
import { openedByPush } from '../session';

/** Hands control back to the host; some services tell it a word with it. */
export const closeService = (word: string | null = '') => host.send('popView', word);

/** The same, to where the message was for a service that a push message has opened. */
export const closeOrReturnToPush = (word = '') => closeService(openedByPush() ? 'popView_push' : word);

/** Closes the service together with the host's screens that led to it. */
export const closeToRoot = (word: 'popView' | 'popView_push' = 'popView') => host.send('popRootView', word);

/** Closes a service that iOS hosts show in their report browser. */
export function closeInBrowser() {
  const browser = host.modules.LookMedicalReportViewController;
  if (browser) browser.operateNative('popView', 'popView');
  else closeService('popView');
}
