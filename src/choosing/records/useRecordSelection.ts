import { useEffect, useState } from 'react';
import { sendSelection } from '../../reports';
import { isSameValue } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';

/**
 * The limit for the ticks in one list. It doesn't apply in the report viewer, which sends one report at a time
 * (`useReportHeader`).
 */
const MAX_SELECTED = 2;

const messages = {
  visiteRecord: { tooMany: `最多只能选择${MAX_SELECTED}条就诊记录`, none: '请选择一个或多个就诊记录' },
  reportRecord: { tooMany: `最多只能选择${MAX_SELECTED}个就诊报告`, none: '请选择一个或多个报告' },
};

/**
 * Tracks which visits or reports the user has ticked. The returned `sendRecords` passes the chosen records to the form
 * that requested them. The user must choose at least one record, and at most `MAX_SELECTED`. The ticks are cleared when
 * the list loads from its first page (`isListRestarting`), for example after a filter change.
 */
export function useRecordSelection<T extends object>(
  type: keyof typeof messages,
  sourceModule: string,
  isListRestarting = false,
) {
  const { service, showDialog, toast } = useService();
  const [selectedRecords, setSelectedRecords] = useState<readonly T[]>([]);
  useEffect(() => {
    if (isListRestarting) setSelectedRecords([]);
  }, [isListRestarting]);
  // Compare by value, because reloading a list creates new record objects.
  const isSelected = (record: T) =>
    selectedRecords.some(selectedRecord => isSameValue(selectedRecord, record));
  const toggleRecord = (record: T) =>
    setSelectedRecords(
      isSelected(record)
        ? selectedRecords.filter(selectedRecord => !isSameValue(selectedRecord, record))
        : [...selectedRecords, record],
    );
  const sendRecords = (records: readonly T[], isForHost?: boolean) => {
    // Show the toast at the bottom, where it is less likely to cover the ticked rows.
    if (records.length > MAX_SELECTED) return toast(messages[type].tooMany, { position: 'bottom' });
    if (!records.length) {
      showDialog({ title: messages[type].none, buttons: ['好的'] });
      return;
    }
    sendSelection(
      service,
      records.map(record => ({ type, visitDic: { ...record, selected: true } })),
      sourceModule,
      isForHost,
    );
  };
  return { isSelected, toggleRecord, sendRecords };
}
