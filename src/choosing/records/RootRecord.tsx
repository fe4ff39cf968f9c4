import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { type ComponentType, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { isStaffApp } from '../../trelliskit/service/editions';
import { Pills, WideTabs } from '../../trelliskit/views/tabs';
import {
  choosesCampus,
  filtersVisits,
  hasCategoryView,
  hasRecordTabs,
  isConsulting,
  isOfOrder,
  recordTabs,
} from '../rules';
import { CampusFilter } from './CampusFilter';
import { CategoryList } from './CategoryList';
import { RecordList, type RecordListProps } from './RecordList';
import { ReportCategoryList } from './ReportCategoryList';
import type { RecordFilter } from './requests';
import { allVisits, simpleTabs } from './tabs';
import { type VisitFilter, VisitFilterBar, yearsOf } from './VisitFilterBar';

const titleOf = (service: Service, acidAssay?: string) => {
  if (acidAssay === '0') return '选择相关就诊记录';
  return isConsulting(service) ? '选择复诊相关就诊记录' : '就诊记录';
};

type Shown = Pick<RecordListProps, 'title' | 'pid' | 'sourceModule'>;

/** Lists a member's earlier visits. The user can view the visits, or select up to two to attach to a form. */
export const RootRecord = ({ route }: ScreenProps<'RootRecord'>) => {
  const service = useService();
  const Records = hasRecordTabs(service) ? RecordTabs : RecordBrowser;
  return <Picker route={route} Records={Records} isNamed={isOfOrder(service)} />;
};

export const SimpleVisitRecordTabList = ({ route }: ScreenProps<'SimpleVisitRecordTabList'>) => (
  <Picker route={route} Records={SimpleTabs} />
);

interface PickerProps {
  route: ScreenProps<'RootRecord' | 'SimpleVisitRecordTabList'>['route'];
  Records: ComponentType<Shown>;
  /**
   * True if the screen lists the records of an order that the host passed at launch. The order identifies the patient,
   * so no member ID (`pid`) is needed.
   */
  isNamed?: boolean;
}

function Picker({ route, Records, isNamed }: PickerProps) {
  const { service, launchText } = useService();
  const {
    acidAssay,
    pid = launchText('pid'),
    sourceModule = launchText('sourceModule'),
    callBack,
  } = route.params ?? {};
  const closeScreen = useCloseScreen();
  // The user can select records on this screen or on a screen opened from this one. In both cases, the selection
  // arrives in the '接收病历' ("receive records") event.
  useHostEvent('接收病历', selection => {
    if (callBack && closeScreen(route.name)) callBack(selection);
  });
  const title = titleOf(service, acidAssay);
  if (!pid && !isNamed) return <NoRecords title={title} />;
  return <Records title={title} pid={pid} sourceModule={sourceModule} />;
}

function NoRecords({ title }: { title: string }) {
  const service = useService();
  useHeader({ title });
  if (isStaffApp(service)) return <EmptyView icon={ClipboardList} title="暂未获取到该患者在医院的就诊记录" />;
  return (
    <EmptyView
      icon={ClipboardList}
      title="暂未找到相关的就诊记录"
      text="如果您身边有纸质的病历，可以通过图片的形式发给医生。"
    />
  );
}

/**
 * Tracks the selected tab. `turn` increases on every tab press. Callers use `turn` as the `key` of their record list,
 * so that pressing the current tab also reloads the list.
 */
function useTab() {
  const [{ tab, turn }, set] = useState({ tab: 0, turn: 0 });
  return { tab, turn, choose: (next: number) => set({ tab: next, turn: turn + 1 }) };
}

function SimpleTabs(shown: Shown) {
  const { tab, turn, choose } = useTab();
  return (
    <View style={styles.page}>
      <WideTabs names={simpleTabs.map(({ title }) => title)} selected={tab} onSelect={choose} />
      <RecordList key={turn} {...shown} tab={simpleTabs[tab] ?? allVisits} />
    </View>
  );
}

function RecordTabs(shown: Shown) {
  const service = useService();
  const [tabs] = useState(() => recordTabs(service));
  const { tab: selected, turn, choose } = useTab();
  const [visitFilter, setVisitFilter] = useState<VisitFilter>({ type: '', year: '' });
  const [campus, setCampus] = useState('');
  const tab = tabs[selected] ?? allVisits;
  const narrows = tab.kind === 'visits' && filtersVisits(service);
  const hasCampuses = choosesCampus(service) && tab.kind !== 'own';
  const filter: RecordFilter = {
    ...(narrows && { visitType: visitFilter.type || undefined, ...yearsOf(visitFilter.year) }),
    ...(hasCampuses && { hospitalNo: campus }),
  };
  const list = <RecordList key={turn} {...shown} tab={tab} filter={filter} />;
  return (
    <View style={styles.page}>
      <WideTabs names={tabs.map(({ title }) => title)} selected={selected} onSelect={choose} />
      {hasCampuses && <CampusFilter selected={campus} choose={setCampus} />}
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

/**
 * Shows a list of visits, with a filter by visit type. Some editions add a second tab, where the user browses the
 * documents by report type.
 */
function RecordBrowser(shown: Shown) {
  const service = useService();
  const [view, setView] = useState(0);
  const [type, setType] = useState<number>();
  const [listsVisits, setListsVisits] = useState(true);
  // The "视图类型" (view type) event switches the list between visits and report types. No screen currently sends it.
  useHostEvent('视图类型', isByVisit => {
    setType(undefined);
    setListsVisits(isByVisit);
  });
  const visitType = type === undefined ? undefined : types[type]?.[1];
  const head = <Pills names={types.map(([name]) => name)} selected={type ?? 0} onSelect={setType} />;
  return (
    <View style={styles.page}>
      {hasCategoryView(service) && (
        <WideTabs names={['就诊视图', '分类视图']} selected={view} onSelect={setView} />
      )}
      {view === 1 ? (
        <CategoryList {...shown} />
      ) : listsVisits ? (
        <RecordList {...shown} tab={allVisits} filter={{ visitType }} head={head} />
      ) : (
        <ReportCategoryList {...shown} visitType={visitType} head={head} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
