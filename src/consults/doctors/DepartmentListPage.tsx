import Building2 from 'lucide-react-native/icons/building-2';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { listParser } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { SearchButton, SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage, useBottomInset } from '../../trelliskit/views';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { colors } from '../../trelliskit/views/theme';
import { consultOperations } from '../operations';
import { DepartmentColumns } from './DepartmentColumns';
import { parseDepartment, useDepartments } from './departments';
import { kindOrRegular } from './doctor';

const noDepartmentsView = <EmptyView icon={Building2} title="暂无科室信息" />;

/** Lists the departments. Selecting a department opens the list of its doctors. */
export function DepartmentListPage({ route }: ScreenProps<'DepartmentListPage'>) {
  const { titleName, isFamousDoctors } = route.params ?? {};
  const bookingParams = { titleName, isFamousDoctors: kindOrRegular(isFamousDoctors) };
  const navigate = useNavigate();
  const departments = useDepartments();
  const bottomInset = useBottomInset();
  useHeader({ title: titleName ?? '预约复诊' });
  return (
    <Loaded load={departments} emptyView={noDepartmentsView}>
      {groups => (
        <View style={[styles.page, { paddingBottom: bottomInset }]}>
          <View style={styles.search}>
            <SearchButton
              isOnCard
              placeholder="请输入科室名称"
              onPress={() => navigate('SearchDepartmentListPage', bookingParams)}
            />
          </View>
          <DepartmentColumns
            groups={groups}
            onSelect={item => navigate('DoctorListPage', { ...bookingParams, item })}
          />
        </View>
      )}
    </Loaded>
  );
}

/** A search query. Each search creates a new object, so repeating the same text sends a new request. */
interface DepartmentQuery {
  deptName: string;
}

export function SearchDepartmentListPage({ route }: ScreenProps<'SearchDepartmentListPage'>) {
  const { toast } = useService();
  const [query, setQuery] = useState<DepartmentQuery>();
  const search = (deptName: string) => {
    if (deptName.trim()) setQuery({ deptName });
    else toast('请输入搜索内容');
  };
  return (
    <View style={styles.page}>
      <SearchHeader placeholder="请输入科室名称" onSearch={search} onClear={() => setQuery(undefined)} />
      {query && <SearchResults query={query} bookingParams={route.params} />}
    </View>
  );
}

interface SearchResultsProps {
  query: DepartmentQuery;
  bookingParams: ScreenProps<'SearchDepartmentListPage'>['route']['params'];
}

function SearchResults({ query, bookingParams }: SearchResultsProps) {
  const { launchText, call } = useService();
  const navigate = useNavigate();
  const results = useLoad(() => {
    const fields = { hospitalNo: launchText('hospitalNo'), ...query, deptType: '1', deptFlag: '2' };
    return call(consultOperations.Getstandardhospdepts, fields, { parse: listParser(parseDepartment) });
  }, [query]);
  return (
    <Loaded load={results} emptyView={noDepartmentsView}>
      {departments => (
        <ScrollPage>
          {departments.map((item, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two departments may have the same name
            <Card key={index} onPress={() => navigate('DoctorListPage', { ...bookingParams, item })}>
              <LinkRow icon={Building2} name={item.deptName} />
            </Card>
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: {
    paddingTop: 4,
    paddingBottom: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.card,
  },
});
