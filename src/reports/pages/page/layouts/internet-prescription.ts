import {
  type Content,
  heading,
  isCode,
  medicine,
  note,
  type Page,
  type Part,
  type Report,
  row,
  rule,
  sex,
  thirds,
  title,
  usageOf,
  years,
} from '../kit';
import { feeKind, framed, insured, inWords, signed, spaced, times, told, validity } from '../prescriptions';

interface Style {
  /** The word printed before the number of days for which a drug is taken. Defaults to "用药". */
  taken?: string;
  untagged?: boolean;
  doctor?: (report: Report) => Content;
  /** Renders a staff member's name. By default, the name has a border. */
  name?: (name: Content) => Content;
}

/** Builds the page layout of an online prescription. Prescription orders and prescription reports share this layout. */
const prescription = (
  hospital: Part,
  { taken = '用药', untagged, name = framed, doctor = r => name(r.doctorUserName) }: Style = {},
): Page => ({
  kind: 'order',
  text: 0.2,
  body: [
    title(hospital, 0.32),
    row(
      { '医疗机构编号：': 'hospitalNo', '费别：': feeKind, '处方号：': 'recipeNo' },
      { width: [38, 20, 39] },
    ),
    rule(),
    thirds({
      '姓名：': 'visitPatientName',
      '性别：': r => sex(r.visitSex),
      '年龄：': r => years(r.visitAge),
    }),
    thirds({ '病历号：': 'patientId', '科别：': 'deptName', '开具日期：': 'recipeBillTime' }),
    row({ '诊断：': 'diagnosis' }),
    rule('flush'),
    heading('RP', 0.28),
    inWords((drug, position) =>
      medicine(
        [position, '、', spaced(drug.drugName, drug.drugStandard)],
        [times('*', drug.quantity), !untagged && insured(drug.drugHealthCategory)],
        told('用法：', usageOf(drug, ['每次', taken]).join(' ')),
      ),
    ),
    thirds({
      '开具医师：': doctor,
      '工号：': 'doctorCode',
      '药品金额：': ['recipeAmount', r => told('￥', r.recipeAmount)],
    }),
    thirds({
      '审核/调配：': r => name(r.auditPharmacistName),
      '核对/发药：': r => name(r.distributePharmacistName),
    }),
    rule(),
    r => note(`1、请遵医嘱服用，如有不适，请前往线下医院就诊。2、请拿到药品时清点药品。3、${validity(r)}`),
  ],
});

const RILOM = '731904';

/** The default prescription template. The title names the hospital, if the prescription does. */
export const getRILOMPreTemplate = prescription(r =>
  isCode(r.hospitalNo, RILOM) ? 'RILOM互联网医院处方笺' : [r.hospitalNameCn, '处方笺'],
);
export const getPERAVPreTemplate = prescription('PERAV互联网医院处方笺');
export const getWENAKPreTemplate = prescription('WENAK互联网医院处方笺', { taken: '服用', untagged: true });

export const getTIGAMOrderTemplate = prescription('TIGAM互联网医院处方笺', {
  name: name => name,
});

const signature = (r: Report) => signed(r.recipeSignImg, r.doctorName || r.doctorUserName);

export const getSAVIKOrderTemplate = prescription('SAVIK处方笺', { doctor: r => framed(signature(r)) });
export const getDAMULOrderTemplate = prescription('DAMUL处方笺', { doctor: r => framed(signature(r)) });
export const getMOLEVOrderTemplate = prescription(r => [r.hospitalNameCn, '处方笺'], { doctor: signature });
