import { useState } from 'react';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { useService } from '../../trelliskit/service';
import type { Measured } from '..';
import type { Kind } from '../kinds';
import { byDay } from '../measurement';
import { requests } from '../requests';
import { everySource, sourcesOf } from '../rules';
import { firstSpan, spans } from '../times';
import { DayCard } from './DayCard';
import { FilterBar } from './FilterBar';

/** Lists a member's measurements of one kind, grouped by day. */
export function RecordListPage({ kind, patient }: Measured & { kind: Kind }) {
  const service = useService();
  useHeader({ title: `${kind.title}记录`, subtitle: patient.name });
  const navigate = useNavigate();
  const [sources] = useState(() => sourcesOf(service, kind.name));
  const [span, setSpan] = useState(firstSpan);
  const [source, setSource] = useState(everySource);
  const pages = usePages(
    page => requests[kind.name].page(service, patient.pid, page, { span, source }),
    [patient.pid, span, source],
  );

  async function choose<F extends { title: string }>(filters: readonly F[], now: F, set: (to: F) => void) {
    const options = filters.map(filter => ({ label: filter.title, value: filter }));
    const marked = filters.find(({ title }) => title === now.title);
    const selected = await pickOption(service, options, marked);
    if (selected === now) pages.reload();
    else if (selected) set(selected);
  }
  return (
    <>
      <FilterBar
        filters={[
          [span.title, () => choose(spans, span, setSpan)],
          ...(sources.length ? [[source.title, () => choose(sources, source, setSource)] as const] : []),
        ]}
      />
      <PageList
        pages={{ ...pages, rows: pages.rows && byDay(pages.rows) }}
        renderRow={day => (
          <DayCard kind={kind} day={day} edit={record => navigate(kind.entryPage, { patient, record })} />
        )}
      />
    </>
  );
}
