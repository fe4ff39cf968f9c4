import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import type { ReactElement } from 'react';
import { canSelectRecords } from '../../reports';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Notice } from '../../trelliskit/views';
import { opensListedVisits, sendsSelectedVisitsToHost } from '../rules';
import { DocumentRow } from './DocumentRow';
import { useOpenVisit } from './openVisit';
import { loadRecords, type RecordFilter } from './requests';
import { PHYSICAL_EXAM, type SelectableRecord, warnIfExamUnsupported } from './selectableRecord';
import type { RecordTab } from './tabs';
import { useRecordSelection } from './useRecordSelection';
import { VisitRow } from './VisitRow';

export interface RecordListProps {
  /**
   * The screen title. `RecordList` sets the header itself, because the header's confirm button needs the ticked visits.
   */
  title: string;
  tab: RecordTab;
  pid?: string;
  /** What the records are opened for; see `canSelectRecords`. */
  sourceModule: string;
  filter?: RecordFilter;
  header?: ReactElement;
}

/**
 * Lists a family member's records for one tab. In selection mode (see `canSelectRecords`), the user ticks visits and
 * sends them to the form that asked for records.
 */
export function RecordList({ title, tab, pid, sourceModule, filter = {}, header }: RecordListProps) {
  const service = useService();
  const records = usePages(
    pageNum => loadRecords(service, tab, pid, pageNum, filter),
    [tab, pid, ...Object.values(filter)],
  );
  const { rows = [], loading, isNextPageRequest } = records;
  const { isSelected, toggleRecord, sendRecords } = useRecordSelection<SelectableRecord>(
    'visiteRecord',
    sourceModule,
    loading && !isNextPageRequest,
  );
  const canSelect = canSelectRecords(service, sourceModule);
  const instruction = canSelect ? tab.instruction : undefined;
  const submitSelection = () =>
    sendRecords(rows.filter(isSelected), tab.kind !== 'allVisits' || sendsSelectedVisitsToHost(service));
  useHeader({
    title,
    rightButton: canSelect ? ['确定', submitSelection] : undefined,
    isRightButtonBold: true,
  });

  const openVisit = useOpenVisit({ pid, sourceModule });
  const warnIfVisitUnsupported = (visit: SelectableRecord) =>
    warnIfExamUnsupported(service, visit.visiteTypeName === PHYSICAL_EXAM);
  const toggleVisit = (visit: SelectableRecord) => {
    if (!warnIfVisitUnsupported(visit)) toggleRecord(visit);
  };
  const openSupportedVisit = (visit: SelectableRecord) => {
    if (!warnIfVisitUnsupported(visit)) openVisit(visit);
  };
  const isDocumentTab = ['documents', 'prescriptions', 'orderDocuments'].includes(tab.kind);
  return (
    <PageList
      pages={records}
      header={instruction ? <Notice>{instruction}</Notice> : header}
      renderRow={record =>
        isDocumentTab ? (
          <DocumentRow record={record} tab={tab} sourceModule={sourceModule} />
        ) : (
          <VisitRow
            visit={record}
            isSelected={isSelected(record)}
            onToggle={canSelect ? () => toggleVisit(record) : undefined}
            onOpen={opensListedVisits(service) ? () => openSupportedVisit(record) : undefined}
            showsDocumentCounts={tab.showsDocumentCounts}
          />
        )
      }
      emptyView={<EmptyView icon={ClipboardList} title={tab.emptyText ?? '当前时间段内暂无相关就诊记录'} />}
    />
  );
}
