import { cardEndpoints } from '../../src/BindCard/endpoints';
import type { Answers } from './index';
import { refuse } from './refuse';

/** What users are told and agree to, by the code that a screen asks for. */
const notices: Record<string, string> = {
  '000001_1':
    '<h3>线上服务须知</h3><p>请确认绑定的是就诊人本人的就诊卡。绑定后，您可以在线查看其检查检验报告、就诊记录和费用。</p><p>如就诊人信息有误，请到医院窗口核对。</p>',
  '10243_1':
    '<h3>跨院病历授权</h3><p>授权后，您所选择的医院可以查看您在本市其他医院的病历。您可以随时取消授权。</p>',
};

export const noticeAnswers: Answers = {
  endpoints: cardEndpoints,
  operations: {
    UserProtocolTemplate: ({ templateCode }) => {
      const code = String(templateCode);
      const content = notices[code];
      return content ? { informedTemplateId: `t-${code}`, content } : refuse('未找到该协议');
    },
    ConfirmUserProtocol: () => '',
  },
};
