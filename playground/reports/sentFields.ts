import type { ReportKind } from '../../src/reports/pages/page/page';
import { type Fields, listOf, textOf } from '../../src/trelliskit/rules/json';

// This file lists the report fields that each hospital's platform sends. For the report kinds in `fieldsByKind`,
// unlisted fields are removed from the sample data, so a page that reads an unlisted field gets no value.

type FieldsByHospital = Record<string, string>;

/**
 * The laboratory report fields that each hospital sends in addition to the common fields. A key can name several
 * hospitals; "others" covers the hospitals that are not listed.
 */
const laboratory: FieldsByHospital = {
  'VOMAR KILEP LOPAN':
    'visitNo phoneNumberHome dateOfBirth bedLabel orderingDept reqDept requestDoctor sampDateTime kdsj clinicDiagnosis ' +
    'spcmReceivedDateTime reportDateTime reportDoctor reviewDoctor',
  OLVEN:
    'hospitalName partFirstClassCode visitType chargeType orderingDept bedLabel diagnosis requestDoctor ' +
    'spcmReceivedDateTime sampDateTime reportDateTime',
  SAVIK:
    'hospitalAllName reportName visitType bedLabel serialNo chargeType orderingDept reportResult requestDoctor ' +
    'spcmReceivedDateTime labPerformedTime reportDateTime reportDoctor reviewDoctor',
  PAVEK:
    'hospitalAllName partFirstClassCode serialNo visitNo orderingDept district bedLabel clinicDiagnosis sampleNurseName ' +
    'requestDoctor sampDateTime spcmReceivedDateTime performedDoctorName reviewDoctor reportDateTime examMethodName',
  MUROS:
    'hospitalName visitDept bedLabel requestDoctor sampDateTime spcmReceivedDateTime remark reportDateTime ' +
    'performedDoctorName reviewDoctor examMethodName',
  DORAV:
    'hospitalAllName partFirstClassCode visitType bedLabel sampDateTime orderingDept requestDoctor reportDateTime reviewDoctor',
  'TIGAM TIGAM_XY TIGAM_DY RAMEL NAPEL OMVAR':
    'hospitalAllName visitDept reportResult visitNo requestDoctor reportDateTime reviewDoctor',
  QUNOR:
    'hospitalName sampDateTime partFirstClassCode orderingDept bedLabel kdsj requestDoctor reportResult serialNo ' +
    'reportDateTime reportDoctor reviewDoctor',
  'RILOM WENAK DAMUL':
    'hospitalAllName sampDateTime partFirstClassCode orderingDept bedLabel kdsj requestDoctor reportResult serialNo ' +
    'reportDateTime reportDoctor reviewDoctor',
  'MEKAL NOPIM':
    'reportName hospitalName visitDept bedLabel partFirstClassCode remark reportDoctor reportResult sampDateTime ' +
    'spcmReceivedDateTime reportDateTime performedDoctorName reviewDoctor phoneNumberHome',
  'RUVEM KOVIL VALEP TUMEK':
    'visitType partFirstClassCode bedLabel requestDoctor reqDept diagnosis kdsj spcmReceivedDateTime reportDoctor ' +
    'reviewDoctor labPerformedTime reportDateTime',
  ROVAM:
    'hospitalAllName partFirstClassCode bedLabel examMethodName visitDateTime visitDept clinicDiagnosis requestDoctor ' +
    'reportDateTime performedDoctorName reviewDoctor',
  PELOV:
    'bedLabel examMethodName visitDateTime visitDept clinicDiagnosis requestDoctor reportDateTime performedDoctorName ' +
    'reviewDoctor',
  VEKOR:
    'hospitalAllName visitDept requestDoctor bedLabel examMethodName visitDateTime reportDateTime clinicDiagnosis ' +
    'performedDoctorName reviewDoctor projectName rangeValue',
  KAPEL:
    'reportName visitNo phoneNumberHome visitDept requestDoctor clinicDiagnosis electronicHealthCard dateOfBirth remark ' +
    'sampleNurseName reportDoctor sampDateTime spcmReceivedDateTime labPerformedTime',
  POLEV: 'imgBase64',
  VIROM:
    'hospitalAllName examMethodName partFirstClassCode visitType visitDept visitDateTime bedLabel clinicDiagnosis ' +
    'requestDoctor reportDateTime performedDoctorName reviewDoctor',
  others:
    'hospitalName hospitalAllName visitType partFirstClassCode bedLabel requestDoctor reqDept clinicDiagnosis kdsj ' +
    'spcmReceivedDateTime reportDoctor reviewDoctor labPerformedTime reportDateTime',
};

const examination: FieldsByHospital = {
  'VOMAR KILEP LOPAN': 'visitNo checkNo kdsj visitDept clinicDiagnosis clinSymp reportDoctor',
  SAVIK:
    'hospitalAllName visitDept visitNo bedLabel labPerformedTime partFirstClassName reportDoctor reviewDoctor reportDateTime',
  OLVEN:
    'hospitalName checkNo visitDept visitType bedLabel visitNo requestDoctor reportName reportDateTime reviewDoctor reportDoctor',
  PAVEK:
    'hospitalAllName msrNo checkNo visitNo reqDept clinicDiagnosis spcmReceivedDateTime reportName examMethodName ' +
    'reportDateTime reportDoctor reviewDoctor',
  DORAV:
    'hospitalName checkNo visitDept visitNo bedLabel requestDoctor reportName visitDateTime reportDoctor reportDateTime',
  MUROS:
    'hospitalAllName checkNo msrNo visitDept reportName kdsj noteInfo reportDoctor reviewDoctor reportDateTime',
  'TIGAM TIGAM_XY TIGAM_DY RAMEL NAPEL OMVAR':
    'hospitalAllName reportName visitDept visitNo visitDateTime reportDateTime reviewDoctor reportDoctor',
  'QUNOR RILOM WENAK DAMUL':
    'hospitalAllName reportName imageAccNo visitDept bedLabel visitDateTime visitNo checkNo reportDoctor reviewDoctor ' +
    'reportDateTime',
  'MEKAL NOPIM':
    'hospitalName visitDateTime visitDept bedLabel partFirstClassName reportName checkNo visitType noteInfo reportDoctor ' +
    'reviewDoctor reportDateTime',
  'RUVEM VALEP TUMEK':
    'reqDept bedLabel reportName noteInfo labPerformedTime reportDoctor reviewDoctor reportDateTime',
  KOVIL: 'visitNo reqDept bedNo reportName reportDoctor reviewDoctor reportDateTime',
  PELOV:
    'visitNo kdsj bedLabel checkNo visitDept reportName noteInfo labPerformedTime reportDoctor reviewDoctor reportDateTime',
  VEKOR:
    'hospitalAllName checkNo visitNo visitDept bedLabel partFirstClassName labPerformedTime reportDoctor reviewDoctor ' +
    'reportDateTime',
  ROVAM: 'hospitalAllName reqDept visitNo bedLabel reportDateTime reportDoctor reviewDoctor',
  KAPEL:
    'hospitalAllName checkNo electronicHealthCard visitDept clinicDiagnosis noteInfo clinSymp reportDoctor reportDateTime ' +
    'labPerformedTime',
  POLEV: 'reportName spcmReceivedDateTime',
  VIROM:
    'hospitalAllName reqDept requestDoctor visitDateTime bedLabel reportDateTime reportName reportDoctor reviewDoctor',
  others:
    'hospitalName hospitalAllName visitNo reqDept bedNo reportName checkNo msrNo requestDoctor reportDoctor reviewDoctor ' +
    'reportDateTime',
};

const pathology: FieldsByHospital = {
  'VOMAR KILEP LOPAN':
    'admissionNo pathologyNo orderingDept requestDoctor diagnosis kdsj reportDoctor reportDateTime',
  SAVIK: 'hospitalAllName orderingDept requestDoctor diagnosis reportDoctor reviewDoctor reportDateTime',
  PAVEK: examination.PAVEK as string,
  KOVIL: examination.KOVIL as string,
  'MEKAL NOPIM':
    'hospitalName pathologyNo visitDept bedNo admissionNo spcmReceivedDateTime requestDoctor diagnosis reportDoctor ' +
    'reviewDoctor reportDateTime',
  'RUVEM ROVAM':
    'hospitalAllName visitNo bedLabel kdsj reqDept partFirstClassName diagnosis reportDoctor reviewDoctor reportDateTime',
  VIROM:
    'hospitalAllName visitDept requestDoctor partFirstClassName labPerformedTime diagnosis reportDoctor reviewDoctor',
  'TIGAM TIGAM_XY TIGAM_DY RAMEL NAPEL OMVAR OLVEN MUROS QUNOR RILOM WENAK DAMUL KAPEL POLEV':
    'hospitalAllName pathologyNo visitDateTime visitDept infectedPatch bedNo admissionNo visitType diagnosis reportDoctor ' +
    'reviewDoctor reportDateTime',
  others: examination.others as string,
};

const prescription: FieldsByHospital = {
  'VOMAR KILEP LOPAN': 'branchAlias inpNo orderingDept chargeType serviceAgency billDoctor billDateTime',
  OLVEN: 'hospitalName chargeType orderingDept billDoctor billDateTime',
  PAVEK: 'hospitalAllName visitType inpNo chargeType orderingDept kdsj billDoctor verifiedBy',
  'TIGAM TIGAM_XY TIGAM_DY RAMEL NAPEL':
    'hospitalAllName inpNo serviceAgency chargeType billDept billDateTime billDoctor',
  MUROS: 'hospitalAllName orderingDept inpNo serviceAgency reqDept billDoctor chargeType contractUnit kdsj',
  OMVAR: 'chargeType reqDept billDept billDoctor billDateTime',
  'QUNOR RILOM WENAK DAMUL':
    'hospitalAllName serialNo reqDept chargeType billDept billDateTime serviceAgency billDoctor',
  DORAV: 'hospitalName billDept billDoctor billDateTime',
  ROVAM:
    'hospitalAllName visitId orderingDept chargeType billDateTime serviceAgency createBy verifiedBy billDoctor',
  SAVIK: 'hospitalName reportName billDateTime orderingDept chargeType reqDept billDoctor',
  'MEKAL NOPIM': 'hospitalName billDept billDateTime billDoctor',
  'KAPEL POLEV': 'chargeType billDept billDoctorSignImg serialNo billDateTime',
  'KOVIL VALEP TUMEK':
    'reqDept chargeType electronicHealthCard reportDateTime requestDoctor reviewDoctor sampleNurseName ' +
    'performedDoctorName distributePharmacistName',
  RUVEM:
    'reqDept chargeType billDateTime billDoctor reviewDoctor sampleNurseName performedDoctorName distributePharmacistName',
  PELOV:
    'reqDept chargeType electronicHealthCard billDateTime billDoctor reviewDoctor sampleNurseName performedDoctorName ' +
    'distributePharmacistName',
  VEKOR: 'hospitalAllName orderingDept kdsj billDoctor verifiedBy',
  NOVAL: 'hospitalAllName billDept billDateTime recipeSignImg',
  others:
    'hospitalAllName billDept chargeType billDateTime billDoctor verifiedBy sampleNurseName performedDoctorName createBy',
};

const historyFields = 'cardinalSymptom symptomHistory anamnesis medicalExamination preliminaryDiagnosis';
const record: FieldsByHospital = {
  'NAPEL DORAV OLVEN PAVEK': `${historyFields} alergyDrugs chargeType mailingAddress familialDisease pathology contagFlag firstFlag treatment`,
  'TIGAM_XY TIGAM_DY': `${historyFields} alergyDrugs chargeType mailingAddress familialDisease pathology adviceRecure`,
  'SAVIK MOLEV DAMUL':
    `${historyFields} hospitalAllName titleName nation mailingAddress firstFlag alergyDrugs familialDisease auxiliaryExamination ` +
    'treatment',
  internet: 'patientName deptName complaint hpi anamnesis allergicHistory diagnosis suggest other',
  'RILOM WENAK': 'alergyDrugs chargeType mailingAddress anamnesis preliminaryDiagnosis medicalExamination',
  'KAPEL POLEV': `${historyFields} alergyDrugs pathology tz adviceRecure treatment doctorSignImg`,
  others: `${historyFields} hospitalAllName alergyDrugs familialDisease auxiliaryExamination tz adviceRecure treatment doctorSignImg`,
};

const commonFields = 'hospitalNo patientId patientName sex patientAge reportNo reportClass';
const examinationFields = `${commonFields} reportImpression reportResult`;

/**
 * The fields sent for each kind of report. `all` lists the fields that every hospital sends. `more` lists each
 * hospital's extra fields.
 */
const fieldsByKind: { [K in ReportKind]?: [all: string, more: FieldsByHospital] } = {
  laboratory: [`${commonFields} inspectItems`, laboratory],
  examination: [examinationFields, examination],
  ultrasound: [examinationFields, examination],
  pathology: [examinationFields, pathology],
  prescription: [`${commonFields} diagnosis priceTotal recipeType specialDrugCount drugs`, prescription],
  herbs: [`${commonFields} diagnosis priceTotal recipeType specialDrugCount drugs`, prescription],
  record: ['hospitalNo patientId name sex age visitDate visitDept', record],
  request: ['patientName age applInsps orderId deptName doctorUserName createTime', {}],
};

const drugFields =
  'drugType drugName drugStandard drugDosageForm firmId drugDose baseunit drugFrequency medicationDays drugUsage ' +
  'drugQuantity drugQuantityBaseunit drugUnitPrice totalCost costType diagnosis';

const toKapelDrug = ({ drugStandard, drugFrequency, ...drug }: Fields): Fields => ({
  ...drug,
  drugSpec: drugStandard,
  drugFrequencyDesc: drugFrequency,
});

/**
 * Some hospitals send a drug's values under other field names. Each function converts a sample drug to one hospital's
 * format. Only half of the drugs are converted, so that the samples also cover the standard field names.
 */
const drugConverters: Record<string, (drug: Fields) => Fields> = {
  DORAV: ({ baseunit, ...drug }) => ({ ...drug, drugDoseUnit: baseunit }),
  ROVAM: ({ drugDose, baseunit, ...drug }) => ({
    ...drug,
    baseunit: drug.drugQuantityBaseunit,
    drugQuantityBaseunit: [drugDose, baseunit].join(''),
  }),
  KAPEL: toKapelDrug,
  POLEV: toKapelDrug,
};

/** The hospitals that flag high and low results with the letters "H" and "L" instead of arrows. */
const hospitalsWithLetterFlags = ['TIGAM', 'NAPEL', 'OMVAR', 'QUNOR', 'PELOV'];
const withLetterFlag = (item: Fields): Fields => ({
  ...item,
  tips: textOf(item.tips).replace('↑', 'H').replace('↓', 'L'),
});

const pickFields = (source: Fields, names: string): Fields =>
  Object.fromEntries(names.split(' ').flatMap(name => (name in source ? [[name, source[name]]] : [])));

/** Returns the extra fields that this hospital sends for a report kind, as space-separated field names. */
export function hospitalFieldsOf(kind: ReportKind, hospital: string): string {
  const fieldsByHospital = fieldsByKind[kind]?.[1] ?? {};
  const hospitalNames =
    Object.keys(fieldsByHospital).find(key => key.split(' ').includes(hospital)) ?? 'others';
  return fieldsByHospital[hospitalNames] ?? '';
}

/**
 * Reduces full sample report data to the fields that the given hospital's platform sends. Returns the data unchanged if
 * `fieldsByKind` has no entry for the report kind.
 */
export function selectSentFields(hospital: string, kind: ReportKind, data: Fields): Fields {
  const [sharedFields] = fieldsByKind[kind] ?? [];
  if (!sharedFields) return data;
  const drugs = listOf<Fields>(data.drugs)
    .map(drug =>
      pickFields(hospital === 'NOVAL' ? { ...drug, drugDosageForm: drug.baseunit } : drug, drugFields),
    )
    .map((drug, index) => (index % 2 ? (drugConverters[hospital]?.(drug) ?? drug) : drug));
  return {
    ...pickFields(data, `${sharedFields} ${hospitalFieldsOf(kind, hospital)}`),
    ...(drugs.length && { drugs }),
    ...(kind === 'laboratory' &&
      hospitalsWithLetterFlags.includes(hospital) && {
        inspectItems: listOf<Fields>(data.inspectItems).map(withLetterFlag),
      }),
  };
}
