import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { type ReactElement, useState } from 'react';
import { isChoosing, sendSelection } from '../../reports';
import { ask, toast } from '../../trelliskit/overlay';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/views/pageList';
import { EmptyView } from '../../trelliskit/views/states';
import { isStaff } from '../rules';
import { EXAM, type RecordChoice, refusesExam } from './choice';
import { DocumentRow } from './DocumentRow';
import { loadRecords, type RecordFilter } from './requests';
import type { RecordTab } from './tabs';
import { VisitRow } from './VisitRow';

const MOST = 2;

export interface RecordListProps {
  /** Of the screen, whose button sends the choice. */
  title: string;
  tab: RecordTab;
  pid: string;
  /** Who wants the records; nothing where they are only looked at. */
  sourceModule: string;
  filter?: RecordFilter;
  head?: ReactElement;
}

/** A member's records under one tab, of which two can be chosen. */
export function RecordList({ title, tab, pid, sourceModule, filter = {}, head }: RecordListProps) {
  const records = usePages(page => loadRecords(tab, pid, page, filter), [tab, pid, ...Object.values(filter)]);
  const [ticked, setTicked] = useState<readonly RecordChoice[]>([]);
  const { rows = [] } = records;
  const send = () => {
    const chosen = rows.filter(row => ticked.includes(row));
    if (chosen.length > MOST) return toast(`最多只能选择${MOST}条就诊记录`);
    if (!chosen.length) return void ask({ title: '请选择一个或多个就诊记录', buttons: ['好的'] });
    const selection = chosen.map(visit => ({ ...visit, selected: true }));
    sendSelection(
      selection.map(visitDic => ({ type: 'visiteRecord', visitDic })),
      sourceModule,
    );
  };
  const chooses = isChoosing(sourceModule);
  useHeader({ title, right: chooses ? ['确定', send] : undefined, ends: true });

  const tick = (visit: RecordChoice) => {
    if (refusesExam(visit.visiteTypeName === EXAM)) return;
    setTicked(ticked.includes(visit) ? ticked.filter(other => other !== visit) : [...ticked, visit]);
  };
  const isDocument = ['documents', 'prescriptions', 'ordered'].includes(tab.kind);
  return (
    <PageList
      pages={records}
      head={head}
      row={record =>
        isDocument ? (
          <DocumentRow record={record} tab={tab} sourceModule={sourceModule} />
        ) : (
          <VisitRow
            visit={record}
            ticked={ticked.includes(record)}
            tick={chooses && !isStaff() ? () => tick(record) : undefined}
            sourceModule={sourceModule}
          />
        )
      }
      empty={<EmptyView icon={ClipboardList} title="当前时间段内暂无相关就诊记录" />}
    />
  );
}
