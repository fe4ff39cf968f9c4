import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { isSameValue } from '../../trelliskit/rules/json';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import type { Department, DepartmentGroup } from './departments';

interface DepartmentColumnsProps {
  groups: readonly DepartmentGroup[];
  /**
   * The selected department. If given, the departments are radio buttons. If omitted, they are plain buttons with an
   * arrow.
   */
  selected?: Department;
  onSelect(department: Department): void;
}

/** Shows department groups on the left and the selected group's departments on the right. Each column scrolls. */
export function DepartmentColumns({ groups, selected, onSelect }: DepartmentColumnsProps) {
  const themed = useColumnStyles();
  const { primary } = usePalette();
  const [groupIndex, setGroupIndex] = useState(() =>
    Math.max(
      0,
      groups.findIndex(({ twoDeptVos }) => twoDeptVos.some(department => isSameValue(department, selected))),
    ),
  );
  return (
    <View style={themed.columns}>
      <ScrollView style={themed.groups} accessibilityRole="tablist">
        {groups.map(({ oneDeptName }, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: two groups may have the same name
            key={index}
            style={[themed.group, index === groupIndex && themed.selectedGroup]}
            onPress={() => setGroupIndex(index)}
            accessibilityRole="tab"
            accessibilityState={{ selected: index === groupIndex }}
          >
            {index === groupIndex && <View style={themed.selectionBar} />}
            <Text style={[themed.groupName, index === groupIndex && themed.selectedText]}>{oneDeptName}</Text>
          </Pressable>
        ))}
      </ScrollView>
      <ScrollView key={groupIndex} style={themed.departments}>
        {groups[groupIndex]?.twoDeptVos.map((department, index) => {
          const isSelected = isSameValue(department, selected);
          return (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the list may contain duplicate departments
              key={index}
              style={themed.department}
              onPress={() => onSelect(department)}
              accessibilityRole={selected ? 'radio' : 'button'}
              accessibilityState={selected && { checked: isSelected }}
            >
              <Text style={[themed.departmentName, isSelected && themed.selectedText]}>
                {department.deptName}
              </Text>
              {isSelected && <Check size={18} color={primary} />}
              {!selected && <ChevronRight size={18} color={colors.arrow} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const useColumnStyles = themedStyles(({ primary }) => ({
  columns: { flex: 1, flexDirection: 'row' },
  // `flex` can't set the columns' widths, because the `flexGrow` in `ScrollView`'s own style takes precedence over it.
  groups: { flexGrow: 1, flexBasis: 0, backgroundColor: colors.page },
  departments: { flexGrow: 2, flexBasis: 0, backgroundColor: colors.card },
  group: {
    minHeight: 55,
    justifyContent: 'center',
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderBottomWidth: 1,
    borderColor: '#E9EBEE',
  },
  selectedGroup: { backgroundColor: colors.card, borderColor: colors.card },
  selectionBar: {
    position: 'absolute',
    left: 0,
    top: 14,
    bottom: 14,
    width: 4,
    borderRadius: 2,
    backgroundColor: primary,
  },
  groupName: { fontSize: 15, lineHeight: 21, color: colors.secondaryText },
  selectedText: { color: primary, fontWeight: '600' },
  department: {
    minHeight: 55,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 10,
    paddingRight: 16,
    marginLeft: 16,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  departmentName: { flex: 1, fontSize: 16, lineHeight: 22 },
}));
