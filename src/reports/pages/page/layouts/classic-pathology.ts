import { conclusion, divided, findings, type Page, type Part, row, thirds, title, years } from '../kit';

const pathology = (...parts: Part[]): Page => ({ kind: 'pathology', height: 1.41, body: divided(...parts) });

interface Style extends Pick<Page, 'mark'> {
  number?: string;
  texts: Part;
}

const longForm = (hospital: string, { number = '病理号:', texts, mark }: Style): Page => ({
  ...pathology(
    [
      title(hospital),
      title('病理检查报告', 0.22),
      thirds({ 'ID号:': 'patientId', '病案号:': 'admissionNo', [number]: 'pathologyNo' }),
    ],
    thirds({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'orderingDept',
      '送检医师：': 'requestDoctor',
      '临床诊断：': 'diagnosis',
      '送检日期：': 'kdsj',
      '收到日期：': 'spcmReceivedDateTime',
    }),
    texts,
    [
      row({ '病理医师：': '', '签字：': 'reportDoctor' }, { look: 'spread' }),
      row({ '报告日期：': 'reportDateTime' }),
    ],
  ),
  mark,
});

export const getVOMARPathologyTmplate = longForm('V O M A R', {
  number: '申请单号:',
  texts: conclusion({ '诊断意见：': 'reportImpression' }, 3),
  mark: { picture: '/patienthtml/public/images/shuiyin.png' },
});

const seenAndConcluded = [
  findings({ '肉眼所见：': 'reportResult' }, 3),
  conclusion({ '病理诊断：': 'reportImpression' }, 3),
];

export const getKILEPPathologyTmplate = longForm('K I L E P', { texts: seenAndConcluded });
export const getLOPANPathologyTmplate = longForm('LOPAN', { texts: seenAndConcluded });

export const getSAVIKPathologyTmplate: Page = {
  ...pathology(
    [title(r => r.hospitalAllName, 0.24), title('病理检查报告', 0.22)],
    thirds({
      '姓  名：': 'patientName',
      '性  别：': 'sex',
      '年  龄：': r => years(r.patientAge),
      '科　别：': 'orderingDept',
      '送检医师：': 'requestDoctor',
      '临床诊断：': 'diagnosis',
    }),
    [findings({ '肉眼所见：': 'reportImpression' }, 3), conclusion({ '病理诊断：': 'reportResult' }, 3)],
    [
      row({ '病理医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }, { look: 'spread' }),
      row({ '报告日期：': 'reportDateTime' }),
    ],
  ),
  mark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
};
