import { useNavigation } from '@react-navigation/native';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import { type ReactNode, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { changes } from '../../trelliskit/request/changes';
import { isSameValue } from '../../trelliskit/rules/json';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchButton, SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView, ErrorBanner, LoadingCanBack } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { Button } from '../../trelliskit/views';
import { colors } from '../../trelliskit/views/theme';
import { consultOperations } from '../operations';
import { anyDepartment, type DoctorFilter, DoctorFilters } from './DoctorFilters';
import { DoctorRow } from './DoctorRow';
import { type Department, type DepartmentGroup, findDepartment, useDepartments } from './departments';
import { type BookingKind, type DoctorSummary, FAMOUS, kindOrRegular, parseDoctor } from './doctor';

const SEARCH_PLACEHOLDER = '请输入医生或疾病';

const commonFieldsOf = ({ launch }: Service) => {
  const { app, hospitalNo, appVersion, plat, userId } = launch;
  return { app, hospitalNo, appVersion, plat, pageSize: '20', pUserId: userId };
};
const listOperationFor = (kind: BookingKind) =>
  kind === FAMOUS ? consultOperations.Getmajordoctorlist : consultOperations.GetDoctorList;

/** Clears the doctor list that the platform caches for this user. */
function clearDoctorCache({ launch, call }: Service) {
  const { userId, hospitalNo, serviceCode } = launch;
  call(consultOperations.Deletedoctorcache, { key: [userId, hospitalNo, serviceCode].join(':') });
}

/** Lists doctors for booking. The user can filter by department, by job title, and by favourite or past doctors. */
export function DoctorListPage({ route }: ScreenProps<'DoctorListPage'>) {
  const service = useService();
  const { titleName, isFamousDoctors, item, launched } = route.params ?? {};
  const navigation = useNavigation();
  const closeScreen = useCloseScreen();
  const departments = useDepartments();
  // Closes this screen. If the user came from the department list, closes that list too.
  const closeBookingScreens = () => {
    const hasClosedBoth = closeScreen('DepartmentListPage');
    if (!hasClosedBoth) closeScreen();
  };
  let onBack: (() => void) | undefined;
  if (launched) onBack = () => closeService(service);
  else if (isFamousDoctors) onBack = closeBookingScreens;
  useHeader({ title: titleName ?? '预约复诊', onBack });
  // Android's back key does the same as the back arrow if the host opened this screen or passes `isNucleicAcidAssay` "0".
  // Otherwise the key closes only this screen, for example to return to the departments.
  const backKeyActsLikeArrow = launched || service.launchText('isNucleicAcidAssay') === '0';
  useBackKey(backKeyActsLikeArrow ? undefined : () => navigation.isFocused() && closeScreen());
  useMount(() => () => clearDoctorCache(service));
  const { data: groups = [], failure, loading, reload } = departments;
  if (!departments.data && loading) return <LoadingCanBack />;
  const errorBanner = failure && <ErrorBanner failure={failure} onRetry={reload} loading={loading} />;
  return (
    <Doctors
      key={groups.length}
      groups={groups}
      errorBanner={errorBanner}
      initialDepartment={item}
      kind={kindOrRegular(isFamousDoctors)}
    />
  );
}

const useRenderDoctor = (kind?: BookingKind) =>
  useCallback((doctor: DoctorSummary) => <DoctorRow doctor={doctor} kind={kind} />, [kind]);

interface DoctorsProps {
  groups: readonly DepartmentGroup[];
  /**
   * The error banner shown if the departments fail to load. The banner stays hidden until the doctors have loaded, so
   * that the user never sees two errors at once.
   */
  errorBanner?: ReactNode;
  initialDepartment?: Department;
  kind: BookingKind;
}

function Doctors({ groups, errorBanner, initialDepartment, kind }: DoctorsProps) {
  const { service, call } = useService();
  const navigate = useNavigate();
  const [filter, setFilter] = useState<DoctorFilter>(() => ({
    department: (initialDepartment && findDepartment(initialDepartment, groups)) ?? anyDepartment,
    profession: '',
    relation: '3',
  }));
  const { department, profession, relation } = filter;
  const { deptCode } = department;
  const doctors = usePages(
    pageNum =>
      call(
        listOperationFor(kind),
        {
          ...commonFieldsOf(service),
          pageNum,
          type: relation,
          ...(deptCode && { deptCode }),
          ...(profession && { profession }),
        },
        { parse: pageParser(parseDoctor) },
      ),
    [deptCode, profession, relation],
    { minRowsForNextPage: 19 },
  );
  const changeFilter = (newFilter: DoctorFilter) => {
    if (isSameValue(newFilter, filter)) doctors.reload();
    else setFilter(newFilter);
  };
  return (
    <View style={styles.page}>
      {doctors.rows && errorBanner}
      <View style={styles.search}>
        <SearchButton
          isOnCard
          placeholder={SEARCH_PLACEHOLDER}
          onPress={() => navigate('SearchDoctorListPage', { isFamousDoctors: kind })}
        />
      </View>
      <DoctorFilters groups={groups} filter={filter} onChange={changeFilter}>
        <PageList
          pages={doctors}
          renderRow={useRenderDoctor(kind)}
          emptyView={<NoDoctors onReload={doctors.reload} />}
        />
      </DoctorFilters>
    </View>
  );
}

const NoDoctors = ({ onReload }: { onReload(): void }) => (
  <EmptyView
    icon={Stethoscope}
    title="暂无医生数据，请稍候重试"
    action={<Button text="立即刷新" kind="outlined" onPress={onReload} />}
  />
);

/**
 * A search query. The text is wrapped in an object so that searching for the same text again still changes the state
 * and sends a new request.
 */
interface DoctorQuery {
  searchName: string;
}

/** Searches doctors by name or by the conditions they treat. */
export function SearchDoctorListPage({ route }: ScreenProps<'SearchDoctorListPage'>) {
  const { toast } = useService();
  const { isFamousDoctors } = route.params ?? {};
  const [query, setQuery] = useState<DoctorQuery>();
  const search = (searchName: string) => {
    if (searchName.trim()) setQuery({ searchName });
    else toast('请输入搜索内容');
  };
  return (
    <View style={styles.page}>
      <SearchHeader placeholder={SEARCH_PLACEHOLDER} onSearch={search} />
      {query && <SearchResults query={query} bookingKind={isFamousDoctors} />}
    </View>
  );
}

interface SearchResultsProps {
  query: DoctorQuery;
  /** Whether to search regular or famous doctors. Undefined unless the search was opened from a doctor list. */
  bookingKind?: BookingKind;
}

function SearchResults({ query, bookingKind }: SearchResultsProps) {
  const { service, call } = useService();
  const kind = kindOrRegular(bookingKind);
  const doctors = usePages(
    pageNum =>
      call(
        listOperationFor(kind),
        { ...commonFieldsOf(service), pageNum, ...query, type: '3' },
        { parse: pageParser(parseDoctor) },
      ),
    [query],
    { minRowsForNextPage: 19 },
  );
  // The platform caches one doctor list per user, so the search results must not stay cached after the search closes.
  // With `bookingKind`, the previous screen is a doctor list: `changes.notify` reloads that list, which overwrites the
  // cache. Without `bookingKind`, `clearDoctorCache` clears the cache.
  useMount(() => () => {
    if (bookingKind) changes.notify();
    else clearDoctorCache(service);
  });
  return (
    <PageList
      pages={doctors}
      renderRow={useRenderDoctor(kind)}
      emptyView={<EmptyView icon={Stethoscope} title="无搜索结果，请重新输入关键词" />}
    />
  );
}

/** Lists the doctors that the platform associates with the user ("My doctors"). */
export function MyDoctorListPage() {
  const { service, call } = useService();
  useHeader({ title: '我的医生' });
  const doctors = usePages(
    pageNum => {
      const { plat: _, ...fields } = commonFieldsOf(service);
      return call(
        consultOperations.GetMyDoctorList,
        { ...fields, pageNum },
        { parse: pageParser(parseDoctor) },
      );
    },
    [],
    { minRowsForNextPage: 19 },
  );
  return (
    <PageList
      pages={doctors}
      renderRow={useRenderDoctor()}
      emptyView={<NoDoctors onReload={doctors.reload} />}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingVertical: 8, paddingHorizontal: 16, backgroundColor: colors.card },
});
