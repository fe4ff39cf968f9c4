import {
  conclusion,
  findings,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  row,
  title,
  withDividers,
} from '../kit';

/**
 * Builds a routine pathology page. The report's findings go under "光镜所见" (microscopic findings), and "肉眼所见" (gross
 * findings) is left blank.
 */
const routinePathologyPage = (hospital: Part, telephoneText = ''): Page => ({
  kind: 'pathology',
  title: '病理报告',
  sheetClassName: 'open',
  body: [
    title(hospital, 0.24),
    title('病理常规检查报告单', 0.18),
    withDividers(
      row({ '病理号：': 'reportNo' }, { className: 'end' }),
      [
        quarterWidthFields({
          '姓名：': 'patientName',
          '性别：': 'sex',
          '年龄：': 'patientAge',
          '冰冻号：': '',
        }),
        row({ '住院号：': 'visitNo', '床号：': 'bedLabel', '送检日期：': 'kdsj' }, { width: [24, 49, 24] }),
        row({ '送检科室：': 'reqDept' }),
        row({ '送检标本：': 'partFirstClassName', '临床诊断：': 'diagnosis' }, { width: 49 }),
      ],
      [
        findings({ '肉眼所见：': '', '光镜所见：': 'reportImpression' }),
        conclusion({ '病理诊断：': 'reportResult' }, 1),
        row(
          { '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor', '报告日期：': 'reportDateTime' },
          { width: [27, 36, 34], className: 'bold' },
        ),
      ],
      note(
        `如发现本报告单病理诊断与临床不符，请立即与病理科联系。${telephoneText}本报告单以医生签字为准，此报告仅对该送检样本诊断。`,
      ),
    ),
  ],
});

export const getRUVEMPathologyTmplate = routinePathologyPage('RUVEM', '电话：0963 - 5274 -3196。');
export const getROVAMPathologyTmplate = routinePathologyPage(r => r.hospitalAllName);

export const pathologyVIROM: Page = {
  kind: 'pathology',
  sheetClassName: 'open',
  body: [
    title(r => r.hospitalAllName, 0.24),
    title('病理检查报告单', 0.18),
    withDividers(
      row({ '病理号：': 'reportNo' }, { className: 'end' }),
      [
        quarterWidthFields(
          {
            '姓名：': 'patientName',
            '性别：': 'sex',
            '年龄：': 'patientAge',
            '门诊号：': 'patientId',
          },
          'bold',
        ),
        row(
          { '送检医院：': () => '本院', '送检科室：': 'visitDept', '送检医生：': 'requestDoctor' },
          { width: 32, className: 'bold' },
        ),
        row(
          { '标本名称：': 'partFirstClassName', '收到日期：': 'labPerformedTime' },
          { width: [65, 32], className: 'bold' },
        ),
        row({ '临床诊断：': 'diagnosis' }, { className: 'bold' }),
      ],
      [
        findings({ '镜下所见：': '', '肉眼所见：': 'reportImpression' }),
        conclusion({ '病理诊断：': 'reportResult' }),
      ],
      row(
        { '诊断医师：': 'reportDoctor', '审核医师：': 'reviewDoctor', '报告日期：': '' },
        { width: [29, 29, 39] },
      ),
    ),
    note('附告：本报告仅对本次送检标本负责，且仅供本院临床医师参考。如有疑问请及时与签发病历报告医师联系。'),
  ],
};
