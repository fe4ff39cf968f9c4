import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import type { Option } from '../../trelliskit/overlay/pickers';
import { Pressable, TouchCatcher } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';

/** The visit type and year to filter by. An empty string matches any value. */
export interface VisitFilter {
  type: string;
  year: string;
}

const ANY_OPTION = { label: '不限', value: '' };
const EARLIER_YEARS = 'earlier';

const typeOptions = [
  ANY_OPTION,
  { label: '住院', value: '1' },
  { label: '门诊', value: '0' },
  { label: '急诊', value: '3' },
  { label: '体检', value: '2' },
];

const thisYear = () => new Date().getFullYear();
const buildYearOptions = () => [
  ANY_OPTION,
  ...[0, 1, 2, 3, 4].map(yearsAgo => {
    const year = String(thisYear() - yearsAgo);
    return { label: `${year}年`, value: year };
  }),
  { label: '更早', value: EARLIER_YEARS },
];

/**
 * Returns the time range for the year filter. `EARLIER_YEARS` covers everything before the five most recent calendar
 * years. An empty `year` sets no limits.
 */
export function dateRangeOf(year: string): { startDateTime?: string; endDateTime?: string } {
  if (!year) return {};
  if (year === EARLIER_YEARS) return { endDateTime: `${thisYear() - 5}-12-31 23:59:59` };
  return { startDateTime: `${year}-01-01 00:00:00`, endDateTime: `${year}-12-31 23:59:59` };
}

interface VisitFilterBarProps {
  filter: VisitFilter;
  onChange(filter: VisitFilter): void;
  /** The visit list. An open drop-down menu is drawn over this list. */
  children: ReactNode;
}

export function VisitFilterBar({ filter, onChange, children }: VisitFilterBarProps) {
  const themed = useFilterStyles();
  const [expandedField, setExpandedField] = useState<keyof VisitFilter>();
  const closeMenu = () => setExpandedField(undefined);
  useBackKey(expandedField && closeMenu);
  const filterMenus = [
    { field: 'type', label: '就诊类型', options: typeOptions },
    { field: 'year', label: '就诊时间', options: buildYearOptions() },
  ] as const;
  const expandedMenu = filterMenus.find(({ field }) => field === expandedField);
  return (
    <View style={themed.page}>
      <View style={themed.bar}>
        {filterMenus.map(({ field, label, options }) => {
          const valueStyle = filter[field] || field === expandedField ? themed.selectedValue : themed.value;
          return (
            <Pressable
              key={field}
              style={themed.button}
              onPress={() => setExpandedField(field === expandedField ? undefined : field)}
              accessibilityRole="button"
              accessibilityState={{ expanded: field === expandedField }}
            >
              <Text style={themed.label}>{label}</Text>
              <Text style={valueStyle}>{options.find(({ value }) => value === filter[field])?.label}</Text>
              <ChevronDown size={16} color={valueStyle.color} />
            </Pressable>
          );
        })}
      </View>
      <View style={themed.page}>
        {children}
        {expandedMenu && (
          <>
            {/* The menu isn't inside this backdrop, because VoiceOver can't reach controls inside a pressable. */}
            <TouchCatcher
              style={themed.backdrop}
              onPress={closeMenu}
              // Without this handler, VoiceOver presses the backdrop's centre, where the menu may be.
              onAccessibilityTap={closeMenu}
              accessibilityLabel="关闭筛选"
            />
            <DropDownMenu
              label={expandedMenu.label}
              options={expandedMenu.options}
              selected={filter[expandedMenu.field]}
              onSelect={value => {
                closeMenu();
                if (value !== filter[expandedMenu.field])
                  onChange({ ...filter, [expandedMenu.field]: value });
              }}
              isRightAligned={expandedMenu.field === 'year'}
            />
          </>
        )}
      </View>
    </View>
  );
}

interface DropDownMenuProps {
  label: string;
  options: readonly Option<string>[];
  selected: string;
  onSelect(value: string): void;
  isRightAligned: boolean;
}

/** The drop-down menu below a filter button. The selected option is listed first. */
function DropDownMenu({ label, options, selected, onSelect, isRightAligned }: DropDownMenuProps) {
  const themed = useFilterStyles();
  const selectedOptions = options.filter(({ value }) => value === selected);
  const otherOptions = options.filter(({ value }) => value !== selected);
  return (
    <View
      style={[themed.menu, isRightAligned ? themed.menuAtEnd : themed.menuAtStart]}
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
    >
      {[...selectedOptions, ...otherOptions].map(({ value, label: name }, index) => (
        <Pressable
          key={value}
          style={[themed.option, index > 0 && themed.optionDivider]}
          onPress={() => onSelect(value)}
          accessibilityRole="radio"
          accessibilityState={{ checked: value === selected }}
        >
          <Text style={[themed.optionText, value === selected && themed.selectedOption]}>{name}</Text>
          {value === selected && <ChevronDown size={16} color={themed.selectedValue.color} />}
        </Pressable>
      ))}
    </View>
  );
}

const useFilterStyles = themedStyles(({ primary }) => ({
  page: { flex: 1 },
  bar: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
  },
  button: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { fontSize: 14, color: colors.secondaryText },
  value: { fontSize: 14, color: colors.text },
  selectedValue: { fontSize: 14, fontWeight: '600', color: primary },
  backdrop: { ...StyleSheet.absoluteFill },
  menu: {
    position: 'absolute',
    top: 2,
    width: 130,
    borderRadius: 10,
    backgroundColor: colors.card,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.16)',
  },
  menuAtStart: { left: 66 },
  menuAtEnd: { right: 16 },
  option: { minHeight: 44, marginHorizontal: 16, flexDirection: 'row', alignItems: 'center' },
  optionDivider: { borderTopWidth: 1, borderColor: colors.line },
  optionText: { flex: 1, lineHeight: 22 },
  selectedOption: { fontWeight: '600', color: primary },
}));
