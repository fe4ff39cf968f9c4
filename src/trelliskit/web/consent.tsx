import { reasonOf } from '../request';
import { SILENT_FAILURE } from '../rules/answer';
import type { Service } from '../service';
import { type ProtocolTemplate, ProtocolTemplateService } from '../service/protocolTemplate';
import { showNotice } from './notice';

/** Returns whether the hospital's consent template has content other than whitespace or one empty paragraph. */
export const hasText = ({ content }: Pick<ProtocolTemplate, 'content'>) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

interface Question {
  buttons?: readonly [refuse: string, agree: string];
  /** The hospital whose consent text is used. Defaults to the hospital in the launch parameters. */
  hospitalNo?: string;
  /**
   * Fallback HTML, shown if the hospital's consent text is empty. When the fallback is shown, the user's decision is
   * not reported to the platform or the host.
   */
  usual?: string;
  /** Whether to report the user's decision to the host. */
  reports?: boolean;
}

interface Asking extends Question {
  /** Returns true if the caller no longer needs the result. */
  isGone?(): boolean;
}

/**
 * Loads and shows the hospital's consent text for `code`, and returns whether the user agrees. Returns `undefined`
 * without showing the text in two cases:
 * - Loading fails and the user chooses not to retry.
 * - The caller no longer needs the result (`isGone`).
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

/** The message shown when a hospital's consent text fails to load and there is no more specific reason. */
export const NO_TEXT = '未能获取到服务须知';

/**
 * Shows the hospital's consent text and returns whether the user agrees. Shows `usual` instead if the text is empty. If
 * there is nothing to show, the user is treated as having agreed.
 * The user's agreement is recorded on the platform, unless `usual` was shown.
 */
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

/** Sends the user's decision to the host as a usage report. */
function reportConsent({ service, host }: Service, agreed: boolean) {
  // This report and all later usage reports include this feature name.
  service.features = 'PatientCounseling';
  host.reportUsage(`RN_PatientCounseling_${agreed ? 'Agree' : 'Disagree'}`);
}
