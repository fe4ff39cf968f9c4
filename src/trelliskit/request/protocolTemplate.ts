import { recordOf, textOf } from '../rules/json';
import { operationsOf, variables } from '../session';
import { protocolEndpoints } from '../session/kitEndpoints';
import { call } from '.';

/** A text that users are told or agree to, as the hospital has written it. */
const readTemplate = recordOf({ informedTemplateId: textOf, /** HTML. */ content: textOf });
export type ProtocolTemplate = ReturnType<typeof readTemplate>;

const protocols = operationsOf(protocolEndpoints);

export const ProtocolTemplateService = {
  getUserProtocolTemplate(templateCode: string, hospitalNo = variables.hospitalNo) {
    const fields = { appCode: variables.app, hospitalNo, templateCode };
    return call(protocols.UserProtocolTemplate, fields, { read: readTemplate });
  },

  /** Notes down that the user has read it; whether the platform has. */
  async confirmUserProtocolTemplate(
    { informedTemplateId: templateId }: ProtocolTemplate,
    hospitalNo = variables.hospitalNo,
  ) {
    if (!templateId.trim()) return false;
    const { app: appCode, userId } = variables;
    const fields = { userId, templateId, appCode, hospitalNo };
    return (await call(protocols.ConfirmUserProtocol, fields, { untouched: true })).ok;
  },
};
