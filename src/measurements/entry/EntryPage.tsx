import { useState } from 'react';
import { FormPage, NextStep } from '../../trelliskit/form';
import { busy, toast } from '../../trelliskit/overlay';
import { type Answer, tell } from '../../trelliskit/request';
import { momentOf, momentText } from '../../trelliskit/rules/dates';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { useSubmit } from '../../trelliskit/session/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { SwitchTabs } from '../../trelliskit/views/tabs';
import type { MeasurementEntry } from '..';
import { type Kind, missingIn } from '../kinds';
import { isListed, type Measurement } from '../measurement';
import { MeterPanel, PressureMeter } from '../meter/MeterPanel';
import { useReadings } from '../meter/useReadings';
import { requests, type SavedFrom, settle } from '../requests';
import { hasMeter, Source } from '../rules';
import { pointAt } from '../times';
import { Tips } from './Tips';
import { useUnsaved } from './useUnsaved';
import { ValueForm } from './ValueForm';

const newMeasurement = ({ values }: Kind): Measurement => {
  const time = momentText(momentOf(new Date()));
  return { time, values: values.map(() => ''), point: pointAt(time), moment: '' };
};

/** Records what was measured, or changes or deletes what was recorded. */
export function EntryPage({ kind, patient, record }: MeasurementEntry & { kind: Kind }) {
  const open = useOpen();
  const leave = useLeave();
  const [begun] = useState(() => record ?? newMeasurement(kind));
  const unsaved = useUnsaved(kind, begun);
  const { measurement, isWritten, change } = unsaved;
  const [tab, setTab] = useState(0);
  useHeader({
    title: record ? `${kind.title}管理` : `记录${kind.title}`,
    loses: isWritten && UNSAVED,
  });
  const { save, remove, latest } = requests[kind.name];

  const finish = async (of: Measurement, answer: Answer<unknown>) => {
    if (answer.ok) {
      await settle();
      if (!unsaved.remove(one => one === of)) return void leave();
      // What is left may have arrived without an answer.
      const known = await busy(latest(patient.pid));
      if (known.ok && !unsaved.remove(one => isListed(known.data ?? [], one))) return void leave();
      toast('测量结果已保存');
    } else tell(answer);
    setTab(0); // what is still to be saved stands in the form
  };
  const saveOne = async (one: Measurement, from: SavedFrom) => {
    const look = () => open(kind.listPage, { patient });
    await finish(one, await save(patient.pid, one, from, look));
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
  const submitForm = () => {
    const missing = missingIn(kind, measurement);
    if (missing) toast(missing);
    else submit(() => saveOne(measurement, Source.User));
  };
  const keep = <NextStep text="保存" press={submitForm} />;
  return (
    <>
      {!record && hasMeter(kind.name) && (
        <SwitchTabs names={['手动录入', '智能测量']} chosen={tab} choose={setTab} />
      )}
      {tab === 1 &&
        (kind.name === 'pressure' ? <PressureMeter patient={patient} /> : <MeterPanel of="sugar" />)}
      {tab === 0 && (
        <FormPage
          foot={
            record ? (
              <ButtonRow>
                <Button
                  text="删除"
                  kind="danger"
                  wide
                  press={() => submit(async () => finish(measurement, await remove(record.id)))}
                />
                {keep}
              </ButtonRow>
            ) : (
              keep
            )
          }
        >
          <ValueForm kind={kind} measurement={measurement} change={change} />
          {!record && <Tips kind={kind.name} />}
        </FormPage>
      )}
    </>
  );
}
