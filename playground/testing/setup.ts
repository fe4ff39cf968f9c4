import './phone';
import { reply } from '../platform';

/** Tests ask the same stand-in platform as the browser version, without a network between. */
globalThis.fetch = (async (url: string, { headers, body }: RequestInit = {}) => {
  const sent = await reply({
    path: new URL(url).pathname.replace('/platform', ''),
    version: (headers as Record<string, string> | undefined)?.['api-version'],
    body: typeof body === 'string' ? JSON.parse(body) : undefined,
  });
  if (sent === undefined) throw new TypeError('Network request failed');
  return { json: async () => JSON.parse(sent) };
}) as unknown as typeof fetch;
