import {
  conclusion,
  divided,
  findings,
  halves,
  heading,
  inpatientNo,
  note,
  outpatientNo,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  title,
  visitKind,
  years,
} from '../kit';

const framed = (name: Part, ...parts: Part[]): Page => ({
  kind: 'examination',
  body: [title(r => r.hospitalName, 0.24), title(name, 0.18), ...parts],
});

/** Endoscopy report. */
export const getMEKALInspectElectronicTmplate = framed(
  '电子内镜检查报告单',
  divided(
    row({ '检查号：': '' }),
    [
      quarters({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': r => years(r.patientAge),
        '电话：': '',
        '门诊号：': outpatientNo('patientId'),
        '住院号：': inpatientNo('patientId'),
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
      row({ '报告医师：': 'reportDoctor' }, { look: 'end' }),
      row({ '签名：': 'reportDoctor' }, { look: 'end' }),
      row({ '报告日期：': 'reportDateTime' }, { look: 'end' }),
    ],
  ),
);
export const getNOPIMInspectElectronicTmplate = getMEKALInspectElectronicTmplate;

export const getMEKALInspectImageTmplate = framed(
  '影像检查报告单',
  divided(
    row({ '影像号：': '', '检查日期：': 'visitDateTime' }, { look: 'spread' }),
    quarters({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': r => years(r.patientAge),
      '住院号：': inpatientNo('patientId'),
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
        { look: 'spread' },
      ),
      note('（此报告仅供临床医师参考）'),
    ],
  ),
);
export const getNOPIMInspectImageTmplate = getMEKALInspectImageTmplate;

/**
 * A report's `patientId` is an inpatient number or an outpatient number, depending on the visit type. The returned
 * function gives `patientId` if the visit type is `kind`, and `false` otherwise.
 */
const numberAt = (kind: string) => (r: Report) => visitKind(r.visitType) === kind && r.patientId;

export const getMEKALInspectSuperSoundTmplate: Page = {
  ...framed(
    r => [r.reportClass, '检查报告单'],
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '检查号：': 'checkNo',
        '科室：': 'visitDept',
        '床号：': '',
        '住院号：': numberAt('住院'),
        '门诊号：': numberAt('门诊'),
      },
      { width: [22, 22, 22, 30] },
    ),
    halves({ '检查部位：': 'partFirstClassName', '检查设备：': '' }),
    findings({ '检查所见：': 'reportImpression' }),
    conclusion({ '检查提示：': 'reportResult' }, 1),
    row({ '记录：': 'reportDoctor', '诊断：': 'reviewDoctor', '签名：': '' }, { look: 'bold' }),
    row({ '报告时间：': 'reportDateTime' }, { look: 'bold centred' }),
  ),
  kind: 'ultrasound',
};
export const getNOPIMInspectSuperSoundTmplate = getMEKALInspectSuperSoundTmplate;

/**
 * Builds the pathology report layout for the hospitals MEKAL and NOPIM. The report ends with a "contact us" note.
 * `question` is appended to this note, and holds a phone number or is empty.
 */
const pathology = (question: string): Page => ({
  ...framed(
    '图文病理报告',
    row({ '病理号：': 'pathologyNo' }, { look: 'end' }),
    rule(),
    divided(
      [
        quarters({
          '姓名：': 'patientName',
          '性别：': 'sex',
          '年龄：': r => years(r.patientAge),
          '原病理号：': '',
          '送检医院：': '',
          '科别：': 'visitDept',
          '床号：': 'bedNo',
          '住院号：': 'admissionNo',
          '接收日期：': 'spcmReceivedDateTime',
          '送检材料：': '',
          '送检医师：': 'requestDoctor',
          '门诊号：': outpatientNo('patientId'),
        }),
        row({ '临床诊断：': 'diagnosis' }),
      ],
      findings({ '肉眼所见：': 'reportImpression' }),
      conclusion({ '病理诊断：': 'reportResult' }, 1),
      row(
        {
          '初诊医师：': '',
          '主诊医师：': 'reportDoctor',
          '审核医师：': 'reviewDoctor',
          '报告日期：': 'reportDateTime',
        },
        { look: 'spread' },
      ),
    ),
    note(`注：此报告临床如有疑问请与本科联系${question}`),
  ),
  kind: 'pathology',
});

export const getMEKALPathologyTmplate = pathology(' - 电话：0000-3948526');
export const getNOPIMPathologyTmplate = pathology('');
