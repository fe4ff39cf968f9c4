import { useState } from 'react';
import { useFormErrors, type ValidationCheck } from '../../trelliskit/form';
import { isSameValue } from '../../trelliskit/rules/json';
import { useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useLatestCallback, useSubmit } from '../../trelliskit/service/hooks';
import type { MeasurementEntryParams } from '..';
import { type MeasurementKind, missingMessageOf } from '../kinds';
import type { Measurement } from '../measurement';
import { useMeterReadings } from '../meter/useMeterReadings';
import { type EntrySource, pauseAfterWrite, requestsByKind } from '../requests';
import { MeasurementSource } from '../rules';
import { currentTimeText, measuringPointAt } from '../times';
import { confirmReading, hasFailedToSave, savedMeasurementStore } from './savedMeasurements';
import type { FieldKey } from './ValueForm';

/** The tabs of the entry screen: the form, and the panel for measuring with a meter. */
export const EntryTab = { Form: 0, Meter: 1 } as const;

function createMeasurement({ fields }: MeasurementKind): Measurement {
  const time = currentTimeText();
  return { time, measuringPoint: measuringPointAt(time), values: fields.map(() => ''), periodText: '' };
}

/** Holds the entry screen's state, and saves or deletes the measurement. Saves the meter's readings automatically. */
export function useMeasurementEntry({
  kind,
  patient,
  record,
}: MeasurementEntryParams & { kind: MeasurementKind }) {
  const { service, showError, toast } = useService();
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const [measurement, setMeasurement] = useState(() => record ?? createMeasurement(kind));
  const errors = useFormErrors<FieldKey>({ ...measurement.values });
  const [tab, setTab] = useState<number>(EntryTab.Form);
  const { save, remove } = requestsByKind[kind.name];

  const showInForm = (newMeasurement: Measurement) => {
    setMeasurement(newMeasurement);
    setTab(EntryTab.Form);
  };
  // If another reading has arrived in the meantime, the screen stays open until that reading is saved.
  const closeAfterSaving = useLatestCallback((savedMeasurement: Measurement) => {
    if (isSameValue(savedMeasurement, measurement)) closeScreen();
  });
  const saveMeasurement = async (newMeasurement: Measurement, source: EntrySource) => {
    const { setStatus } = savedMeasurementStore.actionsFor(service);
    setStatus(newMeasurement, patient, 'saved');
    const openList = () => navigate(kind.listPage, { patient });
    const result = await save(service, patient.pid, newMeasurement, source, openList);
    if (!result.ok) {
      setStatus(newMeasurement, patient, 'failed');
      showError(result);
      showInForm(newMeasurement); // so that the user can try again
      return;
    }
    await pauseAfterWrite(service);
    closeAfterSaving(newMeasurement);
  };

  useMeterReadings(kind.name, async reading => {
    const missingMessage = missingMessageOf(kind, reading);
    if (missingMessage) return toast(missingMessage);
    // Leave it to the user to overwrite an existing record, or to save a reading again after a failure.
    if (record || hasFailedToSave(service, patient, reading))
      return showInForm({ ...measurement, ...reading });
    if (!(await confirmReading(service, kind, patient, reading))) return;
    setMeasurement(reading);
    // A blood pressure counts as measured by the meter only if the meter's tab is open.
    const isManual = kind.name === 'pressure' && tab === EntryTab.Form;
    await saveMeasurement(reading, isManual ? MeasurementSource.User : MeasurementSource.Meter);
  });

  const submit = useSubmit((task: () => Promise<void>) => task());
  const saveForm = () =>
    submit(async () => {
      const checks = kind.fields.map(
        ({ missingMessage = '' }, index): ValidationCheck<FieldKey> => [
          `${index}`,
          !!missingMessage && !measurement.values[index],
          missingMessage,
        ],
      );
      if (!errors.showAny(checks)) await saveMeasurement(measurement, MeasurementSource.User);
    });
  const deleteRecord = () =>
    submit(async () => {
      const result = await remove(service, record?.id);
      if (!result.ok) return showError(result);
      if (record) savedMeasurementStore.actionsFor(service).setStatus(record, patient);
      await pauseAfterWrite(service);
      closeScreen();
    });

  return { measurement, setMeasurement, tab, setTab, getError: errors.get, saveForm, deleteRecord };
}
