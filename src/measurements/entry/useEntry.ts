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
  /** The measurements that have already been saved, most recent first. The list is used only with a meter. */
  saved: readonly Measurement[];
}

function newMeasurement({ values }: Kind): Measurement {
  const time = timeNow();
  return { time, point: pointAt(time), values: values.map(() => ''), moment: '' };
}

/**
 * Holds the entry form's state: the `record` being edited, or the unsaved new measurements (a meter can send several).
 * Each measurement keeps the time shown in the form, even if it is saved later.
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
    /** Resets the form if the user hasn't changed it, so that a new measurement shows the current time. */
    renew() {
      if (!isWritten()) hold(begin(held.current.saved));
    },
    /** Shows a meter reading in the form, ahead of the other unsaved measurements. */
    add(reading: Measurement) {
      const { left, ...others } = held.current;
      hold({ ...others, left: [reading, ...left.filter(({ values }) => values.some(Boolean))] });
    },
    /**
     * Marks the measurements that satisfy `isSaved` as saved. The form then shows the next unsaved measurement, or is
     * reset. Returns whether any unsaved measurements remain.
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
