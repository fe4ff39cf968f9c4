import { FormPage, SubmitButton } from '../../trelliskit/form';
import { useHeader } from '../../trelliskit/screens/header';
import { useRepeatedUsageReport } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button, ButtonRow } from '../../trelliskit/views';
import { SegmentedControl } from '../../trelliskit/views/tabs';
import type { MeasurementEntryParams } from '..';
import type { MeasurementKind } from '../kinds';
import { BluetoothMeterPanel, PressureMeterPanel } from '../meter/BluetoothMeterPanel';
import { hasMeter } from '../rules';
import { Tips } from './Tips';
import { EntryTab, useMeasurementEntry } from './useMeasurementEntry';
import { ValueForm } from './ValueForm';

/** Shows the form for adding a measurement, or for editing or deleting an existing `record`. */
export function EntryPage({ kind, patient, record }: MeasurementEntryParams & { kind: MeasurementKind }) {
  const service = useService();
  const { measurement, setMeasurement, tab, setTab, getError, saveForm, deleteRecord } = useMeasurementEntry({
    kind,
    patient,
    record,
  });
  useHeader({ title: record ? `${kind.title}管理` : `记录${kind.title}`, subtitle: patient.name });
  useRepeatedUsageReport(tab);
  const saveButton = <SubmitButton text="保存" onPress={saveForm} />;
  return (
    <>
      {!record && hasMeter(service, kind.name) && (
        <SegmentedControl labels={['手动录入', '智能测量']} selectedIndex={tab} onSelect={setTab} />
      )}
      {tab === EntryTab.Meter &&
        (kind.name === 'pressure' ? (
          <PressureMeterPanel patient={patient} />
        ) : (
          <BluetoothMeterPanel kind="sugar" />
        ))}
      {tab === EntryTab.Form && (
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
          <ValueForm kind={kind} measurement={measurement} onChange={setMeasurement} getError={getError} />
          {!record && <Tips kind={kind.name} />}
        </FormPage>
      )}
    </>
  );
}
