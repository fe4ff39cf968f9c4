import {
  boxed,
  conclusion,
  findings,
  inpatientNo,
  type Labelled,
  nameMark,
  note,
  outpatientNo,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  title,
} from '../kit';

interface Style extends Pick<Page, 'mark'> {
  hospital: Part;
  numbers?: Labelled<Report>;
}

const ultrasound = ({
  hospital,
  numbers = { '住院号：': inpatientNo('patientId'), '诊疗号：': 'reportNo' },
  mark,
}: Style): Page => ({
  kind: 'ultrasound',
  sheet: 'open',
  mark,
  body: [
    title(hospital, 0.24),
    title('超声诊断报告', 0.18),
    row(numbers, { look: 'spread bold' }),
    rule(),
    row(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '仪器：': '', '病床号：': '' },
      { width: [24, 10, 15, 24, 22], look: 'bold' },
    ),
    rule(),
    findings({ '超声所见：': 'reportImpression' }),
    conclusion({ '超声提示：': 'reportResult', '建议：': 'noteInfo' }),
    rule(),
    row({ '检查日期：': 'labPerformedTime', '签名：': 'reportDoctor' }, { width: [40, 30] }),
    rule(),
    note('本诊断报告供临床参考，报告仅此一份，请妥善保存，复诊时带来。'),
  ],
});

export const checkCsVALEP = ultrasound({ hospital: 'VALEP' });
export const checkCsPELOV = ultrasound({
  hospital: 'PELOV',
  numbers: { '住院号：': inpatientNo('visitNo'), '患者编号：': 'patientId' },
});
export const getKOVILInspectSuperSoundTmplate = ultrasound({ hospital: 'KOVIL', mark: { text: 'KOVIL' } });
export const inspectSupersoundDEF = ultrasound({ hospital: r => r.hospitalAllName, mark: nameMark });

export const inspectSupersoundROVAM: Page = {
  kind: 'ultrasound',
  title: '超声检查',
  sheet: 'open px900 framed',
  body: [
    title(r => r.hospitalAllName, 0.24),
    title(r => r.reportClass, 0.18),
    row({ 'ID：': 'patientId', '彩超号：': '' }, { look: 'spread bold' }),
    boxed(
      quarters({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '门诊号：': outpatientNo('patientId'),
      }),
      row(
        { '科室：': 'reqDept', '住院号：': inpatientNo('visitNo'), '病床号：': 'bedLabel' },
        { width: [49, 24, 24] },
      ),
      rule(),
      findings({ '检查所见：': 'reportImpression' }),
      rule(),
      conclusion({ '诊断意见：': 'reportResult' }, 1),
      rule(),
      row(
        { '报告时间：': 'reportDateTime', '技师：': 'reportDoctor', '诊断医师：': 'reviewDoctor' },
        { look: 'bold' },
      ),
    ),
    note('注：本报告单仅供临床参考，未经签字无效！'),
  ],
};
export const getRUVEMInspectSuperSoundTmplate: Page = { ...inspectSupersoundROVAM, sheet: 'open' };
