import { useRef, useState } from 'react';
import { isSameValue } from '../../trelliskit/rules/json';
import type { Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { pointAt, timeNow } from '../times';

interface Entry {
  /** The form's initial measurement. */
  begun: Measurement;
  /** The unsaved measurements. The form shows the first. */
  left: readonly Measurement[];
  /** The measurements that this form has saved, most recent first. The screen lists them while a meter is in use. */
  saved: readonly Measurement[];
}

function newMeasurement({ values }: Kind): Measurement {
  // The form shows this time and saves it with the measurement, even if the user saves much later.
  const time = timeNow();
  return { time, point: pointAt(time), values: values.map(() => ''), moment: '' };
}

/**
 * Holds the state of the measurement form. The form edits `record` if one is passed, and otherwise adds new
 * measurements. The state is a list of unsaved measurements, because a meter can send several readings.
 */
export function useEntry(kind: Kind, record?: Measurement) {
  const begin = (saved: Entry['saved'] = []): Entry => {
    const begun = record ?? newMeasurement(kind);
    return { begun, left: [begun], saved };
  };
  const [entry, setEntry] = useState(begin);
  const held = useRef(entry);
  const hold = (next: Entry) => {
    held.current = next;
    setEntry(next);
  };
  const isWritten = () => !isSameValue(held.current.left, [held.current.begun]);
  return {
    measurement: entry.left[0] ?? entry.begun,
    saved: entry.saved,
    isWritten: isWritten(),
    change(to: (now: Measurement) => Measurement) {
      const { left, ...others } = held.current;
      hold({ ...others, left: left.map((one, place) => (place ? one : to(one))) });
    },
    /**
     * Updates the time in a blank form to the current time. Has no effect if the form has unsaved changes or is editing
     * an existing `record`.
     */
    renew() {
      if (!isWritten()) hold(begin(held.current.saved));
    },
    /**
     * Shows a meter reading in the form. The other unsaved measurements wait behind the reading, except for blank ones,
     * which are discarded.
     */
    add(reading: Measurement) {
      const { left, ...others } = held.current;
      hold({ ...others, left: [reading, ...left.filter(({ values }) => values.some(Boolean))] });
    },
    /**
     * Moves each measurement for which `isSaved` returns true to the `saved` list. If any unsaved measurements remain,
     * shows the next one and returns true. Otherwise resets the form and returns false.
     */
    goOn(isSaved: (one: Measurement) => boolean): boolean {
      const { left, saved, begun } = held.current;
      const now = [...left.filter(isSaved), ...saved];
      const others = left.filter(one => !isSaved(one));
      hold(others.length ? { begun, left: others, saved: now } : begin(now));
      return others.length > 0;
    },
  };
}
