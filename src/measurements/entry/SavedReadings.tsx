import { Heading } from '../../trelliskit/views/facts';
import type { Kind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { byDay, type Measurement } from '../measurement';

/**
 * Lists the measurements that the user has saved since opening the entry screen. The list is needed because the screen
 * stays open after a save while a measuring device is in use.
 */
export const SavedReadings = ({ kind, saved }: { kind: Kind; saved: readonly Measurement[] }) =>
  saved.length > 0 && (
    <>
      <Heading text="已保存" between />
      {byDay(saved).map(day => (
        <DayCard key={day.date} kind={kind} day={day} />
      ))}
    </>
  );
