import {
  ageText,
  type Content,
  divider,
  dosageOf,
  heading,
  matchesCode,
  medicineText,
  note,
  type Page,
  type Part,
  picture,
  type Report,
  row,
  sexText,
  type TextValue,
  thirdWidthFields,
  title,
} from '../kit';
import {
  drugsAsText,
  framedName,
  insuranceTag,
  joinWithSpace,
  labelled,
  paymentTypeText,
  signatureOrName,
  validityText,
  withMultiplicationSign,
  withTwoDecimals,
} from '../prescriptions';

interface PageOptions {
  /** The word printed before the number of days for which a drug is taken. Defaults to "用药". */
  daysPrefix?: string;
  hidesInsuranceTag?: boolean;
  renderDoctor?: (report: Report) => Content;
  formatAmount?: (amount: TextValue) => TextValue;
  /** Renders a staff member's name. By default, the name has a border. */
  renderStaffName?: (name: Content) => Content;
}

/** Builds the page layout of an online prescription. Prescription orders and prescription reports share this layout. */
const prescriptionPage = (
  pageTitle: Part,
  {
    daysPrefix = '用药',
    hidesInsuranceTag,
    formatAmount = amount => amount,
    renderStaffName = framedName,
    renderDoctor = r => renderStaffName(r.doctorUserName),
  }: PageOptions = {},
): Page => ({
  kind: 'order',
  fontSize: 0.2,
  body: [
    title(pageTitle, 0.32),
    row(
      { '医疗机构编号：': 'hospitalNo', '费别：': paymentTypeText, '处方号：': 'recipeNo' },
      { width: [38, 20, 39] },
    ),
    divider(),
    thirdWidthFields({
      '姓名：': 'visitPatientName',
      '性别：': r => sexText(r.visitSex),
      '年龄：': r => ageText(r.visitAge),
    }),
    thirdWidthFields({ '病历号：': 'patientId', '科别：': 'deptName', '开具日期：': 'recipeBillTime' }),
    row({ '诊断：': 'diagnosis' }),
    divider('flush'),
    heading('RP', 0.28),
    drugsAsText((drug, position) =>
      medicineText(
        [position, '、', joinWithSpace(drug.drugName, drug.drugStandard)],
        [
          withMultiplicationSign('*', drug.quantity),
          !hidesInsuranceTag && insuranceTag(drug.drugHealthCategory),
        ],
        labelled('用法：', dosageOf(drug, ['每次', daysPrefix]).join(' ')),
      ),
    ),
    thirdWidthFields({
      '开具医师：': renderDoctor,
      '工号：': 'doctorCode',
      '药品金额：': ['recipeAmount', r => labelled('￥', formatAmount(r.recipeAmount))],
    }),
    thirdWidthFields({
      '审核/调配：': r => renderStaffName(r.auditPharmacistName),
      '核对/发药：': r => renderStaffName(r.distributePharmacistName),
    }),
    divider(),
    r =>
      note(`1、请遵医嘱服用，如有不适，请前往线下医院就诊。2、请拿到药品时清点药品。3、${validityText(r)}`),
  ],
});

const RILOM_HOSPITAL_NO = '731904';

/** The default layout of online prescriptions. The title names the hospital, if the prescription does. */
export const getRILOMPreTemplate = prescriptionPage(r =>
  matchesCode(r.hospitalNo, RILOM_HOSPITAL_NO) ? 'RILOM互联网医院处方笺' : [r.hospitalNameCn, '处方笺'],
);
export const getPERAVPreTemplate = prescriptionPage('PERAV互联网医院处方笺');
export const getWENAKPreTemplate = prescriptionPage('WENAK互联网医院处方笺', {
  daysPrefix: '服用',
  hidesInsuranceTag: true,
});

export const getTIGAMOrderTemplate = prescriptionPage('TIGAM互联网医院处方笺', {
  formatAmount: withTwoDecimals,
  renderStaffName: name => name,
});

const doctorSignature = (r: Report) => signatureOrName(r.recipeSignImg, r.doctorName || r.doctorUserName);

export const getSAVIKOrderTemplate = prescriptionPage('SAVIK处方笺', {
  renderDoctor: r => framedName(doctorSignature(r)),
});
export const getDAMULOrderTemplate = prescriptionPage('DAMUL处方笺', {
  renderDoctor: r => framedName(picture(r.recipeSignImg, '100px')),
});
export const getMOLEVOrderTemplate = prescriptionPage(r => [r.hospitalNameCn, '处方笺'], {
  renderDoctor: doctorSignature,
});
