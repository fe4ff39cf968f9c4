import { useState } from 'react';
import { platform } from '../../trelliskit/device/platform';
import { usePages } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { isSingleVisit } from '../rules';
import { completed, type ReportHandOver } from './handOver';
import { loadListPage, pageAfter } from './load-list';
import type { ReportRecord } from './record';

const ends =
  platform === 'ios'
    ? { first: '已经是第一页了', last: '已经是最后一页了' }
    : { first: '已经是第一页', last: '已经是最后一页' };

/** Manages the viewer's paged list of reports and tracks the current report. */
export function useReportList(handOver: ReportHandOver) {
  const { service, toast } = useService();
  const [given] = useState(() => completed(handOver));
  const { records: rows, total: said } = given;
  const pages = usePages<ReportRecord>(page => loadListPage(service, page, given), [], {
    firstPage: 0,
    ignoresChanges: true,
    initialPage: rows.length
      ? { rows: [...rows], total: said, next: pageAfter(rows.length, said) }
      : undefined,
  });
  const { rows: records = [], isComplete, failure, loadMore } = pages;
  const total = isComplete ? records.length : Math.max(pages.total ?? said, records.length);

  const [turnedTo, setIndex] = useState(given.index);
  const index = isComplete ? Math.max(0, Math.min(turnedTo, records.length - 1)) : turnedTo;

  /** Goes to the next or previous report. Returns whether the position changed. */
  const turn = (step: 1 | -1): boolean => {
    const next = index + step;
    if (isSingleVisit(records[0]) || (isComplete && next >= records.length)) toast(ends.last);
    else if (next < 0) toast(ends.first);
    else if (next <= records.length) {
      setIndex(next);
      if (next === records.length) loadMore();
      return true;
    }
    // The position did not change. If no toast was shown above, the user tried to move forward before the current
    // report's list entry had loaded.
    return false;
  };
  return {
    records,
    index,
    total,
    /** The current report's list entry. It is `undefined` until the entry has loaded, and when the list is empty. */
    record: records[index] as ReportRecord | undefined,
    /** The failure, if a page of the list couldn't be loaded. */
    failure,
    isEmpty: isComplete && !records.length,
    loadMore,
    turn,
  };
}

export type ReportList = ReturnType<typeof useReportList>;
