import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { numberOf } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import type { KindName } from '../kinds';
import type { Measurement } from '../measurement';
import { connectsMeter } from '../rules';
import { pointAt, timeNow } from '../times';

/** A meter that has failed to measure says 0. */
const measured = (value: string) => (numberOf(value) === 0 ? '' : value);

/** Hears what a meter reads that the host has connected. */
export function useReadings(kind: KindName, take: (reading: Measurement) => void) {
  const service = useService();
  useHostEvent('Bluetooth', ({ height, low, heat, date }) => {
    if (kind === 'pressure' && connectsMeter(service, kind))
      take({ time: date || timeNow(), values: [height, low, heat].map(measured), moment: '' });
  });
  useHostEvent('BluetoothBlood', ({ bloodSugarVal, measuringTime, measuringPoint }) => {
    const time = measuringTime || timeNow();
    const point = numberOf(measuringPoint) ?? pointAt(time);
    if (kind === 'sugar' && connectsMeter(service, kind))
      take({ time, values: [measured(bloodSugarVal)], point, moment: '' });
  });
}
