import {
  atLeast,
  type Content,
  drugs,
  type Labelled,
  note,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  thirds,
  title,
} from './kit';
import { noteInTime, spaced } from './prescriptions';

// These prescription templates are also used for online orders. `orderForSheets` (in reports/original/order.ts) first
// converts an order's field names to the names that the templates expect.

export const codeOfVOMAR = '06942738';

export const diagnosisOfVOMAR: Part = [rule(), row({ '病情及诊断：': 'diagnosis' }), rule('flush')];

interface SignedForm {
  /** The doctor's stamp, shown beside the doctor's name. */
  stamp?: '' | ((report: Report) => Content);
}

export const signaturesOfVOMAR = ({ stamp = '' }: SignedForm = {}): Part =>
  row({ '医师：': 'billDoctor', '签章：': stamp, '日期：': 'billDateTime' }, { look: 'spread' });

interface FormOfVOMAR extends SignedForm {
  kind: Part;
  record?: 'inpNo' | '';
  checked?: 'auditPharmacistName' | '';
  foot: Part;
}

export const formOfVOMAR = (
  hospital: string,
  { kind, record = '', stamp, checked = '', foot }: FormOfVOMAR,
): Page => ({
  kind: 'prescription',
  body: [
    title(hospital, 0.28, { right: '底方', size: 0.24 }),
    title(kind, 0.22),
    quarters({
      'ID号:': 'patientId',
      '病案号:': record,
      '处方NO:': 'reportNo',
      '定点医疗机构编号:': () => codeOfVOMAR,
    }),
    rule(),
    atLeast(
      2.5,
      quarters({
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '科别：': 'orderingDept',
      }),
      quarters({ '人员类别：': 'chargeType', '单位：': 'serviceAgency' }),
      diagnosisOfVOMAR,
      drugs({
        'R 药品名称': 'drugName',
        规格: ['drugStandard', drug => spaced(drug.drugStandard, drug.firmId)],
        单次剂量: 'dose',
        频次: 'drugFrequency',
        用法: 'drugUsage',
        数量: 'quantity',
        单价: 'drugUnitPrice',
        金额: 'totalCost',
      }),
    ),
    signaturesOfVOMAR({ stamp }),
    rule(),
    quarters({ '药费：': 'priceTotal', '审核/调配：': checked }),
    note(
      '根据卫生部《医疗机构药事管理规定》要求为保障患者用药安全，除药品质量原因外，药品一经发出，不得退换',
    ),
    foot,
  ],
});

interface FormOfPAVEK {
  heading: Part;
  numbers: Labelled<Report>;
  patient: Labelled<Report>;
  drugs: Part;
  fees: Labelled<Report>;
}

export const formOfPAVEK = ({ heading, numbers, patient, drugs, fees }: FormOfPAVEK): Page => ({
  kind: 'prescription',
  body: [
    heading,
    thirds(numbers),
    rule(),
    atLeast(2.5, thirds(patient), rule(), row({ '诊断：': 'diagnosis' }), rule('flush'), drugs),
    rule('flush'),
    quarters(fees),
    rule(),
    noteInTime(
      '*注：1、处方当日有效；2、请在取药窗口点清药品，遵医嘱服药，注意药品贮藏条件；3、为保证患者用药安全，除药品质量问题外，药品一经发出不予退换；4、如有用药问题，请拨打门诊用药咨询电话（000）71483956',
    ),
  ],
});
