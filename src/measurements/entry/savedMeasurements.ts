import type { MemberInfo } from '../../patients';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { isSameValue } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { type MeasurementKind, valueText } from '../kinds';
import type { Measurement } from '../measurement';

const isSameReading = (a: Measurement, b: Measurement) =>
  isSameValue([withoutSeconds(a.time), a.values], [withoutSeconds(b.time), b.values]);

/**
 * The result of saving a measurement. `'saved'` is set as soon as the save starts. `'failed'` also covers a save that
 * got no response.
 */
type SaveStatus = 'saved' | 'failed';

/**
 * The measurements that the user has tried to save since the service opened, each with its member. `confirmReading`
 * checks new readings against this list, because a meter may send a reading again, and a family may share the meter.
 */
export const savedMeasurementStore = defineModel(
  { entries: [] as readonly { measurement: Measurement; member: MemberInfo; status: SaveStatus }[] },
  (set, get) => ({
    /** Omit `status` to forget the measurement. */
    setStatus(measurement: Measurement, member: MemberInfo, status?: SaveStatus) {
      const otherEntries = get().entries.filter(
        entry => entry.member.pid !== member.pid || !isSameReading(entry.measurement, measurement),
      );
      set({ entries: status ? [{ measurement, member, status }, ...otherEntries] : otherEntries });
    },
    find: (measurement: Measurement) =>
      get().entries.filter(entry => isSameReading(entry.measurement, measurement)),
  }),
);

/** Returns whether this service has failed to save the reading for the member `patient`. */
export const hasFailedToSave = (service: Service, patient: MemberInfo, reading: Measurement): boolean =>
  savedMeasurementStore
    .actionsFor(service)
    .find(reading)
    .some(({ member, status }) => member.pid === patient.pid && status === 'failed');

/**
 * Returns whether to save a meter's reading for the member `patient`. A reading is saved only once for each member. If it
 * may belong to another member, the user decides.
 */
export async function confirmReading(
  { service, toast, showDialog }: Service,
  kind: MeasurementKind,
  patient: MemberInfo,
  reading: Measurement,
): Promise<boolean> {
  const { setStatus, find } = savedMeasurementStore.actionsFor(service);
  const members = find(reading).map(({ member }) => member);
  if (members.some(({ pid }) => pid === patient.pid)) {
    toast('这次测量已经保存过');
    return false;
  }
  // Set the status before the dialog opens, because the meter may send the reading twice in a row.
  setStatus(reading, patient, 'saved');
  const [otherMember] = members;
  if (!otherMember) return true;
  const title = `${valueText(kind, reading)} ${kind.unit}`;
  const text = `这次测量可能是${otherMember.name}的，确定保存给${patient.name}吗？`;
  const isConfirmed = (await showDialog({ title, text, buttons: ['不保存', '保存'] })) === 1;
  if (!isConfirmed) setStatus(reading, patient);
  return isConfirmed;
}
