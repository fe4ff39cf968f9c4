import {
  type Content,
  divider,
  drugList,
  type LabelledFields,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  thirdWidthFields,
  title,
  withMinHeight,
} from './kit';
import { joinWithSpace } from './prescriptions';

// These prescription templates are also used for online orders. `orderForSheets` (in reports/original/order.ts) first
// converts an order's field names to the names that the templates expect.

export const institutionCodeOfVOMAR = '06942738';

export const diagnosisOfVOMAR: Part = [divider(), row({ '病情及诊断：': 'diagnosis' }), divider('flush')];

interface SignatureOptions {
  /** The doctor's stamp, shown beside the doctor's name. */
  stamp?: '' | ((report: Report) => Content);
}

export const signaturesOfVOMAR = ({ stamp = '' }: SignatureOptions = {}): Part =>
  row({ '医师：': 'billDoctor', '签章：': stamp, '日期：': 'billDateTime' }, { className: 'spread' });

interface FormOptionsOfVOMAR extends SignatureOptions {
  formTitle: Part;
  recordNumberField?: 'inpNo' | '';
  pharmacistField?: 'auditPharmacistName' | '';
  footer: Part;
}

export const formOfVOMAR = (
  hospital: string,
  { formTitle, recordNumberField = '', stamp, pharmacistField = '', footer }: FormOptionsOfVOMAR,
): Page => ({
  kind: 'prescription',
  body: [
    title(hospital, 0.28, { right: '底方', labelSize: 0.24 }),
    title(formTitle, 0.22),
    quarterWidthFields({
      'ID号:': 'patientId',
      '病案号:': recordNumberField,
      '处方NO:': 'reportNo',
      '定点医疗机构编号:': () => institutionCodeOfVOMAR,
    }),
    divider(),
    withMinHeight(
      2.5,
      quarterWidthFields({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '科别：': 'orderingDept',
      }),
      quarterWidthFields({ '人员类别：': 'chargeType', '单位：': 'serviceAgency' }),
      diagnosisOfVOMAR,
      drugList({
        'R 药品名称': 'drugName',
        规格: ['drugStandard', drug => joinWithSpace(drug.drugStandard, drug.firmId)],
        单次剂量: 'dose',
        频次: 'drugFrequency',
        用法: 'drugUsage',
        数量: 'quantity',
        单价: 'drugUnitPrice',
        金额: 'totalCost',
      }),
    ),
    signaturesOfVOMAR({ stamp }),
    divider(),
    quarterWidthFields({ '药费：': 'priceTotal', '审核/调配：': pharmacistField }),
    note(
      '根据卫生部《医疗机构药事管理规定》要求为保障患者用药安全，除药品质量原因外，药品一经发出，不得退换',
    ),
    footer,
  ],
});

interface FormOptionsOfPAVEK {
  header: Part;
  idFields: LabelledFields<Report>;
  patientFields: LabelledFields<Report>;
  drugs: Part;
  feeFields: LabelledFields<Report>;
}

export const formOfPAVEK = ({
  header,
  idFields,
  patientFields,
  drugs,
  feeFields,
}: FormOptionsOfPAVEK): Page => ({
  kind: 'prescription',
  body: [
    header,
    thirdWidthFields(idFields),
    divider(),
    withMinHeight(
      2.5,
      thirdWidthFields(patientFields),
      divider(),
      row({ '诊断：': 'diagnosis' }),
      divider('flush'),
      drugs,
    ),
    divider('flush'),
    quarterWidthFields(feeFields),
    divider(),
    note(
      '*注：1、处方当日有效；2、请在取药窗口点清药品，遵医嘱服药，注意药品贮藏条件；3、为保证患者用药安全，除药品质量问题外，药品一经发出不予退换；4、如有用药问题，请拨打门诊用药咨询电话（000）71483956',
    ),
  ],
});
