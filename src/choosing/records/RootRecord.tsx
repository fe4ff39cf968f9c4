import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { type ComponentType, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { optionalTextOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { isStaffApp } from '../../trelliskit/service/editions';
import { Pills, WideTabs } from '../../trelliskit/views/tabs';
import {
  hasCampusFilter,
  hasCategoryView,
  hasRecordTabs,
  hasVisitFilters,
  isConsultationService,
  recordTabsOf,
} from '../rules';
import { CampusFilter } from './CampusFilter';
import { CategoryView } from './CategoryView';
import { RecordList, type RecordListProps } from './RecordList';
import { ReportTypeList } from './ReportTypeList';
import type { RecordFilter } from './requests';
import { allVisitsTab, simpleTabs } from './tabs';
import { dateRangeOf, type VisitFilter, VisitFilterBar } from './VisitFilterBar';

const titleOf = (service: Service, acidAssay?: string) => {
  if (acidAssay === '0') return '选择相关就诊记录';
  return isConsultationService(service) ? '选择复诊相关就诊记录' : '就诊记录';
};

type RecordScreenProps = Pick<RecordListProps, 'title' | 'pid' | 'sourceModule'>;

/** Lists a member's earlier visits. The user can view the visits, or select some to attach to a form. */
export const RootRecord = ({ route }: ScreenProps<'RootRecord'>) => {
  const service = useService();
  return <RecordPicker route={route} Records={hasRecordTabs(service) ? RecordTabs : RecordBrowser} />;
};

export const SimpleVisitRecordTabList = ({ route }: ScreenProps<'SimpleVisitRecordTabList'>) => (
  <RecordPicker route={route} Records={SimpleRecordTabs} />
);

interface RecordPickerProps {
  route: ScreenProps<'RootRecord' | 'SimpleVisitRecordTabList'>['route'];
  Records: ComponentType<RecordScreenProps>;
}

function RecordPicker({ route, Records }: RecordPickerProps) {
  const { service, launch, launchText } = useService();
  const {
    acidAssay,
    pid = optionalTextOf(launch.pid),
    sourceModule = launchText('sourceModule'),
    callBack,
  } = route.params ?? {};
  const closeScreen = useCloseScreen();
  // The user can select records on this screen or on a screen opened from this one. In both cases, the selection
  // arrives in the '接收病历' ("receive records") event.
  useHostEvent('接收病历', selection => {
    if (!callBack) return;
    const hasClosed = closeScreen(route.name);
    if (hasClosed) callBack(selection);
  });
  const title = titleOf(service, acidAssay);
  // Records can be requested without a member ID (`undefined`), but an empty ID means that the patient has no records.
  if (pid === '') return <NoRecords title={title} />;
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
 * Tracks the selected tab. `pressCount` increases on every tab press. Callers use `pressCount` as the `key` of their
 * record list, so that pressing the current tab also reloads the list.
 */
function useTabSelection() {
  const [{ tabIndex, pressCount }, setTabState] = useState({ tabIndex: 0, pressCount: 0 });
  return {
    tabIndex,
    pressCount,
    selectTab: (newTabIndex: number) => setTabState({ tabIndex: newTabIndex, pressCount: pressCount + 1 }),
  };
}

function SimpleRecordTabs(screenProps: RecordScreenProps) {
  const { tabIndex, pressCount, selectTab } = useTabSelection();
  return (
    <View style={styles.page}>
      <WideTabs labels={simpleTabs.map(({ title }) => title)} selectedIndex={tabIndex} onSelect={selectTab} />
      <RecordList key={pressCount} {...screenProps} tab={simpleTabs[tabIndex] ?? allVisitsTab} />
    </View>
  );
}

function RecordTabs(screenProps: RecordScreenProps) {
  const service = useService();
  const [tabs] = useState(() => recordTabsOf(service));
  const { tabIndex: selectedIndex, pressCount, selectTab } = useTabSelection();
  const [visitFilter, setVisitFilter] = useState<VisitFilter>({ type: '', year: '' });
  const [campusNo, setCampusNo] = useState('');
  const tab = tabs[selectedIndex] ?? allVisitsTab;
  const showsVisitFilter = tab.kind === 'visits' && hasVisitFilters(service);
  const showsCampusFilter = hasCampusFilter(service) && tab.kind !== 'ownRecords';
  const filter: RecordFilter = {
    ...(showsVisitFilter && { visitType: visitFilter.type || undefined, ...dateRangeOf(visitFilter.year) }),
    ...(showsCampusFilter && { hospitalNo: campusNo }),
  };
  const recordList = <RecordList key={pressCount} {...screenProps} tab={tab} filter={filter} />;
  return (
    <View style={styles.page}>
      <WideTabs labels={tabs.map(({ title }) => title)} selectedIndex={selectedIndex} onSelect={selectTab} />
      {showsCampusFilter && <CampusFilter selected={campusNo} onSelect={setCampusNo} />}
      {showsVisitFilter ? (
        <VisitFilterBar filter={visitFilter} onChange={setVisitFilter}>
          {recordList}
        </VisitFilterBar>
      ) : (
        recordList
      )}
    </View>
  );
}

const visitTypeOptions = [
  ['全部', ''],
  ['门诊', '0'],
  ['急诊', '3'],
  ['住院', '1'],
] as const;

/**
 * Shows a list of visits, with a filter by visit type. Some editions add a second tab, where the user browses the
 * documents by report type.
 */
function RecordBrowser(screenProps: RecordScreenProps) {
  const service = useService();
  const [viewIndex, setViewIndex] = useState(0);
  const [visitTypeIndex, setVisitTypeIndex] = useState<number>();
  const [showsVisits, setShowsVisits] = useState(true);
  // The "视图类型" (view type) event switches the list between visits and report types. No screen currently sends it.
  useHostEvent('视图类型', isVisitView => {
    setVisitTypeIndex(undefined);
    setShowsVisits(isVisitView);
  });
  const visitType = visitTypeIndex === undefined ? undefined : visitTypeOptions[visitTypeIndex]?.[1];
  const header = (
    <Pills
      labels={visitTypeOptions.map(([name]) => name)}
      selectedIndex={visitTypeIndex ?? 0}
      onSelect={setVisitTypeIndex}
    />
  );
  const recordList = showsVisits ? (
    <RecordList {...screenProps} tab={allVisitsTab} filter={{ visitType }} header={header} />
  ) : (
    <ReportTypeList {...screenProps} visitType={visitType} header={header} />
  );
  return (
    <View style={styles.page}>
      {hasCategoryView(service) && (
        <WideTabs labels={['就诊视图', '分类视图']} selectedIndex={viewIndex} onSelect={setViewIndex} />
      )}
      {viewIndex === 1 ? <CategoryView {...screenProps} /> : recordList}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
