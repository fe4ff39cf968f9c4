import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ListFilter from 'lucide-react-native/icons/list-filter';
import { Pressable, StyleSheet, View } from 'react-native';
import { type Option, pickOne } from '../../trelliskit/overlay/pickers';
import { call } from '../../trelliskit/request';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { launchText } from '../../trelliskit/session';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { browse } from '../operations';

/** A type of visit and a year; empty where it doesn't matter. */
export interface VisitFilter {
  type: string;
  year: string;
}

const ANY = { label: '不限', value: '' };
const EARLIER = 'earlier';

const visitTypes = [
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

/** The first and the last second of the chosen year, or of all before the listed ones. */
export function yearsOf(year: string): { startDateTime?: string; endDateTime?: string } {
  if (!year) return {};
  if (year === EARLIER) return { endDateTime: `${thisYear() - 5}-12-31 23:59:59` };
  return { startDateTime: `${year}-01-01 00:00:00`, endDateTime: `${year}-12-31 23:59:59` };
}

interface VisitFilterBarProps {
  filter: VisitFilter;
  change(filter: VisitFilter): void;
}

export function VisitFilterBar({ filter, change }: VisitFilterBarProps) {
  const button = (field: keyof VisitFilter, label: string, options: readonly Option<string>[]) => (
    <FilterButton
      label={label}
      value={options.find(({ value }) => value === filter[field])?.label ?? ANY.label}
      strong={!!filter[field]}
      press={async () => {
        const value = await pickOne(options, filter[field], label);
        if (value !== undefined) change({ ...filter, [field]: value });
      }}
    />
  );
  return (
    <View style={styles.bar}>
      {button('type', '就诊类型', visitTypes)}
      {button('year', '就诊时间', years())}
    </View>
  );
}

interface FilterButtonProps {
  label: string;
  value: string;
  strong: boolean;
  press(): void;
}

function FilterButton({ label, value, strong, press }: FilterButtonProps) {
  const { ink } = usePalette();
  const color = strong ? ink : colors.text;
  return (
    <Pressable style={styles.button} onPress={press} accessibilityRole="button">
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, { color }, strong && styles.strong]}>{value}</Text>
      <ChevronDown size={16} color={color} />
    </Pressable>
  );
}

const readCampuses = eachOf(recordOf({ hospitalNo: textOf, hospitalAllName: textOf }));

interface CampusFilterProps {
  chosen: string;
  choose(hospitalNo: string): void;
}

/** The campus whose visits are shown. */
export function CampusFilter({ chosen, choose }: CampusFilterProps) {
  const campuses = useLoad(
    () =>
      call(
        browse('QueryHospitalInfo'),
        { agreementFlag: '2', appCode: launchText('app'), pageNum: 1, pageSize: 20 },
        { read: readCampuses },
      ),
    [],
  );
  const options = [
    { label: '全部院区', value: '' },
    ...(campuses.data ?? []).map(({ hospitalNo, hospitalAllName }) => ({
      label: hospitalAllName,
      value: hospitalNo,
    })),
  ];
  const pick = async () => {
    const hospitalNo = await pickOne(options, chosen, '选择院区');
    if (hospitalNo !== undefined) choose(hospitalNo);
  };
  return (
    <Pressable style={styles.bar} onPress={pick} accessibilityRole="button">
      <Text style={styles.campus}>{options.find(({ value }) => value === chosen)?.label}</Text>
      <Text style={styles.label}>筛选</Text>
      <ListFilter size={16} color={colors.second} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
  },
  button: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { fontSize: 14, color: colors.second },
  value: { fontSize: 14 },
  strong: { fontWeight: '600' },
  campus: { flex: 1, fontSize: 15 },
});
