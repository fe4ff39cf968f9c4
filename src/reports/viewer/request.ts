import { host } from '../../trelliskit/host';
import { type Answer, call, SESSION_ENDED } from '../../trelliskit/request';
import { type Address, isEdition, launchText, type Operation } from '../../trelliskit/session';
import type { Fields } from './record';

/** Staff apps reach a hospital's further consultations under a path of its own. */
export function FurthconsultInterfaceManager(url = ''): string {
  const common = 'doctorapi/furthconsult/';
  if (isEdition('MEKAL_DOCTOR')) return url.replace(common, 'doctorapi/furthconsultmekalsy/');
  if (isEdition('RUVEM_DOCTOR')) return url.replace(common, 'doctorapi/furthconsultruvemyy/');
  const own = launchText('serviceUrl');
  return own ? url.replace(common, () => `doctorapi/${own}/`) : url;
}

/** Asks for reports or their lists. Here the host ends the session at once, and in one way. */
export async function askReports(operation: Operation | Address, fields: Fields): Promise<Answer<unknown>> {
  const { url, version } = typeof operation === 'function' ? operation() : operation;
  const address = { url: FurthconsultInterfaceManager(url), version };
  const answer = await call(address, fields, { raw: true, keepSession: true });
  if (!answer.ok && SESSION_ENDED.includes(answer.code)) host.send('singleAppLogin', answer.message);
  return answer;
}
