import {
  box,
  conclusion,
  divider,
  findings,
  hospitalNameWatermark,
  type LabelledFields,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  title,
} from '../kit';

interface PageOptions extends Pick<Page, 'watermark'> {
  hospital: Part;
  idFields?: LabelledFields<Report>;
}

const ultrasoundPage = ({
  hospital,
  idFields = { '住院号：': 'patientId', '诊疗号：': 'reportNo' },
  watermark,
}: PageOptions): Page => ({
  kind: 'ultrasound',
  sheetClassName: 'open',
  watermark,
  body: [
    title(hospital, 0.24),
    title('超声诊断报告', 0.18),
    row(idFields, { className: 'spread bold' }),
    divider(),
    row(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '仪器：': '', '病床号：': '' },
      { width: [24, 10, 15, 24, 22], className: 'bold' },
    ),
    divider(),
    findings({ '超声所见：': 'reportImpression' }),
    conclusion({ '超声提示：': 'reportResult', '建议：': 'noteInfo' }),
    divider(),
    row({ '检查日期：': 'labPerformedTime', '签名：': 'reportDoctor' }, { width: [40, 30] }),
    divider(),
    note('本诊断报告供临床参考，报告仅此一份，请妥善保存，复诊时带来。'),
  ],
});

export const checkCsVALEP = ultrasoundPage({ hospital: 'VALEP' });
export const checkCsPELOV = ultrasoundPage({
  hospital: 'PELOV',
  idFields: { '住院号：': 'visitNo', '患者编号：': 'patientId' },
});
export const getKOVILInspectSuperSoundTmplate = ultrasoundPage({
  hospital: 'KOVIL',
  watermark: { text: 'KOVIL' },
});
export const inspectSupersoundDEF = ultrasoundPage({
  hospital: r => r.hospitalAllName,
  watermark: hospitalNameWatermark,
});

export const inspectSupersoundROVAM: Page = {
  kind: 'ultrasound',
  title: '超声检查',
  sheetClassName: 'open px900 framed',
  body: [
    title(r => r.hospitalAllName, 0.24),
    title(r => r.reportClass, 0.18),
    row({ 'ID：': 'patientId', '彩超号：': '' }, { className: 'spread bold' }),
    box(
      quarterWidthFields({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '门诊号：': 'reportNo',
      }),
      row({ '科室：': 'reqDept', '住院号：': 'visitNo', '病床号：': 'bedLabel' }, { width: [49, 24, 24] }),
      divider(),
      findings({ '检查所见：': 'reportImpression' }),
      divider(),
      conclusion({ '诊断意见：': 'reportResult' }, 1),
      divider(),
      row(
        { '报告时间：': 'reportDateTime', '技师：': 'reportDoctor', '诊断医师：': 'reviewDoctor' },
        { className: 'bold' },
      ),
    ),
    note('注：本报告单仅供临床参考，未经签字无效！'),
  ],
};
export const getRUVEMInspectSuperSoundTmplate: Page = { ...inspectSupersoundROVAM, sheetClassName: 'open' };
