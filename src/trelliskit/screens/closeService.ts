import type { Service } from '../service';
import { openedByPush } from '../service';
import { whenInFront } from '../service/front';

/** Closes the service and returns control to the host. Some services pass the host an argument, `word`. */
export const closeService = ({ host }: Service, word: string | null = '') => host.send('popView', word);

/** Closes the service. If a push notification opened it, the host returns to where the notification was tapped. */
export const closeOrReturnToPush = (service: Service, word = '') =>
  closeService(service, openedByPush(service) ? 'popView_push' : word);

/** Closes the service together with the host's screens that led to it. */
export const closeToRoot = ({ host }: Service, word: 'popView' | 'popView_push' = 'popView') =>
  host.send('popRootView', word);

/** Closes a service that iOS hosts show in their report browser. */
export const closeInBrowser = ({ service, host }: Service) =>
  whenInFront(service, () => {
    const browser = host.modules.LookMedicalReportViewController;
    if (browser) browser.operateNative('popView', 'popView');
    else closeService(service, 'popView');
  });
