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
 * Holds the state of the measurement form. Pass `record` to edit an existing measurement.
 * A meter can send several readings, so the form keeps a queue of unsaved measurements.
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
      hold({ ...others, left: left.map((one, index) => (index ? one : to(one))) });
    },
    /** Sets the time of a new measurement to now. Does nothing if the form has unsaved changes. */
    renew() {
      if (!isWritten()) hold(begin(held.current.saved));
    },
    /**
     * Shows a meter reading in the form by putting it first in the queue of unsaved measurements. Removes blank
     * measurements from the queue.
     */
    add(reading: Measurement) {
      const { left, ...others } = held.current;
      hold({ ...others, left: [reading, ...left.filter(({ values }) => values.some(Boolean))] });
    },
    /**
     * Moves the measurements that match `isSaved` to the `saved` list. The form then shows the next unsaved
     * measurement, or resets if there is none. Returns whether any unsaved measurements remain.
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
