import { Heading } from '../../trelliskit/views/facts';
import type { MeasurementKind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { groupByDay, type Measurement } from '../measurement';

/**
 * Lists the measurements saved since the entry screen opened. While a measuring device is in use, the screen stays open
 * after each save, so the user needs to see what has been saved.
 */
export const SavedReadings = ({
  kind,
  measurements,
}: {
  kind: MeasurementKind;
  measurements: readonly Measurement[];
}) =>
  measurements.length > 0 && (
    <>
      <Heading text="已保存" betweenCards />
      {groupByDay(measurements).map(day => (
        <DayCard key={day.date} kind={kind} day={day} />
      ))}
    </>
  );
