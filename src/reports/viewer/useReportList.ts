import { useState } from 'react';
import { deviceOS } from '../../trelliskit/device/platform';
import { usePages } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { isPagingDisabled } from '../rules';
import { loadReportRows, nextPageNumberAfter } from './load-list';
import type { ReportRecord } from './record';
import { type ReportViewerParams, withViewerDefaults } from './viewerParams';

const endMessages =
  deviceOS === 'ios'
    ? { first: '已经是第一页了', last: '已经是最后一页了' }
    : { first: '已经是第一页', last: '已经是最后一页' };

/** Manages the viewer's paged list of reports and tracks the current report. */
export function useReportList(params: ReportViewerParams) {
  const { service, toast } = useService();
  const [initialParams] = useState(() => withViewerDefaults(params));
  const { records: initialRecords, total: initialTotal } = initialParams;
  const pages = usePages<ReportRecord>(page => loadReportRows(service, page, initialParams), [], {
    firstPageNumber: 0,
    ignoresChanges: true,
    initialPage: initialRecords.length
      ? {
          rows: [...initialRecords],
          total: initialTotal,
          next: nextPageNumberAfter(initialRecords.length, initialTotal),
        }
      : undefined,
  });
  const { rows: records = [], isComplete, failure, loadMore } = pages;
  const total = isComplete ? records.length : Math.max(pages.total ?? initialTotal, records.length);

  const [requestedIndex, setRequestedIndex] = useState(initialParams.index);
  const index = isComplete ? Math.max(0, Math.min(requestedIndex, records.length - 1)) : requestedIndex;

  /** Goes to the next or previous report. Returns whether the position changed. */
  const moveBy = (step: 1 | -1): boolean => {
    const nextIndex = index + step;
    if (isPagingDisabled(records[0]) || (isComplete && nextIndex >= records.length)) {
      toast(endMessages.last);
      return false;
    }
    if (nextIndex < 0) {
      toast(endMessages.first);
      return false;
    }
    // The user can't move forward before the current report's list entry has loaded.
    if (nextIndex > records.length) return false;
    setRequestedIndex(nextIndex);
    if (nextIndex === records.length) loadMore();
    return true;
  };
  return {
    records,
    index,
    total,
    /** The current report's list entry. It is `undefined` until the entry has loaded, and when the list is empty. */
    currentRecord: records[index] as ReportRecord | undefined,
    failure,
    isEmpty: isComplete && !records.length,
    loadMore,
    moveBy,
  };
}

export type ReportListState = ReturnType<typeof useReportList>;
