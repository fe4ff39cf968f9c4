import { startService } from '../../src/shell/startService';
import { inFront } from '../../src/trelliskit/service/front';

/**
 * Returns the front service, over which the host's own pages open. Starts a blank one if none is open, as in some
 * tests.
 */
export const front = () => inFront() ?? startService({});
