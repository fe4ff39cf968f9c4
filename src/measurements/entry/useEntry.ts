import { useRef, useState } from 'react';
import { isSameValue } from '../../trelliskit/rules/json';
import type { Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { pointAt, timeNow } from '../times';

interface Entry {
  /** The form as it was begun. */
  begun: Measurement;
  /** What is still to be saved; the first stands in the form. */
  left: readonly Measurement[];
  /** What has been saved while a meter is in use, the latest first. */
  saved: readonly Measurement[];
}

function newMeasurement({ values }: Kind): Measurement {
  const time = timeNow();
  return { time, point: pointAt(time), values: values.map(() => ''), moment: '' };
}

/** A form for one measurement after the other, each with the time that stands there: the given `record`, or new ones. */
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
    /** Nobody has begun to fill it in: it is of the present time again. */
    renew() {
      if (!isWritten()) hold(begin(held.current.saved));
    },
    /** Puts a reading into the form, before what is still to be saved. */
    add(reading: Measurement) {
      const { left, ...others } = held.current;
      hold({ ...others, left: [reading, ...left.filter(({ values }) => values.some(Boolean))] });
    },
    /** Goes on to what is left, or to a new measurement; tells whether anything is left. */
    goOn(isSaved: (one: Measurement) => boolean): boolean {
      const { left, saved, begun } = held.current;
      const now = [...left.filter(isSaved), ...saved];
      const others = left.filter(one => !isSaved(one));
      hold(others.length ? { begun, left: others, saved: now } : begin(now));
      return others.length > 0;
    },
  };
}
