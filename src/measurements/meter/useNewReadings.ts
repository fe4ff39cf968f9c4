import { useRef, useState } from 'react';
import { createTaskQueue } from '../../trelliskit/rules/taskQueue';
import { useService } from '../../trelliskit/service';
import { type MeasurementKind, missingMessageOf } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { requestsByKind } from '../requests';
import { useMeterReadings } from './useMeterReadings';

interface ReadingHandlers {
  /** Handles a new reading. Readings are queued: the next call waits until this one has finished. */
  onNewReading(reading: Measurement): Promise<void>;
  /** Called when the meter repeats a reading that this screen has already received. */
  onRepeatedReading(): void;
}

/**
 * Calls `handlers.onNewReading` with each new reading from the meter. Does nothing if `handlers` is omitted. The
 * returned ref says whether the meter has been used, even if the measurement failed.
 */
export function useNewReadings(kind: MeasurementKind, pid: string, handlers?: ReadingHandlers) {
  const { service, busy, toast } = useService();
  const hasUsedMeter = useRef(false);
  const [enqueue] = useState(createTaskQueue);
  const receivedReadings = useRef<Measurement[]>([]);
  /**
   * The platform's most recent measurements, loaded when the first reading arrives. Used to detect when the meter
   * resends a saved reading.
   */
  const latestMeasurements = useRef<readonly Measurement[]>(undefined);
  const isNewReading = async (reading: Measurement) => {
    if (!latestMeasurements.current) {
      const result = await busy(requestsByKind[kind.name].loadLatest(service, pid));
      if (result.ok) latestMeasurements.current = result.data ?? [];
    }
    return !isListed(latestMeasurements.current ?? [], reading);
  };
  useMeterReadings(kind.name, reading => {
    if (!handlers) return;
    hasUsedMeter.current = true;
    if (!reading) {
      toast('测量失败，请重新测量');
      return;
    }
    const missingMessage = missingMessageOf(kind, reading);
    if (missingMessage) {
      toast(missingMessage);
      return;
    }
    if (isListed(receivedReadings.current, reading)) {
      handlers.onRepeatedReading();
      return;
    }
    receivedReadings.current.push(reading);
    enqueue(async () => {
      if (await isNewReading(reading)) await handlers.onNewReading(reading);
      else toast('这次测量已经保存过');
    });
  });
  return hasUsedMeter;
}
