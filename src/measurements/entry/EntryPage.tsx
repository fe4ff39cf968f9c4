import { useState } from 'react';
import { AppState } from 'react-native';
import { FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import type { Result } from '../../trelliskit/request';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { SegmentedControl } from '../../trelliskit/views/tabs';
import type { MeasurementEntryParams } from '..';
import { type Kind, valueText } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { MeterPanel, PressureMeter } from '../meter/MeterPanel';
import { useNewReadings } from '../meter/useNewReadings';
import { type EntrySource, requests, waitForUpdate } from '../requests';
import { hasMeter, Source } from '../rules';
import { isInFuture, shortDate, timeOfDay } from '../times';
import { confirmTime, confirmValues } from './confirmations';
import { SavedReadings } from './SavedReadings';
import { Tips } from './Tips';
import { useMeasurementQueue } from './useMeasurementQueue';
import { type FieldKey, ValueForm } from './ValueForm';

/** Shows the form for adding a measurement, or for editing or deleting an existing `record`. */
export function EntryPage({ kind, patient, record, last }: MeasurementEntryParams & { kind: Kind }) {
  const { service, showError, showDialog, busy, toast } = useService();
  const { pid } = patient;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const {
    measurement,
    savedMeasurements,
    hasUnsavedChanges,
    changeMeasurement,
    refreshTime,
    addReading,
    markSaved,
  } = useMeasurementQueue(kind, record);
  useMount(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') refreshTime();
    });
    return () => subscription.remove();
  });
  const errors = useFormErrors<FieldKey>({ ...measurement.values, time: measurement.time });
  const [tab, setTab] = useState(0);
  useHeader({
    title: record ? `${kind.title}管理` : `记录${kind.title}`,
    subtitle: patient.name,
    leaveWarning: hasUnsavedChanges && UNSAVED,
  });
  const { save, remove, loadLatest } = requests[kind.name];

  const readingHandlers = {
    async onNewReading(reading: Measurement) {
      const confirmedReading = await confirmTime(service, kind, reading);
      addReading(confirmedReading ?? reading);
      if (confirmedReading && (await confirmValues(service, kind, confirmedReading)))
        await saveMeasurement(confirmedReading, Source.Meter);
      else setTab(0);
    },
    onRepeatedReading: () => hasUnsavedChanges && setTab(0),
  };
  // Meter readings are ignored while an existing record is being edited.
  const isMeterUsed = useNewReadings(kind, pid, record ? undefined : readingHandlers);
  const finishSubmit = async (
    submittedMeasurement: Measurement,
    result: Result<unknown>,
    successText?: string,
  ) => {
    if (!result.ok) {
      showError(result);
      return setTab(0); // shows the form tab, so that the user can try again
    }
    await waitForUpdate(service);
    toast(successText);
    if (!isMeterUsed.current) return void closeScreen();
    if (!markSaved(unsavedMeasurement => unsavedMeasurement === submittedMeasurement)) return;
    // The form still has unsaved measurements. An earlier request may have saved some of them without getting a
    // response, so mark any that the platform already has as saved.
    const latestResult = await busy(loadLatest(service, pid));
    if (
      !latestResult.ok ||
      markSaved(unsavedMeasurement => isListed(latestResult.data ?? [], unsavedMeasurement))
    )
      setTab(0);
  };
  const saveMeasurement = async (submittedMeasurement: Measurement, source: EntrySource) => {
    const openList = () => navigate(kind.listPage, { patient });
    const timeText = `${shortDate(submittedMeasurement.time)} ${timeOfDay(submittedMeasurement.time)}`;
    const successText = `已保存 ${valueText(kind, submittedMeasurement)} ${kind.unit}，${timeText}`;
    await finishSubmit(
      submittedMeasurement,
      await save(service, pid, submittedMeasurement, source, openList),
      successText,
    );
  };

  const submit = useSubmit((task: () => Promise<void>) => task());
  const submitForm = () =>
    submit(async () => {
      const hasErrors = errors.anyIn([
        ...kind.fields.map(
          ({ missingMessage = '' }, index) =>
            [`${index}`, !!missingMessage && !measurement.values[index], missingMessage] as const,
        ),
        [
          'time',
          measurement.time !== record?.time && isInFuture(measurement.time),
          '测量时间不得超过当前时间',
        ],
      ]);
      if (hasErrors) return;
      if (await confirmValues(service, kind, measurement)) await saveMeasurement(measurement, Source.User);
    });
  const deleteRecord = () =>
    submit(async () => {
      const text = `确定删除这条${kind.title}记录吗？`;
      if ((await showDialog({ text, buttons: ['取消', '确定'], outsideButton: 0 })) !== 1) return;
      await finishSubmit(measurement, await remove(service, record?.id));
    });
  const saveButton = <SubmitButton text="保存" onPress={submitForm} />;
  const savedReadings = <SavedReadings kind={kind} measurements={savedMeasurements} />;
  return (
    <>
      {!record && hasMeter(service, kind.name) && (
        <SegmentedControl names={['手动录入', '智能测量']} selected={tab} onSelect={setTab} />
      )}
      {tab === 1 &&
        (kind.name === 'pressure' ? (
          <PressureMeter patient={patient}>{savedReadings}</PressureMeter>
        ) : (
          <MeterPanel kind="sugar">{savedReadings}</MeterPanel>
        ))}
      {tab === 0 && (
        <FormPage
          footer={
            record ? (
              <ButtonRow>
                <Button text="删除" kind="danger" wide onPress={deleteRecord} />
                {saveButton}
              </ButtonRow>
            ) : (
              saveButton
            )
          }
        >
          {savedReadings}
          <ValueForm
            kind={kind}
            measurement={measurement}
            last={last}
            onChange={changeMeasurement}
            getError={errors.get}
          />
          {!record && <Tips kind={kind.name} />}
        </FormPage>
      )}
    </>
  );
}
