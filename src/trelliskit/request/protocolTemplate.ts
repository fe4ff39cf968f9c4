import { variables } from '../session';
import { call } from '.';

/** A text that users are told or agree to, as the hospital has written it. */
export interface ProtocolTemplate {
  informedTemplateId?: string;
  /** HTML. */
  content?: string;
}

export const ProtocolTemplateService = {
  getUserProtocolTemplate(templateCode: string) {
    const { app: appCode, hospitalNo } = variables;
    return call<ProtocolTemplate>('UserProtocolTemplate', { appCode, hospitalNo, templateCode });
  },

  /** Notes down that the user has read it; whether the platform has. */
  async confirmUserProtocolTemplate({ informedTemplateId: templateId }: ProtocolTemplate) {
    if (!templateId?.trim()) return false;
    const { app: appCode, hospitalNo, userId } = variables;
    return (await call('ConfirmUserProtocol', { userId, templateId, appCode, hospitalNo })).ok;
  },
};
