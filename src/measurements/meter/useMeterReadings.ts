import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { parseTime } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import type { MeasurementKindName } from '../kinds';
import type { Measurement } from '../measurement';
import { hasBluetoothMeter } from '../rules';
import { currentTimeText, measuringPointAt } from '../times';

/** The meter may send no valid time. The reading then counts as taken now. */
const readingTimeOf = (meterTime: string) => (parseTime(meterTime) ? meterTime : currentTimeText());

/** Returns a value as the meter sent it, or an empty string for 0, which means that nothing was measured. */
const readingValueOf = (meterValue: string) => (numberOf(meterValue) === 0 ? '' : meterValue);

/**
 * Calls `onReading` with each reading from the host's Bluetooth meter. Does nothing if the edition doesn't support a
 * meter of this `kind`.
 */
export function useMeterReadings(kind: MeasurementKindName, onReading: (reading: Measurement) => void) {
  const service = useService();
  useHostEvent('Bluetooth', ({ height, low, heat, date }) => {
    if (kind !== 'pressure' || !hasBluetoothMeter(service, kind)) return;
    onReading({ time: readingTimeOf(date), values: [height, low, heat].map(readingValueOf), periodText: '' });
  });
  useHostEvent('BluetoothBlood', ({ bloodSugarVal, measuringTime, measuringPoint }) => {
    if (kind !== 'sugar' || !hasBluetoothMeter(service, kind)) return;
    const time = readingTimeOf(measuringTime);
    const point = numberOf(measuringPoint) ?? measuringPointAt(time);
    onReading({ time, values: [readingValueOf(bloodSugarVal)], measuringPoint: point, periodText: '' });
  });
}
