import { cardEndpoints } from '../../src/patients/endpoints';
import { HospitalNo } from '../../src/trelliskit/service/editions';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

const nursingNotice = '<p>护理服务须知：护士上门前请准备好病历和用药清单，并保证有家属陪同。</p>';

/** Notices and agreements as HTML, by template code. */
const notices: Record<string, string> = {
  '10185_10001': nursingNotice,
  '10070_10001': nursingNotice,
  '10185_10002':
    '<h3>护理服务知情同意书</h3><p>上门护理可能存在的风险包括局部出血、感染和过敏，护士会在操作前向您说明。</p>',
  '10074_1':
    '<h3>首诊建档须知</h3><p>1. 建档须实名验证，请使用<b>患者本人</b>的证件；</p><p>2. 信息一经提交无法修改；</p><p>3. 仅限首次就诊的患者，建档成功后由医院分配患者ID；</p><p>4. 来院时请携带证件原件，到建卡窗口核实身份；</p><p>5. 严禁绑定他人的就诊卡。</p>',
  '000001_1':
    '<h3>线上服务须知</h3><p>请确认绑定的是就诊人本人的就诊卡。绑定后，您可以在线查看其检查检验报告、就诊记录和费用。</p><p>如就诊人信息有误，请到医院窗口核对。</p>',
  '10133_1':
    '<h3>用户服务协议</h3><p>欢迎使用本院的线上服务。请您在使用前阅读本协议。</p><p>一、您应当使用本人的真实资料注册，并妥善保管账号。</p><p>二、线上服务不能代替急诊。如遇紧急情况，请立即就医。</p>',
  '10133_2':
    '<h3>隐私政策</h3><p>我们只为向您提供医疗服务而收集和使用您的个人信息。</p><h4>我们如何处理未成年人的个人信息</h4><p>未满14周岁的未成年人，应当由父母或其他监护人阅读并同意本政策。</p>',
  '10207_1':
    '<h3>账号注销后无法恢复，请您仔细阅读：</h3><p>一、<b>以下内容将被清空</b>：账号下的就诊人、医疗卡绑定关系、自建病历、收货地址和健康测量记录。</p><p>二、<b>请先处理未完成的事项</b>：待就诊的预约、配送中的药品、未结束的护理服务和退款中的费用。</p><p>三、<b>医院保存的病历和报告不受影响</b>，您仍可携带证件到医院窗口查询和打印。</p><p>四、注销后，原手机号可以重新注册，但将视为新用户，原有记录不能找回。</p><p>五、如有疑问，请先在“意见反馈”中联系我们，问题解决后再决定是否注销。</p>',
  '10243_1':
    '<h3>跨院病历授权</h3><p>授权后，您所选择的医院可以查看您在本市其他医院的病历。您可以随时取消授权。</p>',
};

export const noticeHandlers: PlatformHandlers = {
  endpoints: cardEndpoints,
  operations: {
    UserProtocolTemplate: ({ templateCode, hospitalNo }) => {
      const code = String(templateCode);
      const content = notices[code];
      if (code === '10074_1' && hospitalNo === HospitalNo.DORAV) return { content: '<p><br></p>' };
      return content ? { informedTemplateId: `t-${code}`, content } : refuse('未找到该协议');
    },
    ConfirmUserProtocol: () => '',
  },
};
