import { createHtmlPage } from '../../trelliskit/web/htmlView';

const answers: Record<string, string> = {
  '我的病历从哪里来？':
    '绑定医疗卡后，App 会从已接入的医院取得您的就诊记录、检查检验报告和处方。医院审核并上传后即可查看。',
  '为什么刚绑定的医疗卡看不到病历？':
    '首次绑定后需要一些时间取得病历，请稍后下拉刷新。仍然没有时，请核对绑定的卡是否为就诊时使用的卡。',
  '病历会显示哪些内容？':
    '按就诊时间显示门诊和住院记录，以及医院已上传的报告。纸质资料可以在“自建病历”中拍照保存。',
  '怎样把病历给医生看？': '在线咨询时可以选择要发送的就诊记录或报告，只有您选择的内容会发送给该医生。',
  '别人能看到我的病历吗？': '未经您授权，其他人不能查看。您可以随时在成员详情中关闭病历授权。',
};

/** The HTML help page ("使用帮助") on how the TIGAM app obtains, shows and shares medical records. */
export const TigamHelp = createHtmlPage(
  Object.entries(answers)
    .map(
      ([question, answer]) => `<details name="help"><summary>${question}</summary><p>${answer}</p></details>`,
    )
    .join(''),
  '<title>使用帮助</title><style>details{border-bottom:1px solid #F0F1F3}summary{padding:14px 0;font-size:16px}p{margin:0 0 16px;color:#4A525C;line-height:1.7}</style>',
);
