import {
  type Content,
  conclusion,
  findings,
  halves,
  inpatientNo,
  nameMark,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  title,
} from '../kit';

interface Style extends Pick<Page, 'sheet' | 'mark'> {
  hospital: Part;
  name?: string;
  number?: (report: Report) => Content;
  inpatient?: 'visitNo' | 'patientId';
  bed?: 'bedNo' | 'bedLabel';
  /** Additional rows of patient details. */
  more?: Part;
}

const imaging = ({
  hospital,
  name = '诊断报告单',
  number = r => [r.reportClass, r.reportNo],
  inpatient = 'visitNo',
  bed = 'bedNo',
  more,
  ...page
}: Style): Page => ({
  kind: 'examination',
  text: 0.14,
  ...page,
  body: [
    title(hospital, 0.24),
    title(r => [r.reportClass, name], 0.18),
    row({ '影像号：': number }, { look: 'end' }),
    rule(),
    quarters(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '住院号：': inpatientNo(inpatient),
        '申请科室：': 'reqDept',
      },
      'bold',
    ),
    quarters(
      { '检查类别：': 'reportClass', '年龄：': 'patientAge', '床号：': bed, '检查项目：': 'reportName' },
      'bold',
    ),
    more,
    rule(),
    findings({ '影像所见：': 'reportImpression' }),
    conclusion({ '影像诊断：': 'reportResult' }),
    halves({ '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }),
    rule(),
    row(
      {
        '报告日期：': 'reportDateTime',
        '此报告仅供本院医生参考，不做其他证明之用，报告审核签字后生效': null,
      },
      { width: [29, 69] },
    ),
  ],
});

const ofRUVEM: Style = { hospital: 'RUVEM', sheet: 'open', inpatient: 'patientId', bed: 'bedLabel' };

export const getRUVEMInspectTmplate = imaging(ofRUVEM);
export const checkVALEP = imaging({ ...ofRUVEM, hospital: 'VALEP' });
export const getKOVILInspectTmplate = imaging({ hospital: 'KOVIL', sheet: 'open', mark: { text: 'KOVIL' } });

/** The default layout of examination and pathology reports. */
export const inspectDEF = imaging({
  hospital: r => r.hospitalAllName,
  sheet: 'open px900',
  mark: nameMark,
});
export const inspectLEMOV = imaging({
  hospital: r => r.hospitalName,
  sheet: 'open px900',
  mark: nameMark,
  name: '报告单',
  number: r => r.checkNo,
  more: quarters({ '设备型号：': 'msrNo', '申请医生：': 'requestDoctor' }, 'bold'),
});
