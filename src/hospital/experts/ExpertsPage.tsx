import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { platform } from '../../trelliskit/device/platform';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, useBottomRoom } from '../../trelliskit/views';
import { Pager } from '../../trelliskit/views/pager';
import { Pressable } from '../../trelliskit/views/pressable';
import { Tabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { experts } from '../operations';
import { introducesDepartments } from '../rules';

const readDoctor = recordOf({
  doctorName: textOf,
  title: textOf,
  deptName: textOf,
  headImg: textOf,
  introduction: textOf,
});
export type ExpertDoctor = ReturnType<typeof readDoctor>;

const readDepartment = recordOf({
  name: textOf,
  introduction: textOf,
  districtDoctorVos: eachOf(readDoctor),
});
export type ExpertDepartment = ReturnType<typeof readDepartment>;

const readDistricts = eachOf(recordOf({ districtName: textOf, districtDeptVos: eachOf(readDepartment) }));

/** The hospital's doctors, by district and department. */
export function ExpertsPage() {
  const { launch, call } = useService();
  useHeader({ title: '专家介绍' });
  const [page, setPage] = useState(0);
  const load = useLoad(
    () => call(experts.GetdoctorintroUrl, { hospitalNo: launch.hospitalNo }, { read: readDistricts }),
    [],
  );
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {districts => (
        <View style={styles.page}>
          <Tabs names={districts.map(({ districtName }) => districtName)} chosen={page} choose={setPage} />
          <Pager page={page} turn={setPage} fixed={platform === 'ios'}>
            {districts.map(({ districtName, districtDeptVos }) => (
              <Departments key={districtName} departments={districtDeptVos} />
            ))}
          </Pager>
        </View>
      )}
    </Loaded>
  );
}

function Departments({ departments }: { departments: readonly ExpertDepartment[] }) {
  const room = useBottomRoom();
  return (
    <FlatList
      data={departments}
      // A large hospital has eighty: those out of sight are drawn as they come into it.
      initialNumToRender={5}
      maxToRenderPerBatch={5}
      windowSize={5}
      renderItem={({ item }) => <DepartmentCard department={item} />}
      ListEmptyComponent={<EmptyView />}
      contentContainerStyle={[styles.list, { paddingBottom: 24 + room }]}
    />
  );
}

function DepartmentCard({ department }: { department: ExpertDepartment }) {
  const service = useService();
  const open = useOpen();
  const themed = useDepartmentStyles();
  return (
    <Card>
      <Pressable
        style={themed.bar}
        disabled={!introducesDepartments(service)}
        onPress={() => open('DeptDetailPage', { item: department })}
        accessibilityRole={introducesDepartments(service) ? 'button' : 'header'}
      >
        <Text style={themed.name}>{department.name}</Text>
        {introducesDepartments(service) && (
          <>
            <Text style={themed.more}>科室介绍</Text>
            <ChevronRight size={18} color="#FFFFFF" />
          </>
        )}
      </Pressable>
      <View style={styles.doctors}>
        {department.districtDoctorVos.map((doctor, place) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: two doctors may have one name
            key={place}
            style={styles.doctor}
            onPress={() => open('DoctorInfoDetailPage', { item: doctor })}
            accessibilityRole="button"
          >
            <Text style={[styles.doctorName, doctor.doctorName.length > 5 && styles.longName]}>
              {doctor.doctorName}
            </Text>
          </Pressable>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  list: { flexGrow: 1, paddingTop: 12, paddingHorizontal: 16, gap: 12 },
  doctors: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  doctor: {
    width: '31%',
    minHeight: 44,
    padding: 6,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.page,
  },
  doctorName: { textAlign: 'center' },
  longName: { fontSize: 13, lineHeight: 18 },
});

const useDepartmentStyles = themedStyles(({ ink }) => ({
  bar: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 8,
    backgroundColor: ink,
  },
  name: { flex: 1, fontSize: 16, fontWeight: '600', color: '#FFFFFF' },
  more: { fontSize: 14, color: '#FFFFFF' },
}));
