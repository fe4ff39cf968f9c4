import { useEffect, useState } from 'react';
import { platform } from '../../trelliskit/device/platform';
import { host } from '../../trelliskit/host';
import { ask, toast } from '../../trelliskit/overlay';
import { type Failure, reasonOf, SESSION_ENDED, tell } from '../../trelliskit/request';
import { isCode } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { isHospital } from '../../trelliskit/session/editions';
import { completed, type ReportHandOver } from './handOver';
import { type ListPage, loadListPage, turn } from './load-list';
import { type LoadedReport, loadReport } from './load-report';
import { isInternet, type ReportRecord } from './record';

const ends =
  platform === 'ios'
    ? { first: '已经是第一页了', last: '已经是最后一页了' }
    : { first: '已经是第一页', last: '已经是最后一页' };

interface List {
  records: readonly ReportRecord[];
  total: number;
  /** The platform has none. */
  empty?: boolean;
  failed?: Failure;
}

const nothing = { ok: true, code: '0', message: '', data: undefined } as const;

/** The reports that the viewer was opened with, one of them at a time. */
export function useReports(handOver: ReportHandOver) {
  const [{ query, visitType, ...start }] = useState(() => completed(handOver));
  const given = start.records.length > 0;
  const [list, setList] = useState<List>(start);
  const [index, setIndex] = useState(start.index);
  const { records, empty, failed } = list;
  const total = Math.max(list.total, records.length);
  const record = records[index];
  const report = useLoad<LoadedReport>(async () => (record ? loadReport(record) : nothing), [record]);
  useFailureToast(record, report.failed);

  const add = (page: ListPage) => {
    if (page.records.length) {
      setList({ records: [...records, ...page.records], total: page.total ?? list.total });
      return;
    }
    // The list is shorter than it was said to be.
    setList({ records, total: records.length, empty: !records.length });
    if (records.length) toast(ends.last);
    else if (page.total === 0) closeWith('暂无体检数据');
    setIndex(Math.max(0, records.length - 1));
  };
  const fail = async (failed: Failure) => {
    if (!SESSION_ENDED.includes(failed.code)) {
      const reason = reasonOf(failed, '无法链接网络，请稍候重试');
      if (records.length) await ask({ title: reason, buttons: ['好的'] });
      else closeWith(reason, failed.message);
    }
    if (records.length) setIndex(records.length - 1);
    else setList({ ...list, failed });
  };

  const missing = !record && !empty && !failed;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page at a time, until the report is there
  useEffect(() => {
    if (!missing) return;
    let left = false;
    loadListPage({ query, visitType, loaded: records.length, given }).then(answer => {
      if (left) return;
      if (answer.ok) add(answer.data ?? { records: [] });
      else fail(answer);
    });
    return () => {
      left = true;
    };
  }, [missing, records.length]);

  /** Goes to the next report or the one before; false when there is none. */
  const go = (step: 1 | -1): boolean => {
    const next = isSingleVisit(records[0]) ? 'last' : turn({ index, loaded: records.length, total }, step);
    if (typeof next === 'number') setIndex(next);
    else toast(ends[next]);
    return typeof next === 'number';
  };
  const reload = () => setList({ ...list, failed: undefined });
  return { records, index, total, record, report, empty, failed, reload, query, go };
}

/** Documents that hospitals send as they are also tell in a message why they didn't come. */
function useFailureToast(record?: ReportRecord, failed?: Failure) {
  const whole = !!record && !isInternet(record) && !isCode(record.existFlag, '0');
  useEffect(() => {
    if (whole && failed?.message) tell(failed);
  }, [whole, failed]);
}

/** Without a list there is nothing to stay for. */
async function closeWith(reason: string, message = reason) {
  await ask({ title: reason, buttons: ['好的'] });
  host.send('popView', message);
}

/** Some hospitals' visits are shown as if they were reports; Android hosts don't page through those. */
const isSingleVisit = (first?: ReportRecord) =>
  platform === 'android' &&
  isHospital(first?.hospitalNo, 'MOLEV', 'NOVAL', 'SAVIK') &&
  isCode(first?.molevmedical, '1', '2');
