import { fieldsOf, textOf } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { choosingOperations } from './operations';

/**
 * Loads the platform token into `launch.tokenStr`, unless a token is already set. Requests for nursing questionnaires
 * and for the documents of a hospital visit need the token.
 */
export async function loadPlatformToken({ service, launch, launchText, call }: Service) {
  if (launchText('tokenStr')) return;
  const { url, version } = choosingOperations.Token(service);
  const endpoint = { url: `${url}&app=${launchText('app')}&plat=${launchText('plat')}`, version };
  const result = await call(endpoint, {}, { isGet: true });
  if (result.ok) launch.tokenStr = textOf(fieldsOf(result.data).token);
}
