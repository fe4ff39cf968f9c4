import { useState } from 'react';
import { AppState } from 'react-native';
import { FormPage, NextStep } from '../../trelliskit/form';
import type { Answer } from '../../trelliskit/request';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { SwitchTabs } from '../../trelliskit/views/tabs';
import type { MeasurementEntry } from '..';
import { type Kind, missingIn, valueText } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { MeterPanel, PressureMeter } from '../meter/MeterPanel';
import { useReadings } from '../meter/useReadings';
import { requests, type SavedFrom, settle } from '../requests';
import { hasMeter, Source } from '../rules';
import { clockOf, pointAt, shortDate, timeNow } from '../times';
import { Tips } from './Tips';
import { useUnsaved } from './useUnsaved';
import { ValueForm } from './ValueForm';

/** It is of no time yet: it was measured now, whenever that is, until somebody chooses another time. */
const newMeasurement = ({ values }: Kind): Measurement => ({
  time: '',
  values: values.map(() => ''),
  moment: '',
});
const dated = (one: Measurement, now: string): Measurement =>
  one.time ? one : { ...one, time: now, point: one.point ?? pointAt(now) };

/** Records what was measured, or changes or deletes what was recorded. */
export function EntryPage({ kind, patient, record }: MeasurementEntry & { kind: Kind }) {
  const { service, tell, ask, busy, toast } = useService();
  const open = useOpen();
  const leave = useLeave();
  const [begun] = useState(() => record ?? newMeasurement(kind));
  const unsaved = useUnsaved(kind, begun);
  const { measurement, isWritten, change } = unsaved;
  const [now, setNow] = useState(timeNow);
  useMount(() => {
    const comesBack = AppState.addEventListener('change', state => {
      if (state === 'active') setNow(timeNow());
    });
    return () => comesBack.remove();
  });
  const [tab, setTab] = useState(0);
  useHeader({
    title: record ? `${kind.title}管理` : `记录${kind.title}`,
    subtitle: patient.name,
    loses: isWritten && UNSAVED,
  });
  const { save, remove, latest } = requests[kind.name];

  const finish = async (of: Measurement, answer: Answer<unknown>, done?: string) => {
    if (answer.ok) {
      await settle(service);
      if (done) toast(done);
      if (!unsaved.remove(one => one === of)) return void leave();
      // What is left may have arrived without an answer.
      const known = await busy(latest(service, patient.pid));
      if (known.ok && !unsaved.remove(one => isListed(known.data ?? [], one))) return void leave();
    } else tell(answer);
    setTab(0); // what is still to be saved stands in the form
  };
  const saveOne = async (one: Measurement, from: SavedFrom) => {
    const look = () => open(kind.listPage, { patient });
    const when = `${shortDate(one.time)} ${clockOf(one.time)}`;
    const done = `已保存 ${valueText(kind, one)} ${kind.unit}，${when}`;
    await finish(one, await save(service, patient.pid, one, from, look), done);
  };
  // A record that is being changed isn't the meter's to overwrite.
  useReadings(kind.name, reading => {
    if (record) return;
    const missing = missingIn(kind, reading);
    if (missing) toast(missing);
    else if (unsaved.add(reading)) saveOne(reading, Source.Meter);
    else setTab(0);
  });

  const submit = useSubmit((work: () => Promise<void>) => work());
  const submitForm = () =>
    submit(async () => {
      const missing = missingIn(kind, measurement);
      if (missing) return toast(missing);
      const entered = dated(measurement, timeNow());
      change(one => (one === measurement ? entered : one));
      await saveOne(entered, Source.User);
    });
  const submitRemoval = () =>
    submit(async () => {
      const text = `确定删除这条${kind.title}记录吗？`;
      if ((await ask({ text, buttons: ['取消', '确定'], outside: 0 })) !== 1) return;
      await finish(measurement, await remove(service, record?.id));
    });
  const keep = <NextStep text="保存" press={submitForm} />;
  return (
    <>
      {!record && hasMeter(service, kind.name) && (
        <SwitchTabs names={['手动录入', '智能测量']} chosen={tab} choose={setTab} />
      )}
      {tab === 1 &&
        (kind.name === 'pressure' ? <PressureMeter patient={patient} /> : <MeterPanel of="sugar" />)}
      {tab === 0 && (
        <FormPage
          foot={
            record ? (
              <ButtonRow>
                <Button text="删除" kind="danger" wide press={submitRemoval} />
                {keep}
              </ButtonRow>
            ) : (
              keep
            )
          }
        >
          <ValueForm kind={kind} measurement={dated(measurement, now)} change={change} />
          {!record && <Tips kind={kind.name} />}
        </FormPage>
      )}
    </>
  );
}
