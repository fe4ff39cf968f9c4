import { startService } from '../../src/shell/startService';
import { inFront } from '../../src/trelliskit/service/front';

/** The service that the user sees: a host's own pages open above it. For tests, too, which needn't open one. */
export const front = () => inFront() ?? startService({});
