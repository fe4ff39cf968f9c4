import { useRef, useState } from 'react';
import { AppState } from 'react-native';
import { isSameValue } from '../../trelliskit/rules/json';
import { useMount } from '../../trelliskit/service/hooks';
import type { MeasurementKind } from '../kinds';
import type { Measurement } from '../measurement';
import { currentTimeText, measuringPointAt } from '../times';

interface QueueState {
  /** The form's initial measurement. */
  initialMeasurement: Measurement;
  /** The unsaved measurements. The form shows the first. */
  unsavedMeasurements: readonly Measurement[];
  /** The measurements that this form has saved, most recent first. The screen lists them while a meter is in use. */
  savedMeasurements: readonly Measurement[];
}

function createMeasurement({ fields }: MeasurementKind): Measurement {
  // The form shows this time and saves it with the measurement, even if the user saves much later.
  const time = currentTimeText();
  return { time, measuringPoint: measuringPointAt(time), values: fields.map(() => ''), periodText: '' };
}

/**
 * Holds the state of the measurement form. Pass `record` to edit an existing measurement.
 * A meter can send several readings, so the form keeps a queue of unsaved measurements.
 */
export function useMeasurementQueue(kind: MeasurementKind, record?: Measurement) {
  const createQueue = (savedMeasurements: QueueState['savedMeasurements'] = []): QueueState => {
    const initialMeasurement = record ?? createMeasurement(kind);
    return { initialMeasurement, unsavedMeasurements: [initialMeasurement], savedMeasurements };
  };
  const [queueState, setQueue] = useState(createQueue);
  const latestQueue = useRef(queueState);
  const updateQueue = (newQueue: QueueState) => {
    latestQueue.current = newQueue;
    setQueue(newQueue);
  };
  const hasUnsavedChanges = () =>
    !isSameValue(latestQueue.current.unsavedMeasurements, [latestQueue.current.initialMeasurement]);
  // When the user returns to the app, set the time of a new measurement to now, unless the form has unsaved changes.
  useMount(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active' && !hasUnsavedChanges())
        updateQueue(createQueue(latestQueue.current.savedMeasurements));
    });
    return () => subscription.remove();
  });
  return {
    measurement: queueState.unsavedMeasurements[0] ?? queueState.initialMeasurement,
    savedMeasurements: queueState.savedMeasurements,
    hasUnsavedChanges: hasUnsavedChanges(),
    changeMeasurement(updater: (previous: Measurement) => Measurement) {
      const { unsavedMeasurements, ...rest } = latestQueue.current;
      updateQueue({
        ...rest,
        unsavedMeasurements: unsavedMeasurements.map((measurement, index) =>
          index ? measurement : updater(measurement),
        ),
      });
    },
    /**
     * Shows a meter reading in the form by putting it first in the queue of unsaved measurements. Removes blank
     * measurements from the queue.
     */
    addReading(reading: Measurement) {
      const { unsavedMeasurements, ...rest } = latestQueue.current;
      updateQueue({
        ...rest,
        unsavedMeasurements: [reading, ...unsavedMeasurements.filter(({ values }) => values.some(Boolean))],
      });
    },
    /**
     * Moves the measurements that match `isSaved` to the `savedMeasurements` list. The form then shows the next unsaved
     * measurement, or resets if there is none. Returns whether any unsaved measurements remain.
     */
    markSaved(isSaved: (measurement: Measurement) => boolean): boolean {
      const { unsavedMeasurements, savedMeasurements, initialMeasurement } = latestQueue.current;
      const allSavedMeasurements = [...unsavedMeasurements.filter(isSaved), ...savedMeasurements];
      const remainingMeasurements = unsavedMeasurements.filter(measurement => !isSaved(measurement));
      const hasRemaining = remainingMeasurements.length > 0;
      if (hasRemaining) {
        updateQueue({
          initialMeasurement,
          unsavedMeasurements: remainingMeasurements,
          savedMeasurements: allSavedMeasurements,
        });
      } else updateQueue(createQueue(allSavedMeasurements));
      return hasRemaining;
    },
  };
}
