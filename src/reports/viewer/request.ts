import { type Result, SESSION_ENDED } from '../../trelliskit/request';
import type { Fields } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { Endpoint, Operation } from '../../trelliskit/service/endpoints';
import { ownConsultPath } from '../rules';

export function FurthconsultInterfaceManager(service: Service, url = ''): string {
  const own = ownConsultPath(service);
  return own ? url.replace('doctorapi/furthconsult/', () => `doctorapi/${own}/`) : url;
}

/** Requests a report or a report list. If the session has ended, notifies the host immediately. */
export async function askReports(
  { service, call, host }: Service,
  operation: Operation | Endpoint,
  fields: Fields,
): Promise<Result<unknown>> {
  const { url, version } = typeof operation === 'function' ? operation(service) : operation;
  const address = { url: FurthconsultInterfaceManager(service, url), version };
  // By default, `call` notifies the host when the session has ended. `keepSession` turns that off, because this
  // function notifies the host itself.
  const result = await call(address, fields, { raw: true, keepSession: true });
  if (!result.ok && SESSION_ENDED.includes(result.code)) host.send('singleAppLogin', result.message);
  return result;
}
