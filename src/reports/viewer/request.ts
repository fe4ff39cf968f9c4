import { host } from '../../trelliskit/host';
import { type Answer, call, SESSION_ENDED } from '../../trelliskit/request';
import type { Fields } from '../../trelliskit/rules/json';
import type { Address, Operation } from '../../trelliskit/session';
import { ownConsultPath } from '../rules';

export function FurthconsultInterfaceManager(url = ''): string {
  const own = ownConsultPath();
  return own ? url.replace('doctorapi/furthconsult/', () => `doctorapi/${own}/`) : url;
}

/** Asks for reports or their lists. Here the host ends the session at once, and in one way. */
export async function askReports(operation: Operation | Address, fields: Fields): Promise<Answer<unknown>> {
  const { url, version } = typeof operation === 'function' ? operation() : operation;
  const address = { url: FurthconsultInterfaceManager(url), version };
  const answer = await call(address, fields, { raw: true, keepSession: true });
  if (!answer.ok && SESSION_ENDED.includes(answer.code)) host.send('singleAppLogin', answer.message);
  return answer;
}
