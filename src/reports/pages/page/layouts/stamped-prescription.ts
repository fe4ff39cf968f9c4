import {
  barcode,
  divider,
  drugList,
  note,
  type Page,
  picture,
  quarterWidthFields,
  type Report,
  row,
  sexText,
  thirdWidthFields,
  title,
} from '../kit';
import { labelled, signatureOrName, withSlash } from '../prescriptions';

const doctorSignatureOf = (r: Report) => signatureOrName(r.recipeSignImg, r.doctorUserName || r.doctorName);
/** Returns the hospital's name. Online orders supply the name in `hospitalNameCn` instead of `hospitalAllName`. */
const hospitalNameOf = (r: Report) => r.hospitalAllName || r.hospitalNameCn;

/** Removes trailing decimal zeros from an amount: "0.20g" becomes "0.2g". */
const withoutTrailingZeros = (amount: string) =>
  amount.replace(
    /^(\d+)(\.\d*?)0+(?!\d)/,
    (_, integerPart, decimalPart) => integerPart + (decimalPart === '.' ? '' : decimalPart),
  );

export const recipe_NEW_DEF: Page = {
  kind: 'prescription',
  prescriptionSource: 'NOVAL',
  sheetClassName: 'open',
  fontSize: 0.14,
  watermark: r => ({ text: hospitalNameOf(r) }),
  body: [
    (r, { baseUrls }) => [barcode(baseUrls, r.patientId), note(r.patientId)],
    title(hospitalNameOf, 0.26),
    title('门诊处方笺<底方>', 0.18),
    thirdWidthFields({ '定点医疗机构编码：': () => '09473618', '处方号：': 'reportNo' }, 'bold'),
    thirdWidthFields(
      { '申请科室：': r => r.billDept || r.deptName, 'ID：': 'patientId', '病历号：': '' },
      'bold',
    ),
    quarterWidthFields(
      { '姓名：': 'patientName', '性别：': r => sexText(r.sex), '年龄：': 'patientAge', '体重：': '' },
      'bold',
    ),
    row({ '临床诊断：': 'diagnosis' }, { className: 'bold' }),
    divider('flush'),
    drugList(
      {
        'Rp 药品名称': 'drugName',
        规格: 'drugStandard',
        数量: [
          'drugQuantity',
          drug => withSlash(withoutTrailingZeros(drug.quantity), drug.drugQuantityBaseunit),
        ],
        单次用量: ['dose', drug => labelled('每次', withoutTrailingZeros(drug.dose))],
        次数: 'drugFrequency',
        用法: 'drugUsage',
      },
      { widths: [16.5, 20.5, 10, 16.5, 15, 10] },
    ),
    row(
      { '药物过敏试验：': '', '开具医师：': doctorSignatureOf, '医师签名(盖章)：': doctorSignatureOf },
      { width: [25, 35, 30] },
    ),
    divider(),
    (_, { baseUrls }) =>
      row(
        {
          '药费总金额：': 'priceTotal',
          '审核/调配签名(盖章)：': () => picture(`${baseUrls.files ?? ''}/public/images/6854.png`, '30px'),
          '核对/发药签名(盖章)：': '',
        },
        { width: [28, 38, 30] },
      ),
    note('温馨提示：取药地点：门诊大厅一层药房'),
    note('药师提示：1、请遵医嘱服药；2、请在窗口点清药品；3、处方当日有效；4、发出药品不予退还；'),
    row({ '录入时间：': 'billDateTime', '打印时间：': '' }),
  ],
};
