import { recordParser, textOf } from '../../trelliskit/rules/json';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { defineModel } from '../../trelliskit/service/model';
import { consultOperations } from '../operations';
import type { DoctorProfile } from './doctor';
import { type ScheduleSlot, ScheduleSlotStatus, slotKeyOf } from './schedule';

interface Reservation {
  reserveId: string;
  price: string;
}

/**
 * Returns a function that books an appointment slot: it reserves the slot for the user, then opens the application form
 * (`SubmitAppointmentPage`). If the user has already reserved the slot, only the form opens.
 */
export function useBookSlot(doctor: DoctorProfile) {
  const { service, showError, showDialog } = useService();
  const navigate = useNavigate();
  const openApplicationForm = (slot: ScheduleSlot, { reserveId, price }: Reservation) =>
    navigate('SubmitAppointmentPage', {
      docDetailInfo: doctor,
      visitInfo: { ...slot, reserveId },
      price: price || doctor.price,
    });
  return useSubmit(async (slot: ScheduleSlot) => {
    const { scheduleStatus } = slot;
    const reservationActions = reservationStore.actionsFor(service);
    if (scheduleStatus === ScheduleSlotStatus.Reserved)
      return openApplicationForm(slot, reservationActions.get(slot));
    const unavailableReason = unavailableReasons[scheduleStatus];
    if (unavailableReason)
      return showDialog({ title: `该时段已${unavailableReason}，请预约其他时间的排班`, buttons: ['确定'] });
    const result = await reserveSlot(service, slot);
    if (!result.ok) return showError(result);
    const { reserveId = '', price = '' } = result.data ?? {};
    const reservation = { reserveId, price: price || doctor.price };
    reservationActions.add(slot, reservation);
    openApplicationForm(slot, reservation);
  });
}

const unavailableReasons: Record<string, string> = {
  [ScheduleSlotStatus.Closed]: '停止预约',
  [ScheduleSlotStatus.Full]: '约满',
  [ScheduleSlotStatus.Away]: '停诊',
};

function reserveSlot(
  { launch, send }: Service,
  { dUserId, doctorUserId, scheduleConfigId, source }: ScheduleSlot,
) {
  const { app, userId, hospitalNo } = launch;
  const fields = {
    appCode: app,
    doctorId: dUserId,
    doctorUserId,
    hospitalNo,
    scheduleId: scheduleConfigId,
    source,
    userId,
  };
  return send(consultOperations.Savereserve, fields, {
    parse: recordParser({ reserveId: textOf, price: textOf }),
  });
}

/**
 * Stores the reservations made since this service opened, keyed by slot. The platform's slot list can't supply this
 * data, because the list has no prices and may omit reservation IDs.
 */
const reservationStore = defineModel(
  { reservationsBySlot: {} as Readonly<Record<string, Reservation>> },
  (set, get) => ({
    add: (slot: ScheduleSlot, reservation: Reservation) =>
      set({ reservationsBySlot: { ...get().reservationsBySlot, [slotKeyOf(slot)]: reservation } }),
    /** Returns the slot's reservation. The price is empty unless a matching reservation was stored with `add`. */
    get(slot: ScheduleSlot): Reservation {
      const { reserveId } = slot;
      const reservation = get().reservationsBySlot[slotKeyOf(slot)];
      return reservation && (!reserveId || reserveId === reservation.reserveId)
        ? reservation
        : { reserveId, price: '' };
    },
  }),
);
