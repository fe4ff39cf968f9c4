import { sign } from '../wire';
import { frontService } from './frontService';

/** Sends a request from the stand-in host to the platform. A real host sends such requests from its native code. */
export const notifyPlatform = (operation: string, fields: Record<string, unknown>) =>
  fetch(`${frontService().launchText('msaHost')}/host/${operation}`, {
    method: 'POST',
    headers: { 'api-version': '1.0.0' },
    body: JSON.stringify(sign(fields)),
  });
