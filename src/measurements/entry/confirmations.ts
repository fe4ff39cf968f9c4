import { numberOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { type MeasurementKind, valueText } from '../kinds';
import type { Measurement } from '../measurement';
import { currentTimeText, defaultDateRange, isInFuture, measuringPointAt, startDateText } from '../times';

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
