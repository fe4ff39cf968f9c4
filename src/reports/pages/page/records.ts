import type { Medicine } from '../../../trelliskit/rules/medicine';
import type { Text } from './html';

type Words<List extends string, Found = never> = List extends `${infer Word} ${infer Rest}`
  ? Words<Rest, Found | Word>
  : Found | List;

type Fields<List extends string> = { readonly [Name in Words<List>]?: Text };

/** The names of those fields of `T` that hold text. */
export type Field<T> = { [Name in keyof T]-?: [T[Name]] extends [Text] ? Name : never }[keyof T] & string;

type Patient =
  Fields<'patientId patientName sex patientAge name age dateOfBirth nation idNo phoneNumberHome'> &
    Fields<'mailingAddress serviceAgency contractUnit chargeType electronicHealthCard medicalInsuranceFlag'>;

type Document =
  Fields<'hospitalNo hospitalName hospitalAllName hospitalNameCn branchAlias titleName waterMarkId'> &
    Fields<'orderId reportNo reportName reportClass serialNo checkNo msrNo imageAccNo pathologyNo admissionNo inpNo visitNo'>;

type Visit =
  Fields<'visitId visitType visitDept visitDate visitDateTime district infectedPatch bedLabel bedNo'> &
    Fields<'orderingDept reqDept billDept deptName'> &
    Fields<'kdsj sampDateTime spcmReceivedDateTime labPerformedTime reportDateTime billDateTime createTime'>;

type Staff =
  Fields<'requestDoctor reportDoctor reviewDoctor performedDoctorName sampleNurseName billDoctor'> &
    Fields<'verifiedBy createBy distributePharmacistName auditPharmacistName doctorUserName doctorName doctorCode'> &
    Fields<'recipeSignImg doctorSignImg billDoctorSignImg auditSign auditSignImg hospitalOfficialsealUrl'>;

type Findings = Fields<'diagnosis clinicDiagnosis clinSymp reportResult reportImpression noteInfo remark'> &
  Fields<'partFirstClassCode partFirstClassName examMethodName projectName rangeValue imgBase64'>;

type Outpatient =
  Fields<'firstFlag contagFlag cardinalSymptom symptomHistory anamnesis alergyDrugs pathology'> &
    Fields<'familialDisease medicalExamination auxiliaryExamination preliminaryDiagnosis treatment tz adviceRecure'>;

type Prescription = Fields<'priceTotal specialDrugCount ccfbz feeType recipeNo recipeBillTime recipeAmount'> &
  Fields<'recipeOrderCategory recipeValidDay visitPatientName visitSex visitAge'>;

/** Extra fields of an order from an internet hospital (a hospital's online service). */
type OnlineOrder = Fields<'durgTotalAmount recipeValidDaysDesc status statusOther'> &
  Fields<'getDrugWay requestTime remarks'>;

/** Fields that describe how herbs are prepared, boiled and taken. */
type Decoction =
  Fields<'dosageForm adoptDosage medicineNum medicationMethod medicineUsage particleUsage takeClaim isGravida'> &
    Fields<'isFried friedInfo decoctionNum decoctionCapacity soakAddWater soakTimes oneTisanesTimes twoTisanesTimes'>;

/** One result of a laboratory report. */
export type Item = Fields<'englishName projectName resultValue unit tips rangeValue'>;

/**
 * One drug of a prescription. The app normalises the `Medicine` fields. The fields listed below keep the platform's raw
 * values.
 */
export type Drug = Medicine &
  Fields<'drugType drugDosageForm firmId costType drugHealthCategory drugUnitPrice'> &
  Fields<'drugDose drugDoseUnit baseunit drugQuantity drugQuantityBaseunit'>;

/** A test or examination that was ordered. */
export type Order = Fields<'itemname amount sampleitem totalPrice'>;

/** An entry in a list of diagnoses: the diagnosis and its code. */
export type Diagnosis = Fields<'diagnosis diagCode'>;

/** Tells the patient where to go in the hospital for a task, such as collecting medicine. */
export type Guidance = Fields<'projectName projectDesc'>;

/** Fields of a physical examination: the examinee's details and the overall assessment. */
type Checkup =
  Fields<'testOrgName testAppId patientSex patientPhone patientIdCode testAppointmentType checkinTime'> &
    Fields<'examSuggest auditDoctor'>;

export type CheckupItem = Fields<'testItemName printValue state valueLimit unit'>;

/** A group of physical examination items checked by one doctor. */
export interface CheckupGroup extends Fields<'testItemGroupName divisionType testTubeRemark doctorName'> {
  readonly subItemList?: readonly CheckupItem[];
}

/** One section of an online visit's medical record, with a title and its text. */
export type RecordItem = Fields<'title tag content'>;

interface Lists {
  readonly inspectItems?: readonly Item[];
  readonly drugs?: readonly Drug[];
  readonly applInsps?: readonly Order[];
  readonly recordItems?: readonly RecordItem[];
  readonly diagnosisList?: readonly Diagnosis[];
  readonly guidanceInfos?: readonly Guidance[];
  readonly itemList?: readonly CheckupGroup[];
}

/** The nested records of a physical examination: the examinee (`baseInfo`) and the findings (`dataInfo`). */
interface Inner {
  readonly baseInfo?: Report;
  readonly dataInfo?: Report;
}

/**
 * The data of one report, which a page layout displays. The data comes from the platform, so at run time any field may
 * be missing or differ from its declared type.
 */
export type Report = Patient &
  Document &
  Visit &
  Staff &
  Findings &
  Outpatient &
  Prescription &
  OnlineOrder &
  Decoction &
  Checkup &
  Lists &
  Inner;

export type ListName = keyof Lists;

/** The element type of one of the report's lists. For example, `Entry<'drugs'>` is `Drug`. */
export type Entry<Name extends ListName> = NonNullable<Lists[Name]>[number];
