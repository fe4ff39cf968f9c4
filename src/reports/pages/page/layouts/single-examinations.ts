import {
  conclusion,
  divider,
  findings,
  halfWidthFields,
  html,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  row,
  thirdWidthFields,
  title,
  withDividers,
} from '../kit';

// Layouts for examination reports. Each layout is used by only one hospital or hospital group.

const examinationPage = (...body: Part[]): Page => ({
  kind: 'examination',
  sheetClassName: 'open',
  fontSize: 0.14,
  body,
});

export const checkPELOV = examinationPage(
  title('PELOV', 0.24),
  title('CT检查报告', 0.18),
  withDividers(
    row({ '病人ID号：': 'patientId', '登记日期：': 'kdsj' }, { className: 'spread' }),
    [
      quarterWidthFields(
        { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '病床：': 'bedLabel' },
        'bold',
      ),
      quarterWidthFields({ '检查号：': 'checkNo', '住院号：': '', '科别：': 'visitDept' }, 'bold'),
    ],
    row({ 检查项目: 'reportName' }, { className: 'bold' }),
    [
      findings({ '检查所见：': 'reportImpression' }),
      conclusion({ '诊断意见：': 'reportResult' }),
      halfWidthFields({ '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }),
    ],
    row(
      { '本报告仅供临床医师参考，医生签名后有效。': null, '报告日期：': 'reportDateTime' },
      { className: 'spread' },
    ),
  ),
);

export const getVEKORInspectTmplate = examinationPage(
  title(r => r.hospitalAllName, 0.24),
  title(r => r.reportClass, 0.18),
  withDividers(
    row({ '报告单编号：': 'checkNo', '影像检查号：': 'visitNo' }, { className: 'centred' }),
    [
      row(
        {
          '姓名：': 'patientName',
          '性别：': 'sex',
          '年龄：': 'patientAge',
          '科别：': 'visitDept',
          '门诊号：': 'patientId',
        },
        { width: [17, 11, 14, 24, 29], className: 'bold' },
      ),
      row(
        {
          '床号：': 'bedLabel',
          '检查部位：': r => r.partFirstClassName || r.reportName,
          '检查日期：': 'labPerformedTime',
        },
        { width: [29, 39, 29], className: 'bold' },
      ),
    ],
    [findings({ '影像表现：': 'reportImpression' }), conclusion({ '诊断意见：': 'reportResult' })],
    row(
      { '报告医师：': 'reportDoctor', '复核医生：': 'reviewDoctor', '报告日期：': 'reportDateTime' },
      { width: [29, 29, 39] },
    ),
  ),
  row({ '（医技70：规格210x297）': null, '（签章有效）': null }, { className: 'spread' }),
  note(
    '（本报告内容及结论，仅代表病人检查时受检部位的影像表现，由于影像诊断限度，诊断意见仅供临床医生判断和治疗时参考，不做其他用途）',
  ),
  note(html`<b>本报告仅做参考，请以最终带签章报告为准</b>`),
);

export const inspectVIROM = examinationPage(
  title(r => r.hospitalAllName, 0.24),
  title(r => [r.reportClass, '检查报告单'], 0.18),
  withDividers(
    [
      row(
        { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '检查号：': 'reportNo' },
        { width: [32, 16, 17, 32], className: 'bold' },
      ),
      thirdWidthFields(
        {
          '科室：': 'reqDept',
          '医生：': 'requestDoctor',
          '检查日期：': 'visitDateTime',
          '住院号：': 'patientId',
          '床号：': 'bedLabel',
          '报告日期：': 'reportDateTime',
        },
        'bold',
      ),
    ],
    [
      row({ '检查名称：': 'reportName' }, { className: 'bold' }),
      findings({ '检查所见：': 'reportImpression' }),
      conclusion({ '印象：': 'reportResult' }),
    ],
    row(
      { '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor', '审核日期：': '' },
      { width: [29, 29, 39] },
    ),
  ),
  note('（此报告仅供临床医师参考，不做诊断证明，签名有效）'),
);

export const inspectKAPEL: Page = {
  kind: 'examination',
  heightRatio: 0,
  body: [
    title(r => r.hospitalAllName),
    title(r => [r.reportClass, '诊断报告单'], 0.22),
    withDividers(
      row({ '号序：': 'checkNo' }, { className: 'end' }),
      row(
        {
          '姓名：': 'patientName',
          '性别：': 'sex',
          '年龄：': 'patientAge',
          '门诊号：': 'electronicHealthCard',
          '住院号：': '',
          '科室：': 'visitDept',
          '病床：': '',
        },
        { width: 18 },
      ),
      [
        row({ '临床诊断：': 'clinicDiagnosis' }),
        row({ '检查名称：': 'reportImpression' }),
        row({ '检查方法：': 'noteInfo' }),
        findings({ '表现：': 'reportResult' }, 1),
        conclusion({ '诊断：': 'clinSymp' }, 1.5),
        halfWidthFields({
          '报告医生：': 'reportDoctor',
          '审核医师：': '',
          '报告日期：': 'reportDateTime',
          '审核日期：': 'labPerformedTime',
        }),
      ],
      note(html`<b>本报告谨供本院医生参考，请结合临床。</b>`),
    ),
  ],
};

export const inspectPOLEV: Page = {
  kind: 'examination',
  fontSize: 0.18,
  body: [
    title(r => r.reportName),
    thirdWidthFields({ '患者姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }),
    row({ '科室：': '', '病历号：': '', '检查时间：': 'spcmReceivedDateTime' }, { width: [25, 20, 50] }),
    divider(),
    findings({ '所见：': 'reportImpression' }, 1),
    conclusion({ '诊断：': 'reportResult' }, 1),
    divider(),
    row({ '报告时间：': '', '审核医生：': '', '报告医生：': '' }, { className: 'spread' }),
  ],
};
