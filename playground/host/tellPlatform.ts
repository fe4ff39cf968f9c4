import { sign } from '../wire';
import { front } from './front';

/** Sends a request that a real host app would make to the platform directly, without involving our code. */
export const tellPlatform = (operation: string, fields: Record<string, unknown>) =>
  fetch(`${front().launchText('msaHost')}/host/${operation}`, {
    method: 'POST',
    headers: { 'api-version': '1.0.0' },
    body: JSON.stringify(sign(fields)),
  });
