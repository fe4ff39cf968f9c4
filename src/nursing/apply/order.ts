import type { ReceiveAddress } from '../../orders';
import type { MemberInfo } from '../../patients';
import { recordOf, textOf } from '../../trelliskit/rules/json';
import { amountOf, total } from '../../trelliskit/rules/money';
import { sexOf } from '../../trelliskit/rules/person';
import type { Service } from '../../trelliskit/service';
import type { AssessRecord } from '../assess/record';
import { basicsPrice, type NursingServiceInfo } from '../service';

/** What is wanted beyond the basic package. */
export interface OptionalConsumablesChoice {
  totalPrice: number;
  consumableArr: readonly { consumId: string; num: number }[];
}

/** Where and when a nurse is to come, and with what. */
export interface Wish {
  address?: ReceiveAddress;
  time: string;
  options?: OptionalConsumablesChoice;
}

/** What is said of the one who needs the nurse. */
export interface Condition {
  assess?: AssessRecord;
  clearMind: string;
  accompanied: string;
  illnessDesc: string;
  /** Earlier visits, as the platform has sent them. */
  visits: readonly object[];
}

/** What has been filled in. */
export interface HomeVisitForm extends Wish, Condition {
  member?: MemberInfo;
}

/** What is paid for in the app; the nurse's way is settled with the nurse. NaN when it isn't known. */
export const formTotal = (care: NursingServiceInfo, { options }: HomeVisitForm) =>
  total([care.visitPrice, care.price, basicsPrice(care), options?.totalPrice ?? 0]);

/** The order as the platform gets it. */
export function orderOf(
  { launch }: Service,
  { serviceId }: NursingServiceInfo,
  form: HomeVisitForm,
  attachIds: readonly unknown[],
  questionAttachDtos: readonly object[],
) {
  const { hospitalNo, app: appCode, userId: pUserId } = launch;
  const { member, address, assess, options } = form;
  return {
    ...{ serviceId, hospitalNo, appCode, pUserId },
    patientName: member?.name,
    patientSn: member?.patientSn,
    pid: member?.pid,
    age: member?.age,
    sex: sexOf(member?.sex),
    addressId: address?.receiveAddressId,
    clearMind: form.clearMind,
    accompanied: form.accompanied,
    illnessDesc: form.illnessDesc,
    attachIds,
    serviceTime: `${form.time}:00`,
    assessId: assess?.assessId,
    optionCunsums: options?.consumableArr ?? [],
    visits: form.visits,
    healthRecordList: [],
    questionAttachDtos,
  };
}

export const readSaved = recordOf({
  orderId: textOf,
  /** "2": nothing is paid in the app. */
  paymentPayWay: textOf,
  totalFree: amountOf,
});
type SavedOrder = ReturnType<typeof readSaved>;

/** Whether a new order needs no payment in the app. The form's total counts only if the platform names no sum. */
export const isFree = (
  care: NursingServiceInfo,
  form: HomeVisitForm,
  { paymentPayWay, totalFree }: SavedOrder,
) => paymentPayWay === '2' || (totalFree ?? formTotal(care, form)) <= 0;
