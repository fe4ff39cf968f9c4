import { useNavigation } from '@react-navigation/native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { type Option, OptionList } from '../../trelliskit/overlay/pickers';
import { Pressable, TouchCatcher } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { DepartmentColumns } from './DepartmentColumns';
import type { Department, DepartmentGroup } from './departments';

export interface DoctorFilter {
  department: Department;
  profession: string;
  /** "3" for all doctors, "2" for the user's favourites, "1" for doctors the patient has consulted. */
  relation: string;
}

export const anyDepartment: Department = { deptName: '全部科室', deptCode: '' };

const professionOptions: readonly Option<string>[] = [
  { label: '全部职称', value: '' },
  ...['主任医师', '副主任医师', '主治医师', '住院医师'].map(value => ({ label: value, value })),
];
const relationOptions: readonly Option<string>[] = [
  { label: '全部', value: '3' },
  { label: '我收藏的医生', value: '2' },
  { label: '我就诊的医生', value: '1' },
];

interface DoctorFiltersProps {
  groups: readonly DepartmentGroup[];
  filter: DoctorFilter;
  onChange(filter: DoctorFilter): void;
  /** The doctor list. An open filter panel is drawn on top of this list. */
  children: ReactNode;
}

/** The filter bar of the doctor list. Each filter opens a panel of options over the list. */
export function DoctorFilters({ groups, filter, onChange, children }: DoctorFiltersProps) {
  const themed = useFilterStyles();
  const { primary } = usePalette();
  const navigation = useNavigation();
  const [openPanelIndex, setOpenPanelIndex] = useState(-1);
  const closePanel = () => setOpenPanelIndex(-1);
  // The search screen can open while a panel is open, and then the back key belongs to that screen.
  useBackKey(openPanelIndex < 0 ? undefined : () => navigation.isFocused() && closePanel());
  const { department, profession, relation } = filter;
  const labelOf = (options: readonly Option<string>[], code: string) =>
    options.find(({ value }) => value === code)?.label ?? '';
  const filterButtons = [
    { label: department.deptName, isActive: !!department.deptCode },
    { label: labelOf(professionOptions, profession), isActive: !!profession },
    { label: labelOf(relationOptions, relation), isActive: relation !== '3' },
  ];
  const applyFilter = (changes: Partial<DoctorFilter>) => {
    closePanel();
    onChange({ ...filter, ...changes });
  };
  const anyDepartmentGroup = { oneDeptName: anyDepartment.deptName, twoDeptVos: [anyDepartment] };
  return (
    <View style={themed.page}>
      <View style={themed.bar}>
        {filterButtons.map(({ label, isActive }, index) => {
          const isOpen = index === openPanelIndex;
          const Arrow = isOpen ? ChevronUp : ChevronDown;
          const closedColor = isActive ? colors.text : colors.secondaryText;
          const color = isOpen ? primary : closedColor;
          return (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the filters have fixed positions
              key={index}
              style={themed.filterButton}
              onPress={() => setOpenPanelIndex(isOpen ? -1 : index)}
              accessibilityRole="button"
              accessibilityState={{ expanded: isOpen }}
            >
              <Text
                style={[themed.filterLabel, (isActive || isOpen) && themed.activeText, { color }]}
                numberOfLines={1}
              >
                {label}
              </Text>
              <Arrow size={16} color={color} style={themed.arrow} />
            </Pressable>
          );
        })}
      </View>
      <View style={themed.page}>
        {children}
        {openPanelIndex >= 0 && (
          <View style={themed.backdrop}>
            <View style={[themed.panel, openPanelIndex === 0 && themed.departmentPanel]}>
              {openPanelIndex === 0 && (
                <DepartmentColumns
                  groups={[anyDepartmentGroup, ...groups]}
                  selected={department}
                  onSelect={newDepartment => applyFilter({ department: newDepartment })}
                />
              )}
              {openPanelIndex === 1 && (
                <OptionList
                  options={professionOptions}
                  selected={profession}
                  onSelect={value => applyFilter({ profession: value })}
                />
              )}
              {openPanelIndex === 2 && (
                <OptionList
                  options={relationOptions}
                  selected={relation}
                  onSelect={value => applyFilter({ relation: value })}
                />
              )}
            </View>
            {/* This pressable must neither contain nor overlap the panel: on iOS, a screen reader can't reach controls
                inside it, and presses it at its centre. */}
            <TouchCatcher style={themed.page} onPress={closePanel} accessibilityLabel="关闭筛选" />
          </View>
        )}
      </View>
    </View>
  );
}

const useFilterStyles = themedStyles(() => ({
  page: { flex: 1 },
  bar: { flexDirection: 'row', backgroundColor: colors.card },
  filterButton: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
  },
  filterLabel: { flexShrink: 1, fontSize: 14 },
  arrow: { flexShrink: 0 },
  activeText: { fontWeight: '600' },
  backdrop: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    backgroundColor: 'rgba(0, 0, 0, 0.4)',
  },
  panel: {
    maxHeight: 300,
    overflow: 'hidden',
    borderTopWidth: 1,
    borderColor: colors.line,
    borderBottomLeftRadius: 14,
    borderBottomRightRadius: 14,
    backgroundColor: colors.card,
  },
  departmentPanel: { height: 300 },
}));
