import type { ReceiveAddress } from '../../orders';
import type { MemberInfo } from '../../patients';
import { platformNow } from '../../trelliskit/device/clock';
import { dateTimeOf, dateTimeText, twoDigits } from '../../trelliskit/rules/dates';
import { numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf, sumAmounts } from '../../trelliskit/rules/money';
import { sexCodeOf } from '../../trelliskit/rules/person';
import type { Service } from '../../trelliskit/service';
import type { AssessmentRecord } from '../assess/record';
import { basicPackagePriceOf, type NursingServiceInfo } from '../service';

/** The optional consumables (medical supplies) that the user adds to the home visit's basic supplies. */
export interface OptionalConsumablesChoice {
  totalPrice: number;
  consumableArr: readonly { consumId: string; num: number }[];
}

export interface VisitDetails {
  address?: ReceiveAddress;
  time: string;
  optionalConsumables?: OptionalConsumablesChoice;
}

export interface PatientCondition {
  assessment?: AssessmentRecord;
  clearMind: string;
  accompanied: string;
  illnessDesc: string;
  /** The earlier hospital visits that the user attached to the order, in the format of the order request. */
  hospitalVisits: readonly object[];
}

export interface HomeVisitForm extends VisitDetails, PatientCondition {
  member?: MemberInfo;
}

/**
 * Returns the total payable in the app, or NaN if the total is unknown. The total includes the call-out fee
 * (`visitPrice`). It excludes the nurse's travel costs, which the patient pays directly to the nurse.
 */
export const calculateTotal = (nursingService: NursingServiceInfo, { optionalConsumables }: HomeVisitForm) =>
  sumAmounts([
    nursingService.visitPrice,
    nursingService.price,
    basicPackagePriceOf(nursingService),
    optionalConsumables?.totalPrice ?? 0,
  ]);

export function buildOrderRequest(
  { launch }: Service,
  { serviceId }: NursingServiceInfo,
  form: HomeVisitForm,
  attachIds: readonly unknown[],
  questionAttachDtos: readonly object[],
) {
  const { hospitalNo, app: appCode, userId: pUserId } = launch;
  const { member, address, assessment, optionalConsumables } = form;
  return {
    ...{ serviceId, hospitalNo, appCode, pUserId },
    patientName: member?.name,
    patientSn: member?.patientSn,
    pid: member?.pid,
    age: member?.received?.age || member?.age,
    sex: sexCodeOf(member?.sex),
    addressId: address?.receiveAddressId,
    clearMind: form.clearMind,
    accompanied: form.accompanied,
    illnessDesc: form.illnessDesc,
    attachIds,
    serviceTime: `${form.time}:00`,
    assessId: assessment?.assessId,
    optionCunsums: optionalConsumables?.consumableArr ?? [],
    visits: form.hospitalVisits,
    healthRecordList: [],
    questionAttachDtos,
  };
}

/** Converts the seconds left to pay to the payment deadline, in the format that the platform uses for orders. */
function parsePaymentDeadline(raw: unknown): string {
  const seconds = numberOf(raw);
  if (seconds === undefined) return '';
  const deadline = platformNow(seconds * 1000);
  return `${dateTimeText(dateTimeOf(deadline))}:${twoDigits(deadline.getSeconds())}`;
}

export const parseSavedOrder = recordParser({
  orderId: textOf,
  /** The payment method. The value "2" means that the order needs no payment in the app. */
  paymentPayWay: textOf,
  /** The order's total fee. The platform spells "fee" as "free" in this name. */
  totalFree: amountOf,
  payTimeOutSecond: parsePaymentDeadline,
});
