import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { readTime, toTheMinute } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import type { KindName } from '../kinds';
import type { Measurement } from '../measurement';
import { connectsMeter } from '../rules';
import { pointAt, timeNow } from '../times';

/** As "2026-12-20 08:05"; now when it says none. */
const timeOf = (sent: string) => (readTime(sent) ? toTheMinute(sent) : timeNow());

/** A meter that has failed to measure says 0. */
const isNone = (value: string) => numberOf(value) === 0;

/** Hears what a meter reads that the host has connected; nothing when it has failed to measure. */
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
