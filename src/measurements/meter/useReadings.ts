import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { parseTime, withoutSeconds } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import type { KindName } from '../kinds';
import type { Measurement } from '../measurement';
import { connectsMeter } from '../rules';
import { pointAt, timeNow } from '../times';

/** Formats the meter's time, e.g. "2026-12-20 08:05". Uses the current time if the meter sent no valid time. */
const timeOf = (sent: string) => (parseTime(sent) ? withoutSeconds(sent) : timeNow());

/** Returns whether a value is 0. A meter sends 0 for a value that it failed to measure. */
const isNone = (value: string) => numberOf(value) === 0;

/**
 * Calls `take` with each reading from the host's Bluetooth meter. Passes `undefined` if a measurement failed. Does
 * nothing if the edition doesn't support a meter of this `kind`.
 */
export function useReadings(kind: KindName, take: (reading?: Measurement) => void) {
  const service = useService();
  useHostEvent('Bluetooth', ({ height, low, heat, date }) => {
    if (kind !== 'pressure' || !connectsMeter(service, kind)) return;
    const values = [height, low, isNone(heat) ? '' : heat];
    take(values.some(isNone) ? undefined : { time: timeOf(date), values, moment: '' });
  });
  useHostEvent('BluetoothBlood', ({ bloodSugarVal, measuringTime, measuringPoint }) => {
    if (kind !== 'sugar' || !connectsMeter(service, kind)) return;
    const time = timeOf(measuringTime);
    const point = numberOf(measuringPoint) ?? pointAt(time);
    take(isNone(bloodSugarVal) ? undefined : { time, values: [bloodSugarVal], point, moment: '' });
  });
}
