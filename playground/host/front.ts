import { startService } from '../../src/shell/startService';
import { inFront } from '../../src/trelliskit/service/front';

/**
 * Returns the service in front, which the stand-in host uses to show its own dialogs. If no service is visible, as in
 * some tests, starts an empty service.
 */
export const front = () => inFront() ?? startService({});
