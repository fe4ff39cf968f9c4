import type { Service } from '../service';
import { wasOpenedByPush } from '../service';
import { whenInFront } from '../service/serviceStack';

/**
 * Closes the service and returns control to the host. `popViewArgument` is the argument of the host's `popView`
 * operation.
 */
export const closeService = ({ host }: Service, popViewArgument: string | null = '') =>
  host.send('popView', popViewArgument);

/**
 * Closes the service like `closeService`, but sends "popView_push" instead of `popViewArgument` if a push notification
 * opened the service.
 */
export const closeOrReturnToPush = (service: Service, popViewArgument: string | null = '') =>
  closeService(service, wasOpenedByPush(service) ? 'popView_push' : popViewArgument);

/** Closes the service together with the host's screens that led to it. */
export const closeToRoot = ({ host }: Service, popRootViewArgument: 'popView' | 'popView_push' = 'popView') =>
  host.send('popRootView', popRootViewArgument);

/**
 * Closes the iOS host's native report viewer, together with the service inside the viewer. If the host has no such
 * viewer, calls `closeService` instead.
 */
export const closeHostReportViewer = ({ service, host }: Service) =>
  whenInFront(service, () => {
    const viewer = host.modules.LookMedicalReportViewController;
    if (viewer) viewer.operateNative('popView', 'popView');
    else closeService(service, 'popView');
  });
