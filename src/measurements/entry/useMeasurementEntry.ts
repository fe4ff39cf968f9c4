import { useState } from 'react';
import { useFormErrors, type ValidationCheck } from '../../trelliskit/form';
import type { Result } from '../../trelliskit/request';
import { useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import type { MeasurementEntryParams } from '..';
import { type MeasurementKind, valueText } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { useNewReadings } from '../meter/useNewReadings';
import { type EntrySource, pauseAfterWrite, requestsByKind } from '../requests';
import { MeasurementSource } from '../rules';
import { isInFuture, shortDateText, timeOfDay } from '../times';
import { confirmOrCorrectTime, confirmOwner, confirmValues } from './confirmations';
import { useMeasurementQueue } from './useMeasurementQueue';
import type { FieldKey } from './ValueForm';

/** The tabs of the entry screen: the form, and the panel for measuring with a meter. */
export const EntryTab = { Form: 0, Meter: 1 } as const;

/** Holds the entry screen's state, and saves or deletes the measurement. Saves the meter's readings automatically. */
export function useMeasurementEntry({
  kind,
  patient,
  record,
}: MeasurementEntryParams & { kind: MeasurementKind }) {
  const { service, showError, showDialog, busy, toast } = useService();
  const { pid } = patient;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const queue = useMeasurementQueue(kind, record);
  const { measurement, hasUnsavedChanges, addReading, markSaved } = queue;
  const errors = useFormErrors<FieldKey>({ ...measurement.values, time: measurement.time });
  const [tab, setTab] = useState<number>(EntryTab.Form);
  const { save, remove, loadLatest } = requestsByKind[kind.name];

  const readingHandlers = {
    async onNewReading(reading: Measurement) {
      if (!(await confirmOwner(service, kind, patient, reading))) return;
      const confirmedReading = await confirmOrCorrectTime(service, kind, reading);
      addReading(confirmedReading ?? reading);
      if (confirmedReading && (await confirmValues(service, kind, confirmedReading)))
        await saveMeasurement(confirmedReading, MeasurementSource.Meter);
      else setTab(EntryTab.Form);
    },
    onRepeatedReading() {
      if (hasUnsavedChanges) setTab(EntryTab.Form);
    },
  };
  // Meter readings are ignored while an existing record is being edited.
  const hasUsedMeter = useNewReadings(kind, pid, record ? undefined : readingHandlers);

  const submit = useSubmit((task: () => Promise<void>) => task());
  const saveForm = () =>
    submit(async () => {
      const valueChecks = kind.fields.map(
        ({ missingMessage = '' }, index): ValidationCheck<FieldKey> => [
          `${index}`,
          !!missingMessage && !measurement.values[index],
          missingMessage,
        ],
      );
      const isTimeInvalid = measurement.time !== record?.time && isInFuture(measurement.time);
      if (errors.showAny([...valueChecks, ['time', isTimeInvalid, '测量时间不得超过当前时间']])) return;
      if (await confirmValues(service, kind, measurement))
        await saveMeasurement(measurement, MeasurementSource.User);
    });
  const deleteRecord = () =>
    submit(async () => {
      const text = `确定删除这条${kind.title}记录吗？`;
      if ((await showDialog({ text, buttons: ['取消', '确定'], outsidePressButtonIndex: 0 })) !== 1) return;
      await finishSubmit(measurement, await remove(service, record?.id));
    });

  const saveMeasurement = async (submittedMeasurement: Measurement, source: EntrySource) => {
    const openList = () => navigate(kind.listPage, { patient });
    const timeText = `${shortDateText(submittedMeasurement.time)} ${timeOfDay(submittedMeasurement.time)}`;
    const successText = `已保存 ${valueText(kind, submittedMeasurement)} ${kind.unit}，${timeText}`;
    const result = await save(service, pid, submittedMeasurement, source, openList);
    await finishSubmit(submittedMeasurement, result, successText);
  };

  /** Shows the outcome of a request. After a success, closes the screen unless a meter has been used. */
  const finishSubmit = async (
    submittedMeasurement: Measurement,
    result: Result<unknown>,
    successText?: string,
  ) => {
    if (!result.ok) {
      showError(result);
      setTab(EntryTab.Form); // so that the user can try again
      return;
    }
    await pauseAfterWrite(service);
    toast(successText);
    if (!hasUsedMeter.current) {
      closeScreen();
      return;
    }
    let hasUnsavedMeasurements = markSaved(unsavedMeasurement => unsavedMeasurement === submittedMeasurement);
    if (!hasUnsavedMeasurements) return;
    // The form still has unsaved measurements. An earlier request may have saved some of them without getting a
    // response, so mark any that the platform already has as saved.
    const latestResult = await busy(loadLatest(service, pid));
    if (latestResult.ok)
      hasUnsavedMeasurements = markSaved(unsavedMeasurement =>
        isListed(latestResult.data ?? [], unsavedMeasurement),
      );
    if (hasUnsavedMeasurements) setTab(EntryTab.Form);
  };

  return { ...queue, tab, setTab, getError: errors.get, saveForm, deleteRecord };
}
