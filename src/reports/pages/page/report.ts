import type { Medicine } from '../../../trelliskit/rules/medicine';
import type { TextValue } from './html';

type WordsOf<
  SpacedNames extends string,
  Collected = never,
> = SpacedNames extends `${infer Word} ${infer Rest}`
  ? WordsOf<Rest, Collected | Word>
  : Collected | SpacedNames;

type TextFields<SpacedNames extends string> = { readonly [Name in WordsOf<SpacedNames>]?: TextValue };

/** The names of those fields of `T` that hold text. */
export type TextFieldName<T> = {
  [Name in keyof T]-?: [T[Name]] extends [TextValue] ? Name : never;
}[keyof T] &
  string;

type Patient =
  TextFields<'patientId patientName sex patientAge name age dateOfBirth nation idNo phoneNumberHome'> &
    TextFields<'mailingAddress serviceAgency contractUnit chargeType electronicHealthCard medicalInsuranceFlag'>;

type DocumentDetails =
  TextFields<'hospitalNo hospitalName hospitalAllName hospitalNameCn branchAlias titleName waterMarkId'> &
    TextFields<'orderId reportNo reportName reportClass serialNo checkNo msrNo imageAccNo pathologyNo admissionNo inpNo visitNo'>;

type Visit =
  TextFields<'visitId visitType visitDept visitDate visitDateTime district infectedPatch bedLabel bedNo'> &
    TextFields<'orderingDept reqDept billDept deptName'> &
    TextFields<'kdsj sampDateTime spcmReceivedDateTime labPerformedTime reportDateTime billDateTime createTime'>;

type Staff =
  TextFields<'requestDoctor reportDoctor reviewDoctor performedDoctorName sampleNurseName billDoctor'> &
    TextFields<'verifiedBy createBy distributePharmacistName auditPharmacistName doctorUserName doctorName doctorCode'> &
    TextFields<'recipeSignImg doctorSignImg billDoctorSignImg auditSign auditSignImg hospitalOfficialsealUrl'>;

type Findings =
  TextFields<'diagnosis clinicDiagnosis clinSymp reportResult reportImpression noteInfo remark'> &
    TextFields<'partFirstClassCode partFirstClassName examMethodName projectName rangeValue imgBase64'>;

type OutpatientRecord =
  TextFields<'firstFlag contagFlag cardinalSymptom symptomHistory anamnesis alergyDrugs pathology'> &
    TextFields<'familialDisease medicalExamination auxiliaryExamination preliminaryDiagnosis treatment tz adviceRecure'>;

type Prescription =
  TextFields<'priceTotal specialDrugCount ccfbz feeType recipeNo recipeBillTime recipeAmount'> &
    TextFields<'recipeOrderCategory recipeValidDay visitPatientName visitSex visitAge'>;

/** Extra fields of an order from an internet hospital (a hospital's online service). */
type OnlineOrder = TextFields<'durgTotalAmount recipeValidDaysDesc status statusOther'> &
  TextFields<'getDrugWay requestTime remarks'>;

/** Fields that describe how herbs are prepared, boiled and taken. */
type Decoction =
  TextFields<'dosageForm adoptDosage medicineNum medicationMethod medicineUsage particleUsage takeClaim isGravida'> &
    TextFields<'isFried friedInfo decoctionNum decoctionCapacity soakAddWater soakTimes oneTisanesTimes twoTisanesTimes'>;

export type LabResult = TextFields<'englishName projectName resultValue unit tips rangeValue'>;

/**
 * One drug of a prescription. The app normalises the `Medicine` fields. The fields listed below keep the platform's raw
 * values.
 */
export type Drug = Medicine &
  TextFields<'drugType drugDosageForm firmId costType drugHealthCategory drugUnitPrice'> &
  TextFields<'drugDose drugDoseUnit baseunit drugQuantity drugQuantityBaseunit'>;

/** A test or examination that was ordered. */
export type OrderedTest = TextFields<'itemname amount sampleitem totalPrice'>;

export type Diagnosis = TextFields<'diagnosis diagCode'>;

/** Tells the patient where to go in the hospital for a task, such as collecting medicine. */
export type Guidance = TextFields<'projectName projectDesc'>;

/** Fields of a physical examination: the examinee's details and the overall assessment. */
type Checkup =
  TextFields<'testOrgName testAppId patientSex patientPhone patientIdCode testAppointmentType checkinTime'> &
    TextFields<'examSuggest auditDoctor'>;

export type CheckupItem = TextFields<'testItemName printValue state valueLimit unit'>;

/** A group of physical examination items checked by one doctor. */
export interface CheckupGroup extends TextFields<'testItemGroupName divisionType testTubeRemark doctorName'> {
  readonly subItemList?: readonly CheckupItem[];
}

/** One section of an online visit's medical record, with a title and its text. */
export type RecordItem = TextFields<'title tag content'>;

interface Lists {
  readonly inspectItems?: readonly LabResult[];
  readonly drugs?: readonly Drug[];
  readonly applInsps?: readonly OrderedTest[];
  readonly recordItems?: readonly RecordItem[];
  readonly diagnosisList?: readonly Diagnosis[];
  readonly guidanceInfos?: readonly Guidance[];
  readonly itemList?: readonly CheckupGroup[];
}

/** The nested records of a physical examination: the examinee (`baseInfo`) and the findings (`dataInfo`). */
interface NestedRecords {
  readonly baseInfo?: Report;
  readonly dataInfo?: Report;
}

/**
 * The data of one report, which a page layout displays. The data comes from the platform, so at run time any field may
 * be missing or differ from its declared type.
 *
 * Hospitals use some fields differently, above all the times. For example, most of them send the time when the laboratory
 * received the specimen in `spcmReceivedDateTime`, but RILOM sends it in `kdsj`. The label on the hospital's other pages
 * for the same kind of report shows what a field means. `playground/reports/sentFields.ts` lists the fields that each
 * hospital sends.
 */
export type Report = Patient &
  DocumentDetails &
  Visit &
  Staff &
  Findings &
  OutpatientRecord &
  Prescription &
  OnlineOrder &
  Decoction &
  Checkup &
  Lists &
  NestedRecords;

export type ListName = keyof Lists;

/** The element type of one of the report's lists. For example, `ListEntry<'drugs'>` is `Drug`. */
export type ListEntry<Name extends ListName> = NonNullable<Lists[Name]>[number];
