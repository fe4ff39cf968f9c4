import { Heading } from '../../trelliskit/views/facts';
import type { Kind } from '../kinds';
import { DayCard } from '../list/DayCard';
import { byDay, type Measurement } from '../measurement';

/** Lists the measurements just saved on the entry screen. That screen stays open after a save if a meter is in use. */
export const SavedReadings = ({ kind, saved }: { kind: Kind; saved: readonly Measurement[] }) =>
  saved.length > 0 && (
    <>
      <Heading text="已保存" between />
      {byDay(saved).map(day => (
        <DayCard key={day.date} kind={kind} day={day} />
      ))}
    </>
  );
