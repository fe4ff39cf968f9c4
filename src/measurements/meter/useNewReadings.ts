import { useRef, useState } from 'react';
import { createTaskQueue } from '../../trelliskit/rules/turns';
import { useService } from '../../trelliskit/service';
import { type Kind, missingIn } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { requests } from '../requests';
import { useReadings } from './useReadings';

interface Taking {
  /** Handles a new reading. Readings are queued: the next call waits until this one has finished. */
  take(reading: Measurement): Promise<void>;
  /** Called when the meter repeats a reading that this screen has already received. */
  again(): void;
}

/**
 * Calls `taking.take` with each new reading from the meter. Does nothing if `taking` is omitted. The returned ref says
 * whether the meter has been used, even if the measurement failed.
 */
export function useNewReadings(kind: Kind, pid: string, taking?: Taking) {
  const { service, busy, toast } = useService();
  const isUsed = useRef(false);
  const [enqueue] = useState(createTaskQueue);
  const heard = useRef<Measurement[]>([]);
  /**
   * The platform's most recent measurements, loaded when the first reading arrives. Used to detect when the meter
   * resends a saved reading.
   */
  const before = useRef<readonly Measurement[]>(undefined);
  const isNew = async (reading: Measurement) => {
    if (!before.current) {
      const known = await busy(requests[kind.name].latest(service, pid));
      if (known.ok) before.current = known.data ?? [];
    }
    return !isListed(before.current ?? [], reading);
  };
  useReadings(kind.name, reading => {
    if (!taking) return;
    isUsed.current = true;
    const missing = reading ? missingIn(kind, reading) : '测量失败，请重新测量';
    if (!reading || missing) return toast(missing);
    if (isListed(heard.current, reading)) return taking.again();
    heard.current.push(reading);
    enqueue(async () => ((await isNew(reading)) ? taking.take(reading) : toast('这次测量已经保存过')));
  });
  return isUsed;
}
