import { startService } from '../../src/shell/startService';
import { inFront } from '../../src/trelliskit/service/front';

/**
 * Returns the topmost visible service. The simulated host shows its dialogs in that service. If no service is visible,
 * as in some tests, starts an empty service.
 */
export const front = () => inFront() ?? startService({});
