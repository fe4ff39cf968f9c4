import { hasText } from '../trelliskit/web/consent';

// Default texts, used when a hospital provides none of its own. The texts are rendered as HTML.

const terms = [
  '建档须<b>实名验证</b>；',
  '请填写<b>患者本人</b>的信息，并与证件一致，<b>提交后无法修改</b>；',
  '仅限<b>首次就诊</b>的患者，建档成功后由医院分配患者ID；',
  '线上建档仅支持页面列出的<b>证件类型</b>，其他证件请到医院建卡窗口办理；',
  '建档成功后，患者须凭<b>患者ID条形码</b>到建卡窗口核实身份；',
  '<b>严禁绑定他人的就诊卡</b>；',
  '每个账号可以建档的<b>人数</b>以医院规定为准。',
];
export const DEFAULT_TERMS = `<h3>首诊建档须知</h3>${terms.map((term, index) => `<p>${index + 1}. ${term}</p>`).join('')}`;

export const DEFAULT_NOTICE = '首次就诊患者填写，请确保信息真实准确，<br>提交后无法修改';
export const CONSULTATION_NOTICE = '请核对并完善您的就诊信息';

/** Messages saying that the patient already has a card and needn't register, keyed by the platform's error code. */
export const EXISTING_CARD_MESSAGES: Readonly<Record<string, string>> = {
  '3505': '该患者已办卡，无需进行首诊建档。请携带患者证件到建卡关联窗口进行信息确认。',
  '3506': '该患者已办卡，无需进行首诊建档',
};

/** Returns the hospital's text, or `defaultText` if the hospital's text is empty. */
export const hospitalTextOr = (defaultText: string, hospitalText = ''): string =>
  hasText({ content: hospitalText }) ? hospitalText : defaultText;
