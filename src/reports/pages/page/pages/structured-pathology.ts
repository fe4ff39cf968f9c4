import {
  atLeast,
  html,
  logoMark,
  type Mark,
  type Page,
  type Report,
  rowOf,
  rule,
  thirds,
  title,
} from '../kit';

interface Style {
  takes: 'response' | 'data';
  /** Label of the report's number, which one hospital leaves out. */
  number?: string;
  mark?: (report: Report) => Mark;
}

const header = rowOf({ width: [24, 19, 29, 24] });

const pathology = ({ takes, number, mark }: Style): Page => ({
  title: '病理报告',
  takes,
  viewport: 'structured',
  root: 'to30',
  sheet: 'bordered',
  text: 0.17,
  height: { ratio: 1.41, of: 'page', fixed: true },
  mark,
  draw: r => [
    title(r.hospitalAllName, { size: 0.28 }),
    title('病理检查报告单', { size: 0.22 }),
    number && rowOf({ look: 'end' })([number, r.pathologyNo]),
    rule(),
    header(
      ['姓名：', r.patientName],
      ['性别：', r.sex],
      ['年龄：', r.patientAge],
      ['登记日期：', r.visitDateTime],
    ),
    header(
      ['科室：', r.visitDept],
      ['病区：', r.infectedPatch],
      ['床号：', r.bedNo],
      ['患者ID：', r.patientId],
    ),
    header(['住院号：', r.admissionNo], ['患者来源：', r.visitType], ['临床诊断：', r.diagnosis]),
    rule(),
    atLeast(5, html`<p>${r.reportImpression}${r.reportImpression && '：'}</p><p>${r.reportResult}</p>`),
    rule(),
    thirds(['报告医生：', r.reportDoctor], ['审核医生：', r.reviewDoctor], ['报告日期：', r.reportDateTime]),
  ],
});

export const getTIGAMPathologyTmplate = pathology({ takes: 'response', number: '病理号：' });
export const getOLVENPathologyTmplate = getTIGAMPathologyTmplate;
export const getOMVARPathologyTmplate = getTIGAMPathologyTmplate;
export const getNAPELPathologyTmplate = pathology({ takes: 'response', number: '检查号：' });
export const getRILOMPathologyTmplate = pathology({
  takes: 'response',
  number: '病理号：',
  mark: report => ({ ...logoMark(report), through: false }),
});
export const getWENAKPathologyTmplate = getRILOMPathologyTmplate;
export const getMUROSPathologyTmplate = pathology({
  takes: 'data',
  mark: () => ({ picture: '/patienthtml/public/images/shuiyin2.png', notice: true }),
});
