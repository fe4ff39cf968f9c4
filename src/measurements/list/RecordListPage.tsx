import { useState } from 'react';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { useService } from '../../trelliskit/service';
import type { PatientParams } from '..';
import type { MeasurementKind } from '../kinds';
import { groupByDay, type Measurement } from '../measurement';
import { requestsByKind } from '../requests';
import { allSourcesFilter, sourceFiltersOf } from '../rules';
import { dateRanges, defaultDateRange } from '../times';
import { DayCard } from './DayCard';
import { FilterBar } from './FilterBar';

/** Lists a member's measurements of one kind, grouped by day. */
export function RecordListPage({ kind, patient }: PatientParams & { kind: MeasurementKind }) {
  const service = useService();
  useHeader({ title: `${kind.title}记录`, subtitle: patient.name });
  const navigate = useNavigate();
  const [sourceFilters] = useState(() => sourceFiltersOf(service, kind.name));
  const [dateRange, setDateRange] = useState(defaultDateRange);
  const [sourceFilter, setSourceFilter] = useState(allSourcesFilter);
  const pages = usePages(
    page => requestsByKind[kind.name].loadPage(service, patient.pid, page, { dateRange, sourceFilter }),
    [patient.pid, dateRange, sourceFilter],
  );
  // Until the list has reloaded, it may show a measurement's value from before a correction. Don't open the measurement
  // then, because saving it again would undo the correction.
  const editRecord = (record: Measurement) => {
    if (pages.stale) service.toast('记录正在更新，请稍候');
    else navigate(kind.entryPage, { patient, record });
  };
  const hasFailedToReload = pages.stale && !!pages.failure;

  async function changeFilter<F extends { title: string }>(
    filters: readonly F[],
    currentFilter: F,
    setFilter: (filter: F) => void,
  ) {
    const options = filters.map(filter => ({ label: filter.title, value: filter }));
    const selectedFilter = filters.find(({ title }) => title === currentFilter.title);
    const newFilter = await pickOption(service, options, selectedFilter);
    if (newFilter === currentFilter) pages.reload();
    else if (newFilter) setFilter(newFilter);
  }
  const dateFilterButton = [
    dateRange.title,
    () => changeFilter(dateRanges, dateRange, setDateRange),
  ] as const;
  const sourceFilterButton = [
    sourceFilter.title,
    () => changeFilter(sourceFilters, sourceFilter, setSourceFilter),
  ] as const;
  return (
    <>
      <FilterBar
        filters={sourceFilters.length ? [dateFilterButton, sourceFilterButton] : [dateFilterButton]}
      />
      <PageList
        pages={{ ...pages, rows: pages.rows && groupByDay(pages.rows) }}
        renderRow={day => (
          <DayCard kind={kind} day={day} onEdit={hasFailedToReload ? undefined : editRecord} />
        )}
      />
    </>
  );
}
