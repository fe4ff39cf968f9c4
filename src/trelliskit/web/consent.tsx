import { errorMessageOf } from '../request';
import { SILENT_FAILURE } from '../rules/result';
import type { Service } from '../service';
import { type ProtocolTemplate, ProtocolTemplateService } from '../service/protocolTemplate';
import { showNotice } from './notice';

/** Returns whether the hospital's consent template has content other than whitespace or one empty paragraph. */
export const hasText = ({ content }: Pick<ProtocolTemplate, 'content'>) =>
  !['', '<p></p>', '<p><br></p>'].includes(content.trim());

interface ConsentOptions {
  buttons?: readonly [refuse: string, agree: string];
  /** The hospital whose consent text is used. Defaults to the hospital in the launch parameters. */
  hospitalNo?: string;
  /**
   * Fallback HTML, shown if the hospital's consent text is empty. When the fallback is shown, the user's decision is
   * not reported to the platform or the host.
   */
  fallbackHtml?: string;
  /** Whether to report the user's decision to the host. */
  reportsToHost?: boolean;
}

interface AskForConsentOptions extends ConsentOptions {
  /** Returns true if the caller no longer needs the result. */
  isCancelled?(): boolean;
}

/**
 * Loads and shows the hospital's consent text for `templateCode`, and returns whether the user agrees. Returns
 * `undefined` without showing the text in two cases:
 * - Loading fails and the user chooses not to retry.
 * - The caller no longer needs the result (`isCancelled`).
 */
export async function askForConsent(
  { service, showDialog, busy }: Service,
  templateCode: string,
  options: AskForConsentOptions = {},
): Promise<boolean | undefined> {
  const { isCancelled = () => false, hospitalNo } = options;
  const result = await busy(
    ProtocolTemplateService.getUserProtocolTemplate(service, templateCode, hospitalNo),
  );
  if (isCancelled()) return undefined;
  if (result.ok && result.data) return showConsent(service, result.data, options);
  const errorText = result.ok || result === SILENT_FAILURE ? CONSENT_LOAD_ERROR : errorMessageOf(result);
  const buttonIndex = await showDialog({ text: errorText, buttons: ['离开', '重新加载'] });
  return buttonIndex === 1 ? askForConsent(service, templateCode, options) : undefined;
}

/** The message shown when a hospital's consent text fails to load and there is no more specific reason. */
export const CONSENT_LOAD_ERROR = '未能获取到服务须知';

/**
 * Shows the hospital's consent text and returns whether the user agrees. Shows `fallbackHtml` instead if the text is
 * empty. If there is nothing to show, the user is treated as having agreed. The user's agreement is recorded on the
 * platform, unless `fallbackHtml` was shown.
 */
export async function showConsent(
  service: Service,
  template: ProtocolTemplate,
  { buttons = ['我要离开', '同意以上内容'], hospitalNo, fallbackHtml, reportsToHost }: ConsentOptions = {},
): Promise<boolean> {
  const hasOwnText = hasText(template);
  const html = hasOwnText ? template.content : fallbackHtml;
  const agreed = !html || (await showNotice(service, { html, buttons }));
  if (fallbackHtml && !hasOwnText) return agreed;
  if (agreed) ProtocolTemplateService.confirmUserProtocolTemplate(service, template, hospitalNo);
  if (reportsToHost) reportConsent(service, agreed);
  return agreed;
}

/** Sends the user's decision to the host as a usage report. */
function reportConsent({ service, host }: Service, agreed: boolean) {
  // This report and all later usage reports include this feature name.
  service.features = 'PatientCounseling';
  host.reportUsage(`RN_PatientCounseling_${agreed ? 'Agree' : 'Disagree'}`);
}
