import {
  beforeBlank,
  conclusion,
  divided,
  findings,
  halves,
  html,
  inpatientNo,
  type Labelled,
  note,
  outpatientNo,
  type Page,
  type Part,
  quarters,
  type Report,
  rich,
  row,
  textOf,
  thirds,
  title,
  visitKind,
  years,
} from '../kit';

const examination = (...parts: Part[]): Page => ({
  kind: 'examination',
  height: 1.41,
  body: divided(...parts),
});

const longForm = (hospital: string, mark?: Page['mark']): Page => ({
  ...examination(
    [
      title(hospital),
      title('检查报告单', 0.22),
      quarters({ 'ID号:': 'patientId', '病案号:': 'visitNo', '检查号:': 'checkNo', '检查日期:': 'kdsj' }),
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
  mark,
});

export const getVOMARInspectTmplate = longForm('V O M A R', {
  picture: '/patienthtml/public/images/shuiyin.png',
});
export const getKILEPInspectTmplate = longForm('K I L E P');
export const getLOPANInspectTmplate = longForm('LOPAN');

export const getSAVIKInspectTmplate: Page = {
  ...examination(
    [title(r => r.hospitalAllName, 0.24), title(r => [r.reportClass, '检查报告'], 0.22)],
    [
      thirds({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': r => years(r.patientAge) }),
      thirds({ '科室：': 'visitDept', '住院号：': inpatientNo('visitNo'), '床号：': 'bedLabel' }),
      thirds({
        '检查类型：': 'reportClass',
        '检查时间：': 'labPerformedTime',
        '检查部位：': 'partFirstClassName',
      }),
    ],
    [findings({ '检查所见：': 'reportImpression' }, 3), conclusion({ '诊断结果：': 'reportResult' }, 3)],
    thirds({ '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor', '报告日期：': 'reportDateTime' }),
    [
      note('注：'),
      note('（1）本报告单连同照片由病人（或家属、主管医生）同时领取，报告单及照片遗失不再补发。'),
      note(html`<b>（2）本报告单经医师签名或盖章有效。下次复查请把旧片以便对比。</b>`),
    ],
  ),
  mark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
};

export const getOLVENInspectTmplate = examination(
  [
    title(r => r.hospitalName, 0.24),
    title(r => [r.reportClass, '检查报告单'], 0.22),
    halves({ '病历号:': 'patientId', '检查号:': 'checkNo' }),
  ],
  [
    quarters({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '送检科室：': 'visitDept' }),
    quarters({
      '来源：': r => visitKind(r.visitType),
      '床号：': 'bedLabel',
      '住院号：': inpatientNo('visitNo'),
      '送检医师：': 'requestDoctor',
    }),
    row({ '部位：': 'reportName' }),
  ],
  [
    findings({ '检查所见：': r => rich(r.reportResult) }, 3),
    conclusion({ '检查提示：': r => rich(r.reportImpression) }, 3),
  ],
  [
    thirds({ '报告日期：': 'reportDateTime', '审核医师：': 'reviewDoctor', '报告医师：': 'reportDoctor' }),
    note('注：本报告仅供临床医师参考，经医生签名或盖章后有效'),
  ],
);

/** Removes the time 00:00:00, which means that no time was recorded. */
const withoutMidnight = (value: unknown) => textOf(value).replace(' 00:00:00', '');

const formOfPAVEK = (diagnosis: Labelled<Report>[string], ...texts: Part[]): Page => ({
  ...examination(
    [
      title(r => r.hospitalAllName, 0.24),
      title(r => [r.reportClass, '检查报告单'], 0.22),
      thirds({ '患者编号:': 'patientId', '影像号:': 'msrNo', '流水号:': 'checkNo' }),
    ],
    [
      quarters({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '病案号：': 'visitNo' }),
      quarters({
        '科室：': 'reqDept',
        '临床诊断：': diagnosis,
        '检查类型：': 'reportClass',
        '检查时间：': r => withoutMidnight(r.spcmReceivedDateTime),
      }),
      halves({ '检查项目：': 'reportName', '检查方法：': 'examMethodName' }),
    ],
    texts,
    thirds({
      '报告日期：': r => beforeBlank(r.reportDateTime),
      '报告医师：': 'reportDoctor',
      '审核医师：': 'reviewDoctor',
    }),
    note('此报告仅供参考，最终检查结果以医院打印报告为准。'),
  ),
  mark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
});

export const getPAVEKInspectTmplate = formOfPAVEK(
  r => r.clinicDiagnosis || r.diagnosis,
  findings({ '所见：': 'reportImpression' }, 3),
  conclusion({ '诊断：': 'reportResult' }, 3),
);

const isPathology = ({ reportClass }: Report) => reportClass === '病理';

export const getPAVEKPathologyTmplate: Page = {
  ...formOfPAVEK(
    '',
    r => findings({ [isPathology(r) ? '大体描述：' : '影像表现：']: 'reportImpression' }, 3),
    r => conclusion({ [isPathology(r) ? '病理诊断：' : '影像诊断及建议：']: 'reportResult' }, 3),
  ),
  kind: 'pathology',
};

export const getDORAVInspectTmplate = examination(
  [
    title(r => r.hospitalName, 0.24),
    title(r => [r.reportClass, '检查报告单'], 0.22),
    row({ 'X片号：': 'checkNo' }),
  ],
  [
    quarters({
      '姓  名：': 'patientName',
      '性  别：': 'sex',
      '年  龄：': 'patientAge',
      '门诊号：': outpatientNo('patientId'),
      '申请科室：': 'visitDept',
      '住 院 号：': inpatientNo('patientId'),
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
    row({ '检查时间：': 'visitDateTime' }, { look: 'end' }),
    row({ '报告医师（签名）：': 'reportDoctor', '报告时间：': 'reportDateTime' }, { width: [69, 29] }),
  ],
  row({ '（本报告仅供临床参考）': null, '——★复诊时请携带原报告单和照片★——': null }, { look: 'spread' }),
);

export const getMUROSInspectTmplate: Page = {
  ...examination(
    [
      title(r => r.hospitalAllName, 0.24),
      title('影\u00a0像\u00a0学\u00a0报\u00a0告\u00a0单', 0.22),
      thirds({ '索引号:': 'checkNo', '病房号:': '', '门诊号:': outpatientNo('patientId') }),
    ],
    [
      thirds({
        '姓名：': 'patientName',
        '年龄：': 'patientAge',
        '影像号：': 'msrNo',
        '性别：': 'sex',
        '科别：': 'visitDept',
        '设备类型：': 'reportClass',
      }),
      halves({
        '检查部位：': r => textOf(r.reportName) && ['[', r.reportName, ']'],
        '检查日期：': 'kdsj',
      }),
    ],
    [
      findings({ '描述：': 'reportImpression' }, 2),
      conclusion({ '诊断：': 'reportResult', '建议：': 'noteInfo' }, 2),
    ],
    thirds({ '报告医生：': 'reportDoctor', '审核医生：': 'reviewDoctor', '报告时间：': 'reportDateTime' }),
    note('注：本报告谨供临床医师参考，影像科医师签字后有效。请妥善保管，遗失不补。'),
  ),
  mark: { text: 'MUROS' },
};
