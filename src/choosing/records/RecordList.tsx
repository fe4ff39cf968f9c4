import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import type { ReactElement } from 'react';
import { isChoosing } from '../../reports';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Notice } from '../../trelliskit/views';
import { EXAM, type RecordChoice, refusesExam } from './choice';
import { DocumentRow } from './DocumentRow';
import { useOpenVisit } from './openVisit';
import { loadRecords, type RecordFilter } from './requests';
import type { RecordTab } from './tabs';
import { useTicked } from './useTicked';
import { VisitRow } from './VisitRow';

export interface RecordListProps {
  /**
   * The screen title. `RecordList` sets the header itself, because the header's confirm button needs the ticked visits.
   */
  title: string;
  tab: RecordTab;
  pid: string;
  /** Identifies the form that asked the user to choose records. If the value is "" or "2", the list is view-only. */
  sourceModule: string;
  filter?: RecordFilter;
  head?: ReactElement;
}

const isSameVisit = (a: RecordChoice, b: RecordChoice) =>
  a.visitId === b.visitId && a.hospitalNo === b.hospitalNo && a.startDateTime === b.startDateTime;

/**
 * Lists a family member's records for one tab. In selection mode (see `isChoosing`), the user ticks visits and can send
 * up to two of them to the form that asked for records.
 */
export function RecordList({ title, tab, pid, sourceModule, filter = {}, head }: RecordListProps) {
  const { service, toast } = useService();
  const records = usePages(
    page => loadRecords(service, tab, pid, page, filter),
    [tab, pid, ...Object.values(filter)],
  );
  const { ticked, isTicked, tick, send } = useTicked('visiteRecord', sourceModule, isSameVisit);
  const { rows = [] } = records;
  // Visits that are ticked but not in the current list, e.g. because the filter has changed.
  const hidden = ticked.filter(one => !rows.some(row => isSameVisit(row, one)));
  const chooses = isChoosing(service, sourceModule);
  const hint = chooses ? tab.hint : undefined;
  const confirm = () =>
    hint ? toast(hint, { position: 'bottom' }) : send([...rows.filter(isTicked), ...hidden]);
  useHeader({
    title,
    subtitle: ticked.length ? `已选择${ticked.length}条` : undefined,
    rightButton: chooses ? ['确定', confirm] : undefined,
    isFinalStep: true,
  });

  const openVisit = useOpenVisit({ pid, sourceModule });
  const unlessExam = (work: (visit: RecordChoice) => void, visit: RecordChoice) => () => {
    if (!refusesExam(service, visit.visiteTypeName === EXAM)) work(visit);
  };
  const isDocument = ['documents', 'prescriptions', 'ordered'].includes(tab.kind);
  return (
    <PageList
      pages={records}
      header={hint ? <Notice>{hint}</Notice> : head}
      renderRow={record =>
        isDocument ? (
          <DocumentRow record={record} tab={tab} sourceModule={sourceModule} />
        ) : (
          <VisitRow
            visit={record}
            ticked={isTicked(record)}
            tick={chooses ? unlessExam(tick, record) : undefined}
            open={unlessExam(openVisit, record)}
            labelled={tab.labelled}
          />
        )
      }
      empty={<EmptyView icon={ClipboardList} title={tab.none ?? '当前时间段内暂无相关就诊记录'} />}
    />
  );
}
