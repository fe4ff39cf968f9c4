import { type ReactElement, useState } from 'react';
import { FlatList, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useBottomInset } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { HospitalLogo } from './logos';
import type { Department } from './records';
import { loadDepartments } from './requests';

/** Lists the hospital's departments and their clinics. */
export function VisitInfoRootPage() {
  const { service, theme } = useService();
  useHeader({ title: '出诊信息' });
  const departments = useLoad(() => loadDepartments(service), []);
  return (
    <View style={styles.page}>
      {!!theme.HospitalName && (
        <View style={styles.hospital}>
          <HospitalLogo />
          <Text style={styles.hospitalName}>{theme.HospitalName}</Text>
        </View>
      )}
      <Loaded load={departments} emptyView={<EmptyView />}>
        {loadedDepartments => <Departments departments={loadedDepartments} />}
      </Loaded>
    </View>
  );
}

function Departments({ departments }: { departments: readonly Department[] }) {
  const navigate = useNavigate();
  const themed = useColumnStyles();
  const [selectedIndex, setSelectedIndex] = useState(0);
  const department = departments[selectedIndex] ?? departments[0];
  return (
    <View style={styles.columns}>
      <Column
        accessibilityRole="tablist"
        style={styles.departmentColumn}
        rows={departments}
        renderRow={({ name }, index) => (
          <Pressable
            style={[styles.department, index === selectedIndex && themed.selected]}
            onPress={() => setSelectedIndex(index)}
            accessibilityRole="tab"
            accessibilityState={{ selected: index === selectedIndex }}
          >
            <Text style={[styles.name, index === selectedIndex && themed.selectedText]}>{name}</Text>
          </Pressable>
        )}
      />
      <Column
        key={selectedIndex}
        style={styles.clinicColumn}
        rows={department?.clinics ?? []}
        renderRow={clinic => (
          <Pressable
            style={styles.clinic}
            onPress={() =>
              navigate('SpecialistTeamPage', { item: clinic, firstDeptName: department?.name ?? '' })
            }
            accessibilityRole="button"
          >
            <Text style={styles.clinicName}>{clinic.name}</Text>
          </Pressable>
        )}
        emptyView={<EmptyView title="暂无门诊" />}
      />
    </View>
  );
}

interface ColumnProps<T> extends Pick<ViewProps, 'accessibilityRole'> {
  rows: readonly T[];
  renderRow(item: T, index: number): ReactElement;
  emptyView?: ReactElement;
  style: ViewStyle;
}

/**
 * A scrolling column. A large hospital has about eighty departments, so only the rows near the visible area are
 * rendered.
 */
function Column<T>({ rows, renderRow, emptyView, ...listProps }: ColumnProps<T>) {
  const bottomInset = useBottomInset();
  return (
    <FlatList
      {...listProps}
      data={rows}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item, index }) => renderRow(item, index)}
      initialNumToRender={16}
      windowSize={5}
      ListEmptyComponent={emptyView}
      contentContainerStyle={{ paddingBottom: bottomInset }}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hospital: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  hospitalName: { flexShrink: 1, fontSize: 16, fontWeight: '600' },
  columns: { flex: 1, flexDirection: 'row' },
  departmentColumn: { width: '38%', flexGrow: 0 },
  clinicColumn: { flex: 1, backgroundColor: colors.card },
  department: {
    minHeight: 52,
    justifyContent: 'center',
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderLeftWidth: 4,
    borderColor: 'transparent',
  },
  name: { fontSize: 15, lineHeight: 21, color: colors.secondaryText },
  clinic: {
    minHeight: 52,
    justifyContent: 'center',
    marginHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  clinicName: { fontSize: 16, lineHeight: 22 },
});

const useColumnStyles = themedStyles(({ primary }) => ({
  selected: { backgroundColor: colors.card, borderColor: primary },
  selectedText: { color: primary, fontWeight: '600' },
}));
