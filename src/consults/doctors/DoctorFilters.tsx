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
  type: string;
}

export const allDepartments: Department = { deptName: '全部科室', deptCode: '' };

const professions: readonly Option<string>[] = [
  { label: '全部职称', value: '' },
  ...['主任医师', '副主任医师', '主治医师', '住院医师'].map(value => ({ label: value, value })),
];
const relations: readonly Option<string>[] = [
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
  const [openPanel, setOpenPanel] = useState(-1);
  const close = () => setOpenPanel(-1);
  useBackKey(openPanel < 0 ? undefined : close);
  const { department, profession, type } = filter;
  const labelOf = (options: readonly Option<string>[], code: string) =>
    options.find(({ value }) => value === code)?.label ?? '';
  const filters = [
    { label: department.deptName, isActive: !!department.deptCode },
    { label: labelOf(professions, profession), isActive: !!profession },
    { label: labelOf(relations, type), isActive: type !== '3' },
  ];
  const applyFilter = (changes: Partial<DoctorFilter>) => {
    close();
    onChange({ ...filter, ...changes });
  };
  const allGroup = { oneDeptName: allDepartments.deptName, twoDeptVos: [allDepartments] };
  return (
    <View style={themed.page}>
      <View style={themed.bar}>
        {filters.map(({ label, isActive }, index) => {
          const isOpen = index === openPanel;
          const Arrow = isOpen ? ChevronUp : ChevronDown;
          const color = isOpen ? primary : isActive ? colors.text : colors.secondaryText;
          return (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the filters have fixed positions
              key={index}
              style={themed.filter}
              onPress={() => setOpenPanel(isOpen ? -1 : index)}
              accessibilityRole="button"
              accessibilityState={{ expanded: isOpen }}
            >
              <Text
                style={[themed.text, (isActive || isOpen) && themed.inForce, { color }]}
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
        {openPanel >= 0 && (
          <TouchCatcher style={themed.mask} onPress={close} accessibilityLabel="关闭筛选">
            <TouchCatcher style={[themed.panel, openPanel === 0 && themed.tall]} accessible={false}>
              {openPanel === 0 && (
                <DepartmentColumns
                  groups={[allGroup, ...groups]}
                  selected={department}
                  onSelect={newDepartment => applyFilter({ department: newDepartment })}
                />
              )}
              {openPanel === 1 && (
                <OptionList
                  options={professions}
                  selected={profession}
                  onSelect={value => applyFilter({ profession: value })}
                />
              )}
              {openPanel === 2 && (
                <OptionList
                  options={relations}
                  selected={type}
                  onSelect={value => applyFilter({ type: value })}
                />
              )}
            </TouchCatcher>
          </TouchCatcher>
        )}
      </View>
    </View>
  );
}

const useFilterStyles = themedStyles(() => ({
  page: { flex: 1 },
  bar: { flexDirection: 'row', backgroundColor: colors.card },
  filter: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
  },
  text: { flexShrink: 1, fontSize: 14 },
  arrow: { flexShrink: 0 },
  inForce: { fontWeight: '600' },
  mask: {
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
  tall: { height: 300 },
}));
