import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { launchText } from '../../trelliskit/session';
import { Pills, WideTabs } from '../../trelliskit/views/tabs';
import {
  choosesCampus,
  filtersVisits,
  hasCategoryView,
  hasRecordTabs,
  isConsulting,
  isStaff,
} from '../rules';
import { CampusFilter } from './CampusFilter';
import { CategoryList } from './CategoryList';
import { RecordList, type RecordListProps } from './RecordList';
import type { RecordFilter } from './requests';
import { allVisits, recordTabs } from './tabs';
import { type VisitFilter, VisitFilterBar, yearsOf } from './VisitFilterBar';

const titleOf = (acidAssay?: string) => {
  if (acidAssay === '0') return '选择相关就诊记录';
  return isConsulting() ? '选择复诊相关就诊记录' : '就诊记录';
};

/** A member's earlier visits, of which a form wants one or two. */
export function RootRecord({ route }: ScreenProps<'RootRecord'>) {
  const {
    acidAssay,
    pid = launchText('pid'),
    sourceModule = launchText('sourceModule'),
  } = route.params ?? {};
  const title = titleOf(acidAssay);
  if (!pid) return <NoRecords title={title} />;
  const Records = hasRecordTabs() ? RecordTabs : RecordBrowser;
  return <Records title={title} pid={pid} sourceModule={sourceModule} />;
}

function NoRecords({ title }: { title: string }) {
  useHeader({ title });
  if (isStaff()) return <EmptyView icon={ClipboardList} title="暂未获取到该患者在医院的就诊记录" />;
  return (
    <EmptyView
      icon={ClipboardList}
      title="暂未找到相关的就诊记录"
      text="如果您身边有纸质的病历，可以通过图片的形式发给医生。"
    />
  );
}

type Shown = Pick<RecordListProps, 'title' | 'pid' | 'sourceModule'>;

function RecordTabs(shown: Shown) {
  const [tabs] = useState(recordTabs);
  const [chosen, choose] = useState(0);
  const [visitFilter, setVisitFilter] = useState<VisitFilter>({ type: '', year: '' });
  const [campus, setCampus] = useState('');
  const tab = tabs[chosen] ?? allVisits;
  const narrows = tab.kind === 'visits' && filtersVisits();
  const hasCampuses = choosesCampus() && tab.kind !== 'own';
  const filter: RecordFilter = {
    ...(narrows && { visitType: visitFilter.type || undefined, ...yearsOf(visitFilter.year) }),
    ...(hasCampuses && { hospitalNo: campus }),
  };
  const list = <RecordList key={chosen} {...shown} tab={tab} filter={filter} />;
  return (
    <View style={styles.page}>
      <WideTabs names={tabs.map(({ title }) => title)} chosen={chosen} choose={choose} />
      {hasCampuses && <CampusFilter chosen={campus} choose={setCampus} />}
      {narrows ? (
        <VisitFilterBar filter={visitFilter} change={setVisitFilter}>
          {list}
        </VisitFilterBar>
      ) : (
        list
      )}
    </View>
  );
}

const types = [
  ['全部', ''],
  ['门诊', '0'],
  ['急诊', '3'],
  ['住院', '1'],
] as const;

/** All visits in one list; some staff also see the documents by their kind. */
function RecordBrowser(shown: Shown) {
  const [view, setView] = useState(0);
  const [type, setType] = useState(0);
  return (
    <View style={styles.page}>
      {hasCategoryView() && <WideTabs names={['就诊视图', '分类视图']} chosen={view} choose={setView} />}
      {view === 1 ? (
        <CategoryList {...shown} />
      ) : (
        <RecordList
          {...shown}
          tab={allVisits}
          filter={{ visitType: types[type]?.[1] }}
          head={<Pills names={types.map(([name]) => name)} chosen={type} choose={setType} />}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
