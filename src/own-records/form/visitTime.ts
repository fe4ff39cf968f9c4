import { pickDate, pickPeriod } from '../../trelliskit/overlay/wheels';
import { INPATIENT } from '../../trelliskit/rules/visit';
import type { Service } from '../../trelliskit/service';
import type { Draft } from './draft';

type VisitTime = Pick<Draft, 'startDateTime' | 'endDateTime'>;

/**
 * Lets the user pick admission and discharge dates for an inpatient stay, or a single date for other visits. Returns
 * `undefined` if the user cancels.
 */
export async function pickVisitTime(
  service: Service,
  { visitType, startDateTime, endDateTime }: Draft,
): Promise<VisitTime | undefined> {
  if (visitType !== INPATIENT) {
    const day = await pickDate(service, startDateTime, '选择就诊日期');
    return day ? { startDateTime: day, endDateTime: '' } : undefined;
  }
  const initialPeriod = { start: startDateTime, end: endDateTime };
  const stayPeriod = await pickPeriod(service, initialPeriod, ['选择入院日期', '选择出院日期']);
  return stayPeriod && { startDateTime: stayPeriod.start, endDateTime: stayPeriod.end };
}
