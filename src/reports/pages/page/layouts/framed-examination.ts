import {
  ageText,
  conclusion,
  divider,
  findings,
  halfWidthFields,
  heading,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  title,
  visitTypeOrOutpatient,
  withDividers,
} from '../kit';

const examinationPage = (reportTitle: Part, ...parts: Part[]): Page => ({
  kind: 'examination',
  body: [title(r => r.hospitalName, 0.24), title(reportTitle, 0.18), ...parts],
});

/** Endoscopy report. */
export const getMEKALInspectElectronicTmplate = examinationPage(
  '电子内镜检查报告单',
  withDividers(
    row({ '检查号：': '' }),
    [
      quarterWidthFields({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': r => ageText(r.patientAge),
        '电话：': '',
        '门诊号：': 'patientId',
        '住院号：': 'patientId',
        '床号：': 'bedLabel',
        '科室：': 'visitDept',
      }),
      row({ '联系地址：': '' }),
    ],
    [
      findings({ '镜下所见：': 'reportImpression' }, 1),
      conclusion({ '镜下诊断：': 'reportResult' }, 1),
      findings({ '诊断过程：': 'noteInfo' }, 1),
    ],
    [
      row({ '报告医师：': 'reportDoctor' }, { className: 'end' }),
      row({ '签名：': 'reportDoctor' }, { className: 'end' }),
      row({ '报告日期：': 'reportDateTime' }, { className: 'end' }),
    ],
  ),
);
export const getNOPIMInspectElectronicTmplate = getMEKALInspectElectronicTmplate;

export const getMEKALInspectImageTmplate = examinationPage(
  '影像检查报告单',
  withDividers(
    row({ '影像号：': '', '检查日期：': 'visitDateTime' }, { className: 'spread' }),
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': r => ageText(r.patientAge),
      '住院号：': 'patientId',
      '申请科室：': 'visitDept',
      '床号：': 'bedLabel',
      '部位：': 'partFirstClassName',
      '检查设备：': '',
    }),
    [
      r => heading(r.reportName, 0.18),
      findings({ '影像表现：': 'reportImpression' }),
      conclusion({ '影像诊断：': 'reportResult' }),
    ],
    [
      row(
        { '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor', '报告日期：': 'reportDateTime' },
        { className: 'spread' },
      ),
      note('（此报告仅供临床医师参考）'),
    ],
  ),
);
export const getNOPIMInspectImageTmplate = getMEKALInspectImageTmplate;

/**
 * A report's `patientId` is an inpatient number or an outpatient number, depending on the visit type. The returned
 * function gives `patientId` if the visit type is `visitType`, and `false` otherwise.
 */
const patientIdForVisitType = (visitType: string) => (r: Report) =>
  visitTypeOrOutpatient(r.visitType) === visitType && r.patientId;

export const getMEKALInspectSuperSoundTmplate: Page = {
  ...examinationPage(
    r => [r.reportClass, '检查报告单'],
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '检查号：': 'checkNo',
        '科室：': 'visitDept',
        '床号：': '',
        '住院号：': patientIdForVisitType('住院'),
        '门诊号：': patientIdForVisitType('门诊'),
      },
      { width: [22, 22, 22, 30] },
    ),
    halfWidthFields({ '检查部位：': 'partFirstClassName', '检查设备：': '' }),
    findings({ '检查所见：': 'reportImpression' }),
    conclusion({ '检查提示：': 'reportResult' }, 1),
    row({ '记录：': 'reportDoctor', '诊断：': 'reviewDoctor', '签名：': '' }, { className: 'bold' }),
    row({ '报告时间：': 'reportDateTime' }, { className: 'bold centred' }),
  ),
  kind: 'ultrasound',
};
export const getNOPIMInspectSuperSoundTmplate = getMEKALInspectSuperSoundTmplate;

/**
 * Builds the pathology report layout for the hospitals MEKAL and NOPIM. The report ends with a "contact us" note.
 * `phoneText` is appended to this note, and holds a phone number or is empty.
 */
const pathologyPage = (phoneText: string): Page => ({
  ...examinationPage(
    '图文病理报告',
    row({ '病理号：': 'pathologyNo' }, { className: 'end' }),
    divider(),
    withDividers(
      [
        quarterWidthFields({
          '姓名：': 'patientName',
          '性别：': 'sex',
          '年龄：': r => ageText(r.patientAge),
          '原病理号：': '',
          '送检医院：': '',
          '科别：': 'visitDept',
          '床号：': 'bedNo',
          '住院号：': 'admissionNo',
          '接收日期：': 'spcmReceivedDateTime',
          '送检材料：': '',
          '送检医师：': 'requestDoctor',
          '门诊号：': 'patientId',
        }),
        row({ '临床诊断：': 'diagnosis' }),
      ],
      findings({ '肉眼所见：': 'reportImpression' }),
      conclusion({ '病理诊断：': 'reportResult' }, 1),
      row(
        {
          '初诊医师：': 'requestDoctor',
          '主诊医师：': 'reportDoctor',
          '审核医师：': 'reviewDoctor',
          '报告日期：': 'reportDateTime',
        },
        { className: 'spread' },
      ),
    ),
    note(`注：此报告临床如有疑问请与本科联系${phoneText}`),
  ),
  kind: 'pathology',
});

export const getMEKALPathologyTmplate = pathologyPage(' - 电话：0000-3948526');
export const getNOPIMPathologyTmplate = pathologyPage('');
