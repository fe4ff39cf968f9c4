import { call } from '../trelliskit/request';
import { fieldsOf, textOf } from '../trelliskit/rules/json';
import { launchText, variables } from '../trelliskit/session';
import { choosing } from './operations';

/** Questionnaires and the documents of visits are asked for with a token of the platform. */
export async function loadToken() {
  if (launchText('tokenStr')) return;
  const { url, version } = choosing.Token();
  const address = { url: `${url}&app=${launchText('app')}&plat=${launchText('plat')}`, version };
  const answer = await call(address, {}, { get: true });
  if (answer.ok) variables.tokenStr = textOf(fieldsOf(answer.data).token);
}
