import { reasonOf } from '../request';
import { SILENT_FAILURE } from '../rules/answer';
import type { Service } from '../service';
import { type ProtocolTemplate, ProtocolTemplateService } from '../service/protocolTemplate';
import { showNotice } from './notice';

/** Whether the hospital has written anything into its template. */
export const hasText = ({ content }: Pick<ProtocolTemplate, 'content'>) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

interface Question {
  buttons?: readonly [refuse: string, agree: string];
  /** Whose text it is, where that isn't the launch's hospital. */
  hospitalNo?: string;
  /** HTML that is shown where the hospital has written nothing: neither platform nor host hears of an answer to it. */
  usual?: string;
  /** The host hears how the patient has decided. */
  reports?: boolean;
}

interface Asking extends Question {
  /** Nobody waits for the answer any more. */
  isGone?(): boolean;
}

/**
 * Shows what the hospital has written under a code and asks for consent; nothing to read is nothing to ask. Answers
 * with nothing when the text can't be had, or nobody waits for it any more.
 */
export async function askForConsent(
  { service, ask, busy }: Service,
  code: string,
  asking: Asking = {},
): Promise<boolean | undefined> {
  const { isGone = () => false, hospitalNo } = asking;
  const answer = await busy(ProtocolTemplateService.getUserProtocolTemplate(service, code, hospitalNo));
  if (isGone()) return undefined;
  if (answer.ok && answer.data) return consentTo(service, answer.data, asking);
  const text = answer.ok || answer === SILENT_FAILURE ? NO_TEXT : reasonOf(answer);
  const pressed = await ask({ text, buttons: ['离开', '重新加载'] });
  return pressed === 1 ? askForConsent(service, code, asking) : undefined;
}

/** Is said where a hospital's text can't be had. */
export const NO_TEXT = '未能获取到服务须知';

/** Asks for consent to a text that is there already. */
export async function consentTo(
  service: Service,
  template: ProtocolTemplate,
  { buttons = ['我要离开', '同意以上内容'], hospitalNo, usual, reports }: Question = {},
): Promise<boolean> {
  const isWritten = hasText(template);
  const html = isWritten ? template.content : usual;
  const agreed = !html || (await showNotice(service, { html, buttons }));
  if (usual && !isWritten) return agreed;
  if (agreed) ProtocolTemplateService.confirmUserProtocolTemplate(service, template, hospitalNo);
  if (reports) reportConsent(service, agreed);
  return agreed;
}

/** Later reports of the service carry the same code. */
function reportConsent({ service, host }: Service, agreed: boolean) {
  service.features = 'PatientCounseling';
  host.reportUsage(`RN_PatientCounseling_${agreed ? 'Agree' : 'Disagree'}`);
}
