import { sign } from '../wire';
import { front } from './front';

/** What a host app tells the platform by itself; the system has no part in it. */
export const tellPlatform = (operation: string, fields: Record<string, unknown>) =>
  fetch(`${front().launchText('msaHost')}/host/${operation}`, {
    method: 'POST',
    headers: { 'api-version': '1.0.0' },
    body: JSON.stringify(sign(fields)),
  });
