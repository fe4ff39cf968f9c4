import { useRef, useState } from 'react';
import { isSameValue } from '../../trelliskit/rules/json';
import { type Kind, missingIn } from '../kinds';
import type { Measurement } from '../measurement';

/** What an entry still has to save; the first stands in the form. A meter may go on reading before that is saved. */
export function useUnsaved(kind: Kind, begun: Measurement) {
  const [all, setAll] = useState<readonly Measurement[]>([begun]);
  const held = useRef(all);
  const read = useRef<Measurement[]>([]);
  const hold = (next: readonly Measurement[]) => {
    held.current = next;
    setAll(next);
  };
  return {
    measurement: all[0] ?? begun,
    isWritten: !isSameValue(all, [begun]),
    change: (to: (now: Measurement) => Measurement) =>
      hold(held.current.map((one, place) => (place ? one : to(one)))),
    /** Takes a reading in place of what is incomplete; not one that the meter has sent before. */
    add(reading: Measurement): boolean {
      if (read.current.some(known => isSameValue(known, reading))) return false;
      read.current.push(reading);
      hold([reading, ...held.current.filter(one => !missingIn(kind, one))]);
      return true;
    },
    /** Takes out what is saved and tells whether anything is left. The last one stays in sight while the form closes. */
    remove(isSaved: (one: Measurement) => boolean): boolean {
      const left = held.current.filter(one => !isSaved(one));
      if (left.length) hold(left);
      return left.length > 0;
    },
  };
}
