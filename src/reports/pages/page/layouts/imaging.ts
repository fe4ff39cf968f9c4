import {
  type Content,
  conclusion,
  divider,
  findings,
  halfWidthFields,
  hospitalNameWatermark,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  title,
} from '../kit';

interface PageOptions extends Pick<Page, 'sheetClassName' | 'watermark'> {
  hospital: Part;
  titleSuffix?: string;
  imagingNumberOf?: (report: Report) => Content;
  inpatientNoField?: 'visitNo' | 'patientId';
  bedField?: 'bedNo' | 'bedLabel';
  /** Additional rows of patient details. */
  extraRows?: Part;
}

const imagingPage = ({
  hospital,
  titleSuffix = '诊断报告单',
  imagingNumberOf = r => [r.reportClass, r.reportNo],
  inpatientNoField = 'visitNo',
  bedField = 'bedNo',
  extraRows,
  ...pageSettings
}: PageOptions): Page => ({
  kind: 'examination',
  fontSize: 0.14,
  ...pageSettings,
  body: [
    title(hospital, 0.24),
    title(r => [r.reportClass, titleSuffix], 0.18),
    row({ '影像号：': imagingNumberOf }, { className: 'end' }),
    divider(),
    quarterWidthFields(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '住院号：': inpatientNoField,
        '申请科室：': 'reqDept',
      },
      'bold',
    ),
    quarterWidthFields(
      { '检查类别：': 'reportClass', '年龄：': 'patientAge', '床号：': bedField, '检查项目：': 'reportName' },
      'bold',
    ),
    extraRows,
    divider(),
    findings({ '影像所见：': 'reportImpression' }),
    conclusion({ '影像诊断：': 'reportResult' }),
    halfWidthFields({ '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }),
    divider(),
    row(
      {
        '报告日期：': 'reportDateTime',
        '此报告仅供本院医生参考，不做其他证明之用，报告审核签字后生效': null,
      },
      { width: [29, 69] },
    ),
  ],
});

const optionsOfRUVEM: PageOptions = {
  hospital: 'RUVEM',
  sheetClassName: 'open',
  inpatientNoField: 'patientId',
  bedField: 'bedLabel',
};

export const getRUVEMInspectTmplate = imagingPage(optionsOfRUVEM);
export const checkVALEP = imagingPage({ ...optionsOfRUVEM, hospital: 'VALEP' });
export const getKOVILInspectTmplate = imagingPage({
  hospital: 'KOVIL',
  sheetClassName: 'open',
  watermark: { text: 'KOVIL' },
});

/** The default layout of examination and pathology reports. */
export const inspectDEF = imagingPage({
  hospital: r => r.hospitalAllName,
  sheetClassName: 'open px900',
  watermark: hospitalNameWatermark,
});
export const inspectLEMOV = imagingPage({
  hospital: r => r.hospitalName,
  sheetClassName: 'open px900',
  watermark: hospitalNameWatermark,
  titleSuffix: '报告单',
  imagingNumberOf: r => r.checkNo,
  extraRows: quarterWidthFields({ '设备型号：': 'msrNo', '申请医生：': 'requestDoctor' }, 'bold'),
});
