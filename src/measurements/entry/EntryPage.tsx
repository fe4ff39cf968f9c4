import { useState } from 'react';
import { FormPage, NextStep } from '../../trelliskit/form';
import { host } from '../../trelliskit/host';
import { busy, toast } from '../../trelliskit/overlay';
import { type Answer, tell } from '../../trelliskit/request';
import { momentOf, momentText } from '../../trelliskit/rules/dates';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLeave } from '../../trelliskit/screens/navigation';
import { Button, ButtonRow } from '../../trelliskit/views';
import { SwitchTabs } from '../../trelliskit/views/tabs';
import type { MeasurementEntry } from '..';
import type { Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { MeterPanel, PressureMeter } from '../meter/MeterPanel';
import { useReadings } from '../meter/useReadings';
import { requests, settled } from '../requests';
import { hasMeter, Source } from '../rules';
import { pointAt } from '../times';
import { Tips } from './Tips';
import { ValueForm } from './ValueForm';

const newMeasurement = ({ values }: Kind): Measurement => {
  const time = momentText(momentOf(new Date()));
  return { time, values: values.map(() => ''), point: pointAt(time), moment: '' };
};

/** Records what was measured, or changes or deletes what was recorded. */
export function EntryPage({ kind, patient, record }: MeasurementEntry & { kind: Kind }) {
  useHeader({ title: record ? `${kind.title}管理` : `记录${kind.title}` });
  const leave = useLeave();
  const [measurement, change] = useState(() => record ?? newMeasurement(kind));
  const [tab, setTab] = useState(0);
  const { save, remove } = requests[kind.name];

  const submit = useSubmit(async (send: () => Promise<Answer<unknown>>) => {
    const answer = await busy(settled(send()));
    if (!answer.ok) {
      setTab(0); // what the meter has read stands in the form, to be sent again
      return tell(answer, '出错了，请稍候重试');
    }
    host.emit('measurementsChanged', kind.name);
    leave();
  });
  const submitComplete = (complete: Measurement, source: typeof Source.User | typeof Source.Meter) => {
    const missing = kind.values.find((value, index) => value.missing && !complete.values[index]);
    if (missing) return toast(missing.missing);
    submit(() => {
      change(complete);
      return save(patient.pid, complete, source);
    });
  };
  // A record that is being changed isn't the meter's to overwrite.
  useReadings(kind.name, reading => {
    if (!record) submitComplete(reading, Source.Meter);
  });

  const keep = <NextStep text="保存" press={() => submitComplete(measurement, Source.User)} />;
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
                <Button text="删除" kind="danger" wide press={() => submit(() => remove(record.id))} />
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
