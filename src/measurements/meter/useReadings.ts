import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { momentOf, momentText } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import type { KindName } from '../kinds';
import type { Measurement } from '../measurement';
import { takesReadings } from '../rules';
import { pointAt } from '../times';

const now = () => momentText(momentOf(new Date()));

/** Hears what a meter reads that the host has connected. */
export function useReadings(kind: KindName, take: (reading: Measurement) => void) {
  useHostEvent('Bluetooth', ({ height, low, heat, date }) => {
    if (kind === 'pressure' && takesReadings(kind))
      take({ time: date || now(), values: [height, low, heat], moment: '' });
  });
  useHostEvent('BluetoothBlood', ({ bloodSugarVal, measuringTime, measuringPoint }) => {
    const time = measuringTime || now();
    const point = numberOf(measuringPoint) ?? pointAt(time);
    if (kind === 'sugar' && takesReadings(kind)) take({ time, values: [bloodSugarVal], point, moment: '' });
  });
}
