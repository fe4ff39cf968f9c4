import { host } from '../host';
import { ask, busy } from '../overlay';
import { reasonOf } from '../request';
import { type ProtocolTemplate, ProtocolTemplateService } from '../request/protocolTemplate';
import { KNOWN } from '../rules/answer';
import { session } from '../session';
import { showNotice } from './notice';

/** Whether the hospital has written anything into its template. */
export const hasText = ({ content }: ProtocolTemplate) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

interface Asking {
  /** Nobody waits for the answer any more. */
  isGone?(): boolean;
  buttons?: readonly [refuse: string, agree: string];
  /** The platform notes down only what somebody has read. */
  onlyRead?: boolean;
}

/**
 * Shows what the hospital has written under a code and asks for consent; nothing to read is nothing to ask. Answers
 * with nothing when the text can't be had, or nobody waits for it any more.
 */
export async function askForConsent(
  code: string,
  { isGone = () => false, buttons = ['我要离开', '同意以上内容'], onlyRead }: Asking = {},
): Promise<boolean | undefined> {
  const answer = await busy(ProtocolTemplateService.getUserProtocolTemplate(code));
  if (isGone()) return undefined;
  if (!answer.ok || !answer.data) {
    const text = answer.ok || answer === KNOWN ? '未能获取到服务须知' : reasonOf(answer);
    const pressed = await ask({ text, buttons: ['离开', '重新加载'] });
    return pressed === 1 ? askForConsent(code, { isGone, buttons, onlyRead }) : undefined;
  }
  const template = answer.data;
  const agreed = !hasText(template) || (await showNotice({ html: template.content, buttons }));
  if (agreed && (hasText(template) || !onlyRead))
    ProtocolTemplateService.confirmUserProtocolTemplate(template);
  return agreed;
}

/** Reports how the patient has decided. Later reports of the service carry the same code. */
export function reportConsent(agreed: boolean) {
  session.features = 'PatientCounseling';
  host.reportUsage(`RN_PatientCounseling_${agreed ? 'Agree' : 'Disagree'}`);
}
