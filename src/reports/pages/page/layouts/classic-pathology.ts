import {
  ageText,
  conclusion,
  findings,
  type Page,
  type Part,
  row,
  thirdWidthFields,
  title,
  withDividers,
} from '../kit';

const pathologyPage = (...parts: Part[]): Page => ({
  kind: 'pathology',
  heightRatio: 1.41,
  body: withDividers(...parts),
});

interface PageOptions extends Pick<Page, 'watermark'> {
  pathologyNumberLabel?: string;
  sections: Part;
}

const formOfVOMAR = (
  hospital: string,
  { pathologyNumberLabel = '病理号:', sections, watermark }: PageOptions,
): Page => ({
  ...pathologyPage(
    [
      title(hospital),
      title('病理检查报告', 0.22),
      thirdWidthFields({
        'ID号:': 'patientId',
        '病案号:': 'admissionNo',
        [pathologyNumberLabel]: 'pathologyNo',
      }),
    ],
    thirdWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'orderingDept',
      '送检医师：': 'requestDoctor',
      '临床诊断：': 'diagnosis',
      '送检日期：': 'kdsj',
      '收到日期：': 'kdsj',
    }),
    sections,
    [
      row({ '病理医师：': '', '签字：': 'reportDoctor' }, { className: 'spread' }),
      row({ '报告日期：': 'reportDateTime' }),
    ],
  ),
  watermark,
});

export const getVOMARPathologyTmplate = formOfVOMAR('V O M A R', {
  pathologyNumberLabel: '申请单号:',
  sections: conclusion({ '诊断意见：': 'reportImpression' }, 3),
  watermark: { picture: '/patienthtml/public/images/shuiyin.png' },
});

const findingsAndConclusion = [
  findings({ '肉眼所见：': 'reportResult' }, 3),
  conclusion({ '病理诊断：': 'reportImpression' }, 3),
];

export const getKILEPPathologyTmplate = formOfVOMAR('K I L E P', { sections: findingsAndConclusion });
export const getLOPANPathologyTmplate = formOfVOMAR('LOPAN', { sections: findingsAndConclusion });

export const getSAVIKPathologyTmplate: Page = {
  ...pathologyPage(
    [title(r => r.hospitalAllName, 0.24), title('病理检查报告', 0.22)],
    thirdWidthFields({
      '姓  名：': 'patientName',
      '性  别：': 'sex',
      '年  龄：': r => ageText(r.patientAge),
      '科　别：': 'orderingDept',
      '送检医师：': 'requestDoctor',
      '临床诊断：': 'diagnosis',
    }),
    [findings({ '肉眼所见：': 'reportImpression' }, 3), conclusion({ '病理诊断：': 'reportResult' }, 3)],
    [
      row({ '病理医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }, { className: 'spread' }),
      row({ '报告日期：': 'reportDateTime' }),
    ],
  ),
  watermark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
};
