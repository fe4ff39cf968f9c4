import type { Service } from '../service';
import { wasOpenedByPush } from '../service';
import { whenInFront } from '../service/serviceStack';

/** Closes the service and returns control to the host. `argument` is the argument of the host's `popView` operation. */
export const closeService = ({ host }: Service, argument: string | null = '') =>
  host.send('popView', argument);

/**
 * Closes the service like `closeService`, but sends "popView_push" instead of `argument` if a push notification opened
 * the service.
 */
export const closeOrReturnToPush = (service: Service, argument = '') =>
  closeService(service, wasOpenedByPush(service) ? 'popView_push' : argument);

/** Closes the service together with the host's screens that led to it. */
export const closeToRoot = ({ host }: Service, argument: 'popView' | 'popView_push' = 'popView') =>
  host.send('popRootView', argument);

/**
 * Closes the iOS host's native report viewer, together with the service inside the viewer. If the host has no such
 * viewer, calls `closeService` instead.
 */
export const closeReportViewer = ({ service, host }: Service) =>
  whenInFront(service, () => {
    const viewer = host.modules.LookMedicalReportViewController;
    if (viewer) viewer.operateNative('popView', 'popView');
    else closeService(service, 'popView');
  });
