import Stethoscope from 'lucide-react-native/icons/stethoscope';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toast } from '../../trelliskit/overlay';
import { call } from '../../trelliskit/request';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchEntry, SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { launchText, variables } from '../../trelliskit/session';
import { useMount } from '../../trelliskit/session/hooks';
import { Button } from '../../trelliskit/views';
import { colors } from '../../trelliskit/views/theme';
import { consults } from '../operations';
import { anyDepartment, type DoctorFilter, DoctorFilters } from './DoctorFilters';
import { DoctorRow } from './DoctorRow';
import { type DepartmentGroup, useDepartments } from './departments';
import { type BookingKind, FAMOUS, kindOr, readDoctor } from './doctor';

const HINT = '请输入医生或疾病';

const asked = () => {
  const { app, hospitalNo, appVersion, plat, userId } = variables;
  return { app, hospitalNo, appVersion, plat, pageSize: '20', pUserId: userId };
};
const doctorsOf = (kind: BookingKind) =>
  kind === FAMOUS ? consults.Getmajordoctorlist : consults.GetDoctorList;

/** The platform keeps its list of doctors for each user until it is told that the user has gone. */
function forgetDoctors() {
  const { userId, hospitalNo, serviceCode } = variables;
  call(consults.Deletedoctorcache, { key: [userId, hospitalNo, serviceCode].join(':') });
}

/** Whether the service was opened to book a nucleic acid test. */
export const booksTest = () => launchText('isNucleicAcidAssay') === '1';

/** Doctors to book, by department, title and whether the patient knows them. */
export function DoctorListPage({ route }: ScreenProps<'DoctorListPage'>) {
  const { titleName, isFamousDoctors, item } = route.params ?? {};
  const leave = useLeave();
  const departments = useDepartments();
  // The departments that led here close with the list.
  const back = () => {
    if (booksTest()) closeService();
    else if (!isFamousDoctors || !leave('DepartmentListPage')) leave();
  };
  useHeader({ title: titleName ?? '预约复诊', back });
  useMount(() => forgetDoctors);
  const wanted = booksTest() ? '核酸检测' : item?.deptName;
  // Where the departments can't be had, better to ask again than to show the doctors of others.
  if (!departments.data && (departments.loading || wanted))
    return <Loaded load={departments}>{() => <></>}</Loaded>;
  const groups = departments.data ?? [];
  return <Doctors groups={groups} wanted={wanted} kind={kindOr(isFamousDoctors)} />;
}

interface DoctorsProps {
  groups: readonly DepartmentGroup[];
  /** Name of the department to begin with. */
  wanted?: string;
  kind: BookingKind;
}

function Doctors({ groups, wanted, kind }: DoctorsProps) {
  const open = useOpen();
  const [filter, setFilter] = useState<DoctorFilter>(() => ({
    department:
      groups
        .flatMap(({ twoDeptVos }) => twoDeptVos)
        .filter(({ deptName }) => deptName === wanted)
        .at(-1) ?? anyDepartment,
    profession: '',
    type: '3',
  }));
  const { department, profession, type } = filter;
  const { deptCode } = department;
  const doctors = usePages(
    pageNum =>
      call(
        doctorsOf(kind),
        {
          ...asked(),
          pageNum,
          type,
          ...(deptCode && { deptCode }),
          ...(profession && { profession }),
        },
        { read: pageOf(readDoctor) },
      ),
    [deptCode, profession, type],
    { least: 19 },
  );
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchEntry
          onCard
          hint={HINT}
          press={() => open('SearchDoctorListPage', { isFamousDoctors: kind })}
        />
      </View>
      <DoctorFilters groups={groups} filter={filter} change={setFilter}>
        <PageList
          pages={doctors}
          row={doctor => <DoctorRow doctor={doctor} kind={kind} />}
          empty={<NoDoctors reload={doctors.reload} />}
        />
      </DoctorFilters>
    </View>
  );
}

const NoDoctors = ({ reload }: { reload(): void }) => (
  <EmptyView
    icon={Stethoscope}
    title="暂无医生数据，请稍候重试"
    action={<Button text="立即刷新" kind="chosen" press={reload} />}
  />
);

/** Finds doctors by their name or what they treat. */
export function SearchDoctorListPage({ route }: ScreenProps<'SearchDoctorListPage'>) {
  const { isFamousDoctors } = route.params ?? {};
  const [searchName, setSearchName] = useState('');
  const search = (text: string) => (text.trim() ? setSearchName(text) : toast('请输入搜索内容'));
  return (
    <View style={styles.page}>
      <SearchHeader hint={HINT} search={search} />
      {!!searchName && <FoundDoctors searchName={searchName} among={isFamousDoctors} />}
    </View>
  );
}

interface FoundDoctorsProps {
  searchName: string;
  /** Of the list that the search was opened from; none where it began by itself. */
  among?: BookingKind;
}

function FoundDoctors({ searchName, among }: FoundDoctorsProps) {
  const kind = kindOr(among);
  const doctors = usePages(
    pageNum =>
      call(doctorsOf(kind), { ...asked(), pageNum, searchName, type: '3' }, { read: pageOf(readDoctor) }),
    [searchName],
    { least: 19 },
  );
  useMount(() => (among ? undefined : forgetDoctors)); // the list behind still goes on with them
  return (
    <PageList
      pages={doctors}
      row={doctor => <DoctorRow doctor={doctor} kind={kind} />}
      empty={<EmptyView icon={Stethoscope} title="无搜索结果，请重新输入关键词" />}
    />
  );
}

/** The doctors that the platform counts as the patient's own. */
export function MyDoctorListPage() {
  useHeader({ title: '我的医生' });
  const doctors = usePages(
    pageNum => {
      const { plat: _, ...fields } = asked();
      return call(consults.GetMyDoctorList, { ...fields, pageNum }, { read: pageOf(readDoctor) });
    },
    [],
    { least: 19 },
  );
  return (
    <PageList
      pages={doctors}
      row={doctor => <DoctorRow doctor={doctor} />}
      empty={<NoDoctors reload={doctors.reload} />}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingVertical: 8, paddingHorizontal: 16, backgroundColor: colors.card },
});
