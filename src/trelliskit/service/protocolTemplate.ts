import { recordParser, textOf } from '../rules/json';
import { operationsOf } from '../service/endpoints';
import { protocolEndpoints } from '../service/kitEndpoints';
import type { Service } from '.';

/** Parses a template: a notice or agreement that the hospital has written for its users. */
const parseTemplate = recordParser({ informedTemplateId: textOf, /** The text, as HTML. */ content: textOf });
export type ProtocolTemplate = ReturnType<typeof parseTemplate>;

const protocolOperations = operationsOf(protocolEndpoints);

export const ProtocolTemplateService = {
  getUserProtocolTemplate({ launch, call }: Service, templateCode: string, hospitalNo = launch.hospitalNo) {
    const requestFields = { appCode: launch.app, hospitalNo, templateCode };
    return call(protocolOperations.UserProtocolTemplate, requestFields, { parse: parseTemplate });
  },

  /** Records on the platform that the user has read the template or agreed to it. Returns whether that succeeded. */
  async confirmUserProtocolTemplate(
    { launch, call }: Service,
    { informedTemplateId: templateId }: ProtocolTemplate,
    hospitalNo = launch.hospitalNo,
  ) {
    if (!templateId.trim()) return false;
    const { app: appCode, userId } = launch;
    const requestFields = { userId, templateId, appCode, hospitalNo };
    return (await call(protocolOperations.ConfirmUserProtocol, requestFields)).ok;
  },
};
