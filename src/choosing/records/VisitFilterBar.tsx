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

const ANY = { label: '不限', value: '' };
const EARLIER = 'earlier';

const types = [
  ANY,
  { label: '住院', value: '1' },
  { label: '门诊', value: '0' },
  { label: '急诊', value: '3' },
  { label: '体检', value: '2' },
];

const thisYear = () => new Date().getFullYear();
const years = () => [
  ANY,
  ...[0, 1, 2, 3, 4].map(before => {
    const year = String(thisYear() - before);
    return { label: `${year}年`, value: year };
  }),
  { label: '更早', value: EARLIER },
];

/**
 * Returns the time range for the year filter. `EARLIER` covers everything before the five most recent calendar years.
 * An empty `year` sets no limits.
 */
export function yearsOf(year: string): { startDateTime?: string; endDateTime?: string } {
  if (!year) return {};
  if (year === EARLIER) return { endDateTime: `${thisYear() - 5}-12-31 23:59:59` };
  return { startDateTime: `${year}-01-01 00:00:00`, endDateTime: `${year}-12-31 23:59:59` };
}

interface VisitFilterBarProps {
  filter: VisitFilter;
  change(filter: VisitFilter): void;
  /** The visit list. An open drop-down menu is drawn over this list. */
  children: ReactNode;
}

/** Filters the visit list by visit type and year. */
export function VisitFilterBar({ filter, change, children }: VisitFilterBarProps) {
  const themed = useFilterStyles();
  const [opened, setOpened] = useState<keyof VisitFilter>();
  const close = () => setOpened(undefined);
  useBackKey(opened && close);
  const filters = [
    { field: 'type', label: '就诊类型', options: types },
    { field: 'year', label: '就诊时间', options: years() },
  ] as const;
  const menu = filters.find(({ field }) => field === opened);
  return (
    <View style={themed.page}>
      <View style={themed.bar}>
        {filters.map(({ field, label, options }) => {
          const color = filter[field] || field === opened ? themed.selected : themed.value;
          return (
            <Pressable
              key={field}
              style={themed.button}
              onPress={() => setOpened(field === opened ? undefined : field)}
              accessibilityRole="button"
              accessibilityState={{ expanded: field === opened }}
            >
              <Text style={themed.label}>{label}</Text>
              <Text style={color}>{options.find(({ value }) => value === filter[field])?.label}</Text>
              <ChevronDown size={16} color={color.color} />
            </Pressable>
          );
        })}
      </View>
      <View style={themed.page}>
        {children}
        {menu && (
          <TouchCatcher style={themed.mask} onPress={close} accessibilityLabel="关闭筛选">
            <DropMenu
              label={menu.label}
              options={menu.options}
              selected={filter[menu.field]}
              choose={value => {
                close();
                if (value !== filter[menu.field]) change({ ...filter, [menu.field]: value });
              }}
              atEnd={menu.field === 'year'}
            />
          </TouchCatcher>
        )}
      </View>
    </View>
  );
}

interface DropMenuProps {
  label: string;
  options: readonly Option<string>[];
  selected: string;
  choose(value: string): void;
  atEnd: boolean;
}

/** The drop-down menu below a filter button. The selected option is listed first. */
function DropMenu({ label, options, selected, choose, atEnd }: DropMenuProps) {
  const themed = useFilterStyles();
  const inForce = options.filter(({ value }) => value === selected);
  const others = options.filter(({ value }) => value !== selected);
  return (
    <View
      style={[themed.menu, atEnd ? themed.atEnd : themed.atStart]}
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
    >
      {[...inForce, ...others].map(({ value, label: name }, index) => (
        <Pressable
          key={value}
          style={[themed.option, index > 0 && themed.next]}
          onPress={() => choose(value)}
          accessibilityRole="radio"
          accessibilityState={{ checked: value === selected }}
        >
          <Text style={[themed.optionText, value === selected && themed.chosenOption]}>{name}</Text>
          {value === selected && <ChevronDown size={16} color={themed.selected.color} />}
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
  selected: { fontSize: 14, fontWeight: '600', color: primary },
  mask: { ...StyleSheet.absoluteFill },
  menu: {
    position: 'absolute',
    top: 2,
    width: 130,
    borderRadius: 10,
    backgroundColor: colors.card,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.16)',
  },
  atStart: { left: 66 },
  atEnd: { right: 16 },
  option: { minHeight: 44, marginHorizontal: 16, flexDirection: 'row', alignItems: 'center' },
  next: { borderTopWidth: 1, borderColor: colors.line },
  optionText: { flex: 1, lineHeight: 22 },
  chosenOption: { fontWeight: '600', color: primary },
}));
