import { recordOf, textOf } from '../rules/json';
import { operationsOf, variables } from '../session';
import { endpoints } from '../session/endpoints';
import { call } from '.';

/** A text that users are told or agree to, as the hospital has written it. */
const readTemplate = recordOf({ informedTemplateId: textOf, /** HTML. */ content: textOf });
export type ProtocolTemplate = ReturnType<typeof readTemplate>;

export const protocolEndpoints = endpoints({
  rows: {
    UserProtocolTemplate: ['/appinfo/informed/selecttemplate', '2.0.0'],
    ConfirmUserProtocol: ['/patientuser/user/confirminformed', '2.0.1'],
  },
});
const protocols = operationsOf(protocolEndpoints);

export const ProtocolTemplateService = {
  getUserProtocolTemplate(templateCode: string) {
    const { app: appCode, hospitalNo } = variables;
    const fields = { appCode, hospitalNo, templateCode };
    return call(protocols.UserProtocolTemplate, fields, { read: readTemplate });
  },

  /** Notes down that the user has read it; whether the platform has. */
  async confirmUserProtocolTemplate({ informedTemplateId: templateId }: ProtocolTemplate) {
    if (!templateId.trim()) return false;
    const { app: appCode, hospitalNo, userId } = variables;
    return (await call(protocols.ConfirmUserProtocol, { userId, templateId, appCode, hospitalNo })).ok;
  },
};
