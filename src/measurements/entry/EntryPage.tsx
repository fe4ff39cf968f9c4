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
import type { MeasurementEntry } from '..';
import { type Kind, valueText } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { MeterPanel, PressureMeter } from '../meter/MeterPanel';
import { useNewReadings } from '../meter/useNewReadings';
import { requests, type SavedFrom, settle } from '../requests';
import { hasMeter, Source } from '../rules';
import { clockOf, isToCome, shortDate } from '../times';
import { isMeant, withRightTime } from './doubts';
import { SavedReadings } from './SavedReadings';
import { Tips } from './Tips';
import { useEntry } from './useEntry';
import { type Filled, ValueForm } from './ValueForm';

/** Shows the form for adding a measurement, or for editing or deleting an existing `record`. */
export function EntryPage({ kind, patient, record, last }: MeasurementEntry & { kind: Kind }) {
  const { service, showError, showDialog, busy, toast } = useService();
  const { pid } = patient;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const { measurement, saved, isWritten, change, renew, add, goOn } = useEntry(kind, record);
  useMount(() => {
    const comesBack = AppState.addEventListener('change', state => {
      if (state === 'active') renew();
    });
    return () => comesBack.remove();
  });
  const errors = useFormErrors<Filled>({ ...measurement.values, time: measurement.time });
  const [tab, setTab] = useState(0);
  useHeader({
    title: record ? `${kind.title}管理` : `记录${kind.title}`,
    subtitle: patient.name,
    leaveWarning: isWritten && UNSAVED,
  });
  const { save, remove, latest } = requests[kind.name];

  const takeReadings = {
    async take(reading: Measurement) {
      const dated = await withRightTime(service, kind, reading);
      add(dated ?? reading);
      if (dated && (await isMeant(service, kind, dated))) await saveOne(dated, Source.Meter);
      else setTab(0);
    },
    again: () => isWritten && setTab(0),
  };
  // Meter readings are ignored while an existing record is being edited.
  const meter = useNewReadings(kind, pid, record ? undefined : takeReadings);
  const finish = async (of: Measurement, result: Result<unknown>, done?: string) => {
    if (!result.ok) {
      showError(result);
      return setTab(0); // shows the form tab, so that the user can try again
    }
    await settle(service);
    toast(done);
    if (!meter.current) return void closeScreen();
    if (!goOn(one => one === of)) return;
    // The form still has unsaved measurements. An earlier request may have saved some of them without getting a
    // response, so mark any that the platform already has as saved.
    const known = await busy(latest(service, pid));
    if (!known.ok || goOn(one => isListed(known.data ?? [], one))) setTab(0);
  };
  const saveOne = async (one: Measurement, from: SavedFrom) => {
    const look = () => navigate(kind.listPage, { patient });
    const when = `${shortDate(one.time)} ${clockOf(one.time)}`;
    const done = `已保存 ${valueText(kind, one)} ${kind.unit}，${when}`;
    await finish(one, await save(service, pid, one, from, look), done);
  };

  const submit = useSubmit((work: () => Promise<void>) => work());
  const submitForm = () =>
    submit(async () => {
      const isWrong = errors.anyIn([
        ...kind.values.map(
          ({ missing = '' }, index) =>
            [`${index}`, !!missing && !measurement.values[index], missing] as const,
        ),
        ['time', measurement.time !== record?.time && isToCome(measurement.time), '测量时间不得超过当前时间'],
      ]);
      if (isWrong) return;
      if (await isMeant(service, kind, measurement)) await saveOne(measurement, Source.User);
    });
  const submitRemoval = () =>
    submit(async () => {
      const text = `确定删除这条${kind.title}记录吗？`;
      if ((await showDialog({ text, buttons: ['取消', '确定'], outsideButton: 0 })) !== 1) return;
      await finish(measurement, await remove(service, record?.id));
    });
  const keep = <SubmitButton text="保存" onPress={submitForm} />;
  const savedReadings = <SavedReadings kind={kind} saved={saved} />;
  return (
    <>
      {!record && hasMeter(service, kind.name) && (
        <SegmentedControl names={['手动录入', '智能测量']} selected={tab} onSelect={setTab} />
      )}
      {tab === 1 &&
        (kind.name === 'pressure' ? (
          <PressureMeter patient={patient}>{savedReadings}</PressureMeter>
        ) : (
          <MeterPanel of="sugar">{savedReadings}</MeterPanel>
        ))}
      {tab === 0 && (
        <FormPage
          footer={
            record ? (
              <ButtonRow>
                <Button text="删除" kind="danger" wide onPress={submitRemoval} />
                {keep}
              </ButtonRow>
            ) : (
              keep
            )
          }
        >
          {savedReadings}
          <ValueForm kind={kind} measurement={measurement} last={last} change={change} faultAt={errors.get} />
          {!record && <Tips kind={kind.name} />}
        </FormPage>
      )}
    </>
  );
}
