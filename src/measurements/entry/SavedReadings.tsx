import { Heading } from '../../trelliskit/views/facts';
import type { Kind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { byDay, type Measurement } from '../measurement';

/**
 * Lists the measurements saved since the entry screen opened. While a measuring device is in use, the screen stays open
 * after each save, so the user needs to see what has been saved.
 */
export const SavedReadings = ({ kind, saved }: { kind: Kind; saved: readonly Measurement[] }) =>
  saved.length > 0 && (
    <>
      <Heading text="已保存" betweenCards />
      {byDay(saved).map(day => (
        <DayCard key={day.date} kind={kind} day={day} />
      ))}
    </>
  );
