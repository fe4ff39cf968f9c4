import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, useBottomInset } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { TabbedPages } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { expertOperations } from '../operations';
import { hasDepartmentIntroductions } from '../rules';

const parseDoctor = recordParser({
  doctorName: textOf,
  title: textOf,
  deptName: textOf,
  headImg: textOf,
  introduction: textOf,
});
export type ExpertDoctor = ReturnType<typeof parseDoctor>;

const parseDepartment = recordParser({
  name: textOf,
  introduction: textOf,
  districtDoctorVos: listParser(parseDoctor),
});
export type ExpertDepartment = ReturnType<typeof parseDepartment>;

const parseDistricts = listParser(
  recordParser({ districtName: textOf, districtDeptVos: listParser(parseDepartment) }),
);

/** Lists the hospital's doctors by campus (`district` in the platform's data) and department. */
export function ExpertsPage() {
  const { launch, call } = useService();
  useHeader({ title: '专家介绍' });
  const [districtIndex, setDistrictIndex] = useState(0);
  const districts = useLoad(
    () =>
      call(expertOperations.GetdoctorintroUrl, { hospitalNo: launch.hospitalNo }, { parse: parseDistricts }),
    [],
  );
  return (
    <Loaded load={districts} emptyView={<EmptyView />}>
      {loadedDistricts => (
        <View style={styles.page}>
          <TabbedPages
            labels={loadedDistricts.map(({ districtName }) => districtName)}
            selectedIndex={districtIndex}
            onSelect={setDistrictIndex}
          >
            {loadedDistricts.map(({ districtName, districtDeptVos }) => (
              <Departments key={districtName} departments={districtDeptVos} />
            ))}
          </TabbedPages>
        </View>
      )}
    </Loaded>
  );
}

function Departments({ departments }: { departments: readonly ExpertDepartment[] }) {
  const bottomInset = useBottomInset();
  return (
    <FlatList
      data={departments}
      // A large hospital has about eighty departments, so only the cards near the visible area are rendered.
      initialNumToRender={5}
      maxToRenderPerBatch={5}
      windowSize={5}
      renderItem={({ item }) => <DepartmentCard department={item} />}
      ListEmptyComponent={<EmptyView />}
      contentContainerStyle={[styles.list, { paddingBottom: 24 + bottomInset }]}
    />
  );
}

function DepartmentCard({ department }: { department: ExpertDepartment }) {
  const service = useService();
  const navigate = useNavigate();
  const hasIntroductionLink = hasDepartmentIntroductions(service);
  return (
    <Card style={styles.department}>
      <Pressable
        style={styles.header}
        disabled={!hasIntroductionLink}
        onPress={() => navigate('DeptDetailPage', { item: department })}
        accessibilityRole={hasIntroductionLink ? 'button' : undefined}
      >
        <Heading text={department.name}>
          {hasIntroductionLink && (
            <View style={styles.introductionLink}>
              <Text style={styles.introductionLinkText}>科室介绍</Text>
              <ChevronRight size={16} color={colors.arrow} />
            </View>
          )}
        </Heading>
      </Pressable>
      {department.districtDoctorVos.map((doctor, index) => (
        <Pressable
          // biome-ignore lint/suspicious/noArrayIndexKey: two doctors may have the same name
          key={index}
          style={styles.doctor}
          onPress={() => navigate('DoctorInfoDetailPage', { item: doctor })}
          accessibilityRole="button"
        >
          <RoundAvatar source={doctor.headImg} />
          <View style={styles.texts}>
            <View style={styles.nameAndTitle}>
              <Text style={styles.name}>{doctor.doctorName}</Text>
              <Text style={styles.title}>{doctor.title}</Text>
            </View>
            {!!doctor.introduction && (
              <Text style={styles.introduction} numberOfLines={2}>
                {doctor.introduction}
              </Text>
            )}
          </View>
          <ChevronRight size={18} color={colors.arrow} />
        </Pressable>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  list: { flexGrow: 1, paddingTop: 12, paddingHorizontal: 16, gap: 12 },
  department: { paddingTop: 12, paddingBottom: 4 },
  header: { minHeight: 44, justifyContent: 'center' },
  introductionLink: { flexDirection: 'row', alignItems: 'center' },
  introductionLinkText: { fontSize: 14, color: colors.tertiaryText },
  doctor: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  texts: { flex: 1, gap: 2 },
  nameAndTitle: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  title: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  introduction: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
});
