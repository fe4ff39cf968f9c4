import { useState } from 'react';
import { SelectableRow } from '../../trelliskit/form';
import { fieldsOf, listParser, textOf } from '../../trelliskit/rules/json';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, Notice, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { measurementOperations } from '../operations';
import { canSendHealthRecords } from '../rules';

/**
 * Parses the health records. Keeps every field, not just the displayed `name`, because the chosen records are passed
 * whole to `callBack`.
 */
const parseHealthRecords = listParser(raw => ({ ...fieldsOf(raw), name: textOf(fieldsOf(raw).name) }));
export type HealthRecordItem = ReturnType<typeof parseHealthRecords>[number];

/**
 * Lists the kinds of a patient's health records, such as blood pressure. Patients choose which kinds to share; doctors
 * and nurses can only view the list.
 */
export function HealthRecordsList({ route }: ScreenProps<'HealthRecordsList'>) {
  const { service, launch, launchText, call, toast } = useService();
  const { pid = launchText('pid'), callBack } = route.params ?? {};
  const closeScreen = useCloseScreen();
  /** The ticked records. Reloading the list replaces its records, which clears the ticks. */
  const [tickedRecords, setTickedRecords] = useState<readonly HealthRecordItem[]>([]);
  const records = useLoad(() => {
    const { app: appCode, hospitalNo, userId: pUserId } = launch;
    return call(
      measurementOperations.HealthRecord,
      { appCode, hospitalNo, pUserId, pid },
      { parse: parseHealthRecords },
    );
  }, [pid]);
  const confirmSelection = () => {
    const selectedRecords = records.data?.filter(record => tickedRecords.includes(record)) ?? [];
    if (!selectedRecords.length) {
      toast('请选择健康记录');
      return;
    }
    if (closeScreen()) callBack?.(selectedRecords.map(record => ({ ...record, selected: true })));
    else closeOrReturnToPush(service);
  };
  const canSend = canSendHealthRecords(service);
  useHeader({
    title: '健康记录',
    rightButton: canSend ? ['确定', confirmSelection] : undefined,
    isRightButtonBold: true,
  });
  const toggleRecord = (record: HealthRecordItem) =>
    setTickedRecords(
      tickedRecords.includes(record)
        ? tickedRecords.filter(tickedRecord => tickedRecord !== record)
        : [...tickedRecords, record],
    );
  return (
    <>
      <Notice>发送后，医护可查看您最新编辑的健康记录信息，此数据仅供参考!</Notice>
      <Loaded load={records} emptyView={<EmptyView title="暂无健康记录信息" />}>
        {loadedRecords => (
          <ScrollPage load={records}>
            {loadedRecords.map(record => (
              <Card key={record.name}>
                {canSend ? (
                  <SelectableRow
                    isCheckbox
                    text={record.name}
                    selected={tickedRecords.includes(record)}
                    onSelect={() => toggleRecord(record)}
                  />
                ) : (
                  <Text>{record.name}</Text>
                )}
              </Card>
            ))}
          </ScrollPage>
        )}
      </Loaded>
    </>
  );
}
