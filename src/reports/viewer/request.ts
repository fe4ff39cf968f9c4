import { type Result, SESSION_ENDED_CODES } from '../../trelliskit/request';
import type { Fields } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { Endpoint, Operation } from '../../trelliskit/service/endpoints';
import { customConsultPath } from '../rules';

/** Replaces the path of the consultation API in `url` if the hospital has its own path (see `customConsultPath`). */
export function FurthconsultInterfaceManager(service: Service, url = ''): string {
  const customPath = customConsultPath(service);
  return customPath ? url.replace('doctorapi/furthconsult/', () => `doctorapi/${customPath}/`) : url;
}

/** Requests a report or a report list. If the session has ended, notifies the host immediately. */
export async function requestReports(
  { service, call, host }: Service,
  operation: Operation | Endpoint,
  fields: Fields,
): Promise<Result<unknown>> {
  const { url, version } = typeof operation === 'function' ? operation(service) : operation;
  const endpoint = { url: FurthconsultInterfaceManager(service, url), version };
  // For reports, the host expects "singleAppLogin" for both error codes of an ended session, and at once. By default,
  // `call` notifies the host half a second later, and sends "ticketError" for one of the codes.
  const result = await call(endpoint, fields, { skipDecoding: true, ignoreEndedSession: true });
  if (!result.ok && SESSION_ENDED_CODES.includes(result.code)) host.send('singleAppLogin', result.message);
  return result;
}
