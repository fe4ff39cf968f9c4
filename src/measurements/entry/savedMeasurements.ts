import type { MemberInfo } from '../../patients';
import { isSameValue } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { type MeasurementKind, valueText } from '../kinds';
import type { Measurement } from '../measurement';

const isSameReading = (a: Measurement, b: Measurement) => isSameValue([a.time, a.values], [b.time, b.values]);

/**
 * The measurements that this service has saved or is saving, each with its member. A meter may send a reading again, and
 * a family may share the meter.
 */
export const savedMeasurementStore = defineModel(
  { entries: [] as readonly { measurement: Measurement; member: MemberInfo }[] },
  (set, get) => ({
    setSaved(measurement: Measurement, member: MemberInfo, isSaved: boolean) {
      const otherEntries = get().entries.filter(
        entry => entry.member.pid !== member.pid || !isSameReading(entry.measurement, measurement),
      );
      set({ entries: isSaved ? [{ measurement, member }, ...otherEntries] : otherEntries });
    },
    getMembersWith: (measurement: Measurement) =>
      get()
        .entries.filter(entry => isSameReading(entry.measurement, measurement))
        .map(({ member }) => member),
  }),
);

/**
 * Returns whether to save a meter's reading for the member `patient`. A reading is saved only once for each member. If it
 * is already saved for another member, the user decides.
 */
export async function confirmReading(
  { service, toast, showDialog }: Service,
  kind: MeasurementKind,
  patient: MemberInfo,
  reading: Measurement,
): Promise<boolean> {
  const { setSaved, getMembersWith } = savedMeasurementStore.actionsFor(service);
  const members = getMembersWith(reading);
  if (members.some(({ pid }) => pid === patient.pid)) {
    toast('这次测量已经保存过');
    return false;
  }
  setSaved(reading, patient, true); // before the question, because the meter may send the reading twice in a row
  const [otherMember] = members;
  if (!otherMember) return true;
  const title = `${valueText(kind, reading)} ${kind.unit}`;
  const text = `这次测量可能是${otherMember.name}的，确定保存给${patient.name}吗？`;
  const isConfirmed = (await showDialog({ title, text, buttons: ['不保存', '保存'] })) === 1;
  if (!isConfirmed) setSaved(reading, patient, false);
  return isConfirmed;
}
