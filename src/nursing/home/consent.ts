import type { Result } from '../../trelliskit/request';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import type { Service } from '../../trelliskit/service';
import { type ProtocolTemplate, ProtocolTemplateService } from '../../trelliskit/service/protocolTemplate';
import { CONSENT_LOAD_ERROR, showConsent } from '../../trelliskit/web/consent';

const NURSING_SERVICE_CODE = '10185';
export const CONSENT_LETTER_CODE = `${NURSING_SERVICE_CODE}_10002`;

/** Loads the consent notice that users must accept on the main nursing screen. */
export async function loadNursingNotice(service: Service): Promise<Result<ProtocolTemplate>> {
  const templateCode = `${service.launchText('serviceCode') || NURSING_SERVICE_CODE}_10001`;
  const result = await ProtocolTemplateService.getUserProtocolTemplate(service, templateCode);
  return result.ok && !result.data ? { ok: false, code: result.code, message: CONSENT_LOAD_ERROR } : result;
}

/**
 * Prompts for consent to the notice, and closes the service if the user declines. An empty notice is accepted without a
 * prompt.
 */
export async function askForNursingConsent(service: Service, notice: ProtocolTemplate) {
  if (!(await showConsent(service, notice))) closeOrReturnToPush(service);
}
