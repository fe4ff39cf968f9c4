import { startService } from '../../src/shell/startService';
import { getFrontService } from '../../src/trelliskit/service/serviceStack';

/**
 * Returns the topmost visible service, where the stand-in host shows its dialogs. If no service is visible, as in some
 * tests, starts an empty service.
 */
export const frontService = () => getFrontService() ?? startService({});
