import {
  ageText,
  conclusion,
  findings,
  halfWidthFields,
  html,
  type LabelledFields,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  sanitizeHtml,
  textOf,
  thirdWidthFields,
  title,
  visitTypeOrOutpatient,
  withDividers,
  withoutTime,
} from '../kit';

const examinationPage = (...parts: Part[]): Page => ({
  kind: 'examination',
  heightRatio: 1.41,
  body: withDividers(...parts),
});

const examinationPageOfVOMAR = (hospital: string, watermark?: Page['watermark']): Page => ({
  ...examinationPage(
    [
      title(hospital),
      title('检查报告单', 0.22),
      quarterWidthFields({
        'ID号:': 'patientId',
        '病案号:': 'visitNo',
        '检查号:': 'checkNo',
        '检查日期:': 'kdsj',
      }),
    ],
    row(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '科室：': 'visitDept' },
      { width: [18, 18, 18, 40] },
    ),
    [row({ '临床诊断：': 'clinicDiagnosis' }), row({ '症状：': 'clinSymp' })],
    [
      findings({ '检查所见：': 'reportResult' }, 5),
      conclusion({ '印象：': 'reportImpression' }, 1),
      row({ '报告医生：': 'reportDoctor' }),
    ],
  ),
  watermark,
});

export const getVOMARInspectTmplate = examinationPageOfVOMAR('V O M A R', {
  picture: '/patienthtml/public/images/shuiyin.png',
});
export const getKILEPInspectTmplate = examinationPageOfVOMAR('K I L E P');
export const getLOPANInspectTmplate = examinationPageOfVOMAR('LOPAN');

export const getSAVIKInspectTmplate: Page = {
  ...examinationPage(
    [title(r => r.hospitalAllName, 0.24), title(r => [r.reportClass, '检查报告'], 0.22)],
    [
      thirdWidthFields({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': r => ageText(r.patientAge) }),
      thirdWidthFields({ '科室：': 'visitDept', '住院号：': 'visitNo', '床号：': 'bedLabel' }),
      thirdWidthFields({
        '检查类型：': 'reportClass',
        '检查时间：': 'labPerformedTime',
        '检查部位：': 'partFirstClassName',
      }),
    ],
    [findings({ '检查所见：': 'reportImpression' }, 3), conclusion({ '诊断结果：': 'reportResult' }, 3)],
    thirdWidthFields({
      '报告医师：': 'reportDoctor',
      '审核医师：': 'reviewDoctor',
      '报告日期：': 'reportDateTime',
    }),
    [
      note('注：'),
      note('（1）本报告单连同照片由病人（或家属、主管医生）同时领取，报告单及照片遗失不再补发。'),
      note(html`<b>（2）本报告单经医师签名或盖章有效。下次复查请把旧片以便对比。</b>`),
    ],
  ),
  watermark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
};

export const getOLVENInspectTmplate = examinationPage(
  [
    title(r => r.hospitalName, 0.24),
    title(r => [r.reportClass, '检查报告单'], 0.22),
    halfWidthFields({ '病历号:': 'patientId', '检查号:': 'checkNo' }),
  ],
  [
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '送检科室：': 'visitDept',
    }),
    quarterWidthFields({
      '来源：': r => visitTypeOrOutpatient(r.visitType),
      '床号：': 'bedLabel',
      '住院号：': 'visitNo',
      '送检医师：': 'requestDoctor',
    }),
    row({ '部位：': 'reportName' }),
  ],
  [
    findings({ '检查所见：': r => sanitizeHtml(r.reportResult) }, 3),
    conclusion({ '检查提示：': r => sanitizeHtml(r.reportImpression) }, 3),
  ],
  [
    thirdWidthFields({
      '报告日期：': 'reportDateTime',
      '审核医师：': 'reviewDoctor',
      '报告医师：': 'reportDoctor',
    }),
    note('注：本报告仅供临床医师参考，经医生签名或盖章后有效'),
  ],
);

/** Removes the time 00:00:00, which means that no time was recorded. */
const withoutMidnight = (value: unknown) => textOf(value).replace(' 00:00:00', '');

const examinationPageOfPAVEK = (
  diagnosisField: LabelledFields<Report>[string],
  ...sections: Part[]
): Page => ({
  ...examinationPage(
    [
      title(r => r.hospitalAllName, 0.24),
      title(r => [r.reportClass, '检查报告单'], 0.22),
      thirdWidthFields({ '患者编号:': 'patientId', '影像号:': 'msrNo', '流水号:': 'checkNo' }),
    ],
    [
      quarterWidthFields({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '病案号：': 'visitNo',
      }),
      quarterWidthFields({
        '科室：': 'reqDept',
        '临床诊断：': diagnosisField,
        '检查类型：': 'reportClass',
        '检查时间：': r => withoutMidnight(r.spcmReceivedDateTime),
      }),
      halfWidthFields({ '检查项目：': 'reportName', '检查方法：': 'examMethodName' }),
    ],
    sections,
    thirdWidthFields({
      '报告日期：': r => withoutTime(r.reportDateTime),
      '报告医师：': 'reportDoctor',
      '审核医师：': 'reviewDoctor',
    }),
    note('此报告仅供参考，最终检查结果以医院打印报告为准。'),
  ),
  watermark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
});

export const getPAVEKInspectTmplate = examinationPageOfPAVEK(
  r => r.clinicDiagnosis || r.diagnosis,
  findings({ '所见：': 'reportImpression' }, 3),
  conclusion({ '诊断：': 'reportResult' }, 3),
);

const isPathology = ({ reportClass }: Report) => reportClass === '病理';

export const getPAVEKPathologyTmplate: Page = {
  ...examinationPageOfPAVEK(
    '',
    r => findings({ [isPathology(r) ? '大体描述：' : '影像表现：']: 'reportImpression' }, 3),
    r => conclusion({ [isPathology(r) ? '病理诊断：' : '影像诊断及建议：']: 'reportResult' }, 3),
  ),
  kind: 'pathology',
};

export const getDORAVInspectTmplate = examinationPage(
  [
    title(r => r.hospitalName, 0.24),
    title(r => [r.reportClass, '检查报告单'], 0.22),
    row({ 'X片号：': 'checkNo' }),
  ],
  [
    quarterWidthFields({
      '姓  名：': 'patientName',
      '性  别：': 'sex',
      '年  龄：': 'patientAge',
      '门诊号：': 'patientId',
      '申请科室：': 'visitDept',
      '住 院 号：': 'patientId',
      '病  区：': 'visitNo',
      '床　号：': 'bedLabel',
    }),
    row(
      { '申请医生：': 'requestDoctor', '检查部位：': 'reportName', '检查方法：': '' },
      { width: [24, 48, 24] },
    ),
  ],
  [findings({ '检查所见：': 'reportImpression' }, 3), conclusion({ '提示：': 'reportResult' }, 3)],
  [
    row({ '检查时间：': 'visitDateTime' }, { className: 'end' }),
    row({ '报告医师（签名）：': 'reportDoctor', '报告时间：': 'reportDateTime' }, { width: [69, 29] }),
  ],
  row({ '（本报告仅供临床参考）': null, '——★复诊时请携带原报告单和照片★——': null }, { className: 'spread' }),
);

export const getMUROSInspectTmplate: Page = {
  ...examinationPage(
    [
      title(r => r.hospitalAllName, 0.24),
      title('影\u00a0像\u00a0学\u00a0报\u00a0告\u00a0单', 0.22),
      thirdWidthFields({ '索引号:': 'checkNo', '病房号:': '', '门诊号:': 'patientId' }),
    ],
    [
      thirdWidthFields({
        '姓名：': 'patientName',
        '年龄：': 'patientAge',
        '影像号：': 'msrNo',
        '性别：': 'sex',
        '科别：': 'visitDept',
        '设备类型：': 'reportClass',
      }),
      halfWidthFields({
        '检查部位：': r => textOf(r.reportName) && ['[', r.reportName, ']'],
        '检查日期：': 'kdsj',
      }),
    ],
    [
      findings({ '描述：': 'reportImpression' }, 2),
      conclusion({ '诊断：': 'reportResult', '建议：': 'noteInfo' }, 2),
    ],
    thirdWidthFields({
      '报告医生：': 'reportDoctor',
      '审核医生：': 'reviewDoctor',
      '报告时间：': 'reportDateTime',
    }),
    note('注：本报告谨供临床医师参考，影像科医师签字后有效。请妥善保管，遗失不补。'),
  ),
  watermark: { text: 'MUROS' },
};
