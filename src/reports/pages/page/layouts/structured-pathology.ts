import { conclusion, logoUnderSheets, type Page, row, rule, textOf, thirds, title, visitWord } from '../kit';

interface Style extends Pick<Page, 'mark'> {
  /** The label shown before the pathology number. If this label is omitted, the page does not show the number. */
  number?: string;
}

const pathology = ({ number, mark }: Style): Page => ({
  kind: 'pathology',
  title: '病理报告',
  viewport: 'structured',
  text: 0.17,
  height: 1.41,
  mark,
  body: [
    title(r => r.hospitalAllName),
    title('病理检查报告单', 0.22),
    !!number && row({ [number]: 'pathologyNo' }, { look: 'end' }),
    rule(),
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '登记日期：': 'visitDateTime',
        '科室：': 'visitDept',
        '病区：': 'infectedPatch',
        '床号：': 'bedNo',
        '患者ID：': 'patientId',
        '住院号：': 'admissionNo',
        '患者来源：': r => visitWord(r.visitType),
        '临床诊断：': 'diagnosis',
      },
      { width: [24, 19, 29, 24] },
    ),
    rule(),
    r => conclusion({ [textOf(r.reportImpression) && `${r.reportImpression}：`]: 'reportResult' }, 5),
    rule(),
    thirds({ '报告医生：': 'reportDoctor', '审核医生：': 'reviewDoctor', '报告日期：': 'reportDateTime' }),
  ],
});

export const getTIGAMPathologyTmplate = pathology({ number: '病理号：' });
export const getOLVENPathologyTmplate = getTIGAMPathologyTmplate;
export const getOMVARPathologyTmplate = getTIGAMPathologyTmplate;
export const getNAPELPathologyTmplate = pathology({ number: '检查号：' });
export const getRILOMPathologyTmplate = pathology({
  number: '病理号：',
  mark: logoUnderSheets,
});
export const getWENAKPathologyTmplate = getRILOMPathologyTmplate;
export const getMUROSPathologyTmplate = pathology({
  mark: { picture: '/patienthtml/public/images/shuiyin2.png', notice: true },
});
