import { type MemberInfo, memberListStore } from '../../patients';
import { success } from '../../trelliskit/request';
import { numberOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { type MeasurementKind, valueText } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { requestsByKind } from '../requests';
import { currentTimeText, defaultDateRange, isInFuture, measuringPointAt, startDateText } from '../times';

/**
 * The readings that a meter has sent to this service. The owner is the first member whose screen received the reading,
 * until the user saves it for another member.
 */
const readingStore = defineModel(
  { received: [] as readonly { reading: Measurement; owner: MemberInfo }[] },
  (set, get) => ({
    setOwner: (reading: Measurement, owner: MemberInfo) =>
      set({ received: [{ reading, owner }, ...get().received] }),
    ownerOf: (reading: Measurement) =>
      get().received.find(entry => isListed([entry.reading], reading))?.owner,
  }),
);

/**
 * Returns the other family member for whom the platform already has the reading. The meter may have sent it before the
 * service was opened.
 */
async function findSavedOwner(
  service: Service,
  kind: MeasurementKind,
  patient: MemberInfo,
  reading: Measurement,
): Promise<MemberInfo | undefined> {
  const members = memberListStore.actionsFor(service).getMembers() ?? [];
  const otherMembers = members.filter(({ pid }) => pid !== patient.pid);
  const { loadLatest } = requestsByKind[kind.name];
  const requests = otherMembers.map(({ pid }) => loadLatest(service, pid));
  const combinedResult = await service.busy(Promise.all(requests).then(success));
  const results = (combinedResult.ok && combinedResult.data) || [];
  return otherMembers.find((_, index) => {
    const result = results[index];
    return result?.ok && isListed(result.data ?? [], reading);
  });
}

/**
 * Returns whether to save a reading for the member `patient`. A family may share a meter, and the meter may resend a
 * reading after the user has opened another member's screen. In that case, the user decides.
 */
export async function confirmOwner(
  { service, showDialog }: Service,
  kind: MeasurementKind,
  patient: MemberInfo,
  reading: Measurement,
): Promise<boolean> {
  const readings = readingStore.actionsFor(service);
  const knownOwner = readings.ownerOf(reading);
  const owner = knownOwner ?? (await findSavedOwner(service, kind, patient, reading)) ?? patient;
  if (!knownOwner) readings.setOwner(reading, owner);
  if (owner.pid === patient.pid) return true;
  const title = `${valueText(kind, reading)} ${kind.unit}`;
  const text = `这次测量可能是${owner.name}的，确定保存给${patient.name}吗？`;
  if ((await showDialog({ title, text, buttons: ['不保存', '保存'] })) !== 1) return false;
  readings.setOwner(reading, patient);
  return true;
}

/**
 * Returns the reading to save, after checking its time. The meter's clock may be wrong, so a time in the future or over
 * a year ago opens a dialog that offers the current time. Returns `undefined` if the user declines the offer.
 */
export async function confirmOrCorrectTime(
  { showDialog }: Service,
  kind: MeasurementKind,
  reading: Measurement,
): Promise<Measurement | undefined> {
  const { time } = reading;
  // The limit is one year because, by default, the measurement list shows only the past year.
  if (!isInFuture(time) && time >= startDateText(defaultDateRange)) return reading;
  const text = `仪器记录的测量时间是${time}，可能不准。`;
  const title = `${valueText(kind, reading)} ${kind.unit}`;
  if ((await showDialog({ title, text, buttons: ['修改时间', '用当前时间'] })) !== 1) return undefined;
  const now = currentTimeText();
  return { ...reading, time: now, measuringPoint: measuringPointAt(now) };
}

/** Returns whether to save a measurement. Prompts for confirmation if systolic pressure is below diastolic. */
export async function confirmValues(
  { showDialog }: Service,
  { name }: MeasurementKind,
  { values }: Measurement,
): Promise<boolean> {
  const [systolic = 0, diastolic = 0] = values.map(numberOf);
  if (name !== 'pressure' || systolic >= diastolic) return true;
  const text = `收缩压${systolic}低于舒张压${diastolic}，可能填反了，确定保存吗？`;
  return (await showDialog({ text, buttons: ['返回修改', '确定保存'] })) === 1;
}
