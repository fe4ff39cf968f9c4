import type { Service } from '../service';
import { openedByPush } from '../service';
import { whenInFront } from '../service/front';

/** Closes the service and returns control to the host. `word` is the argument of the host's `popView` operation. */
export const closeService = ({ host }: Service, word: string | null = '') => host.send('popView', word);

/**
 * Closes the service like `closeService`, but sends "popView_push" instead of `word` if a push notification opened the
 * service.
 */
export const closeOrReturnToPush = (service: Service, word = '') =>
  closeService(service, openedByPush(service) ? 'popView_push' : word);

/** Closes the service together with the host's screens that led to it. */
export const closeToRoot = ({ host }: Service, word: 'popView' | 'popView_push' = 'popView') =>
  host.send('popRootView', word);

/**
 * Closes the iOS host's native report viewer, together with the service inside the viewer. If the host has no such
 * viewer, calls `closeService` instead.
 */
export const closeInBrowser = ({ service, host }: Service) =>
  whenInFront(service, () => {
    const browser = host.modules.LookMedicalReportViewController;
    if (browser) browser.operateNative('popView', 'popView');
    else closeService(service, 'popView');
  });
