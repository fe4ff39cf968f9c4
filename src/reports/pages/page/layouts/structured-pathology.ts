import {
  conclusion,
  divider,
  logoWatermarkOnSheets,
  type Page,
  row,
  textOf,
  thirdWidthFields,
  title,
} from '../kit';

interface PageOptions extends Pick<Page, 'watermark'> {
  /** If omitted, the page does not show the pathology number. */
  pathologyNumberLabel?: string;
}

const pathologyPage = ({ pathologyNumberLabel, watermark }: PageOptions): Page => ({
  kind: 'pathology',
  title: '病理报告',
  viewport: 'structured',
  fontSize: 0.17,
  heightRatio: 1.41,
  watermark,
  body: [
    title(r => r.hospitalAllName),
    title('病理检查报告单', 0.22),
    !!pathologyNumberLabel && row({ [pathologyNumberLabel]: 'pathologyNo' }, { className: 'end' }),
    divider(),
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
        '患者来源：': 'visitType',
        '临床诊断：': 'diagnosis',
      },
      { width: [24, 19, 29, 24] },
    ),
    divider(),
    r => {
      const heading = textOf(r.reportImpression) && `${r.reportImpression}：`;
      return conclusion({ [heading]: 'reportResult' }, 5);
    },
    divider(),
    thirdWidthFields({
      '报告医生：': 'reportDoctor',
      '审核医生：': 'reviewDoctor',
      '报告日期：': 'reportDateTime',
    }),
  ],
});

export const getTIGAMPathologyTmplate = pathologyPage({ pathologyNumberLabel: '病理号：' });
export const getOLVENPathologyTmplate = getTIGAMPathologyTmplate;
export const getOMVARPathologyTmplate = getTIGAMPathologyTmplate;
export const getNAPELPathologyTmplate = pathologyPage({ pathologyNumberLabel: '检查号：' });
export const getRILOMPathologyTmplate = pathologyPage({
  pathologyNumberLabel: '病理号：',
  watermark: logoWatermarkOnSheets,
});
export const getWENAKPathologyTmplate = getRILOMPathologyTmplate;
export const getMUROSPathologyTmplate = pathologyPage({
  watermark: { picture: '/patienthtml/public/images/shuiyin2.png', hasDisclaimer: true },
});
