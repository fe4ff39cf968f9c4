import { useState } from 'react';
import { sendSelection } from '../../reports';
import { isSameValue } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';

const MOST = 2;

const refusals = {
  visiteRecord: { tooMany: `最多只能选择${MOST}条就诊记录`, none: '请选择一个或多个就诊记录' },
  reportRecord: { tooMany: `最多只能选择${MOST}个就诊报告`, none: '请选择一个或多个报告' },
};

/**
 * Tracks which visits or reports the user has ticked. The returned `send` passes the chosen records to the form that
 * requested them. The user must choose one or two records.
 */
export function useTicked<T extends object>(
  type: keyof typeof refusals,
  sourceModule: string,
  isSame: (a: T, b: T) => boolean = isSameValue,
) {
  const { service, showDialog, toast } = useService();
  const [ticked, setTicked] = useState<readonly T[]>([]);
  // Compare by value, because reloading a list creates new record objects.
  const isTicked = (record: T) => ticked.some(other => isSame(other, record));
  const tick = (record: T) =>
    setTicked(isTicked(record) ? ticked.filter(other => !isSame(other, record)) : [...ticked, record]);
  const send = (selected: readonly T[]) => {
    // Show the toast at the bottom, where it is less likely to cover the ticked rows.
    if (selected.length > MOST) return toast(refusals[type].tooMany, { position: 'bottom' });
    if (!selected.length) return void showDialog({ title: refusals[type].none, buttons: ['好的'] });
    sendSelection(
      service,
      selected.map(record => ({ type, visitDic: { ...record, selected: true } })),
      sourceModule,
    );
  };
  return { ticked, isTicked, tick, send };
}
