import Funnel from 'lucide-react-native/icons/funnel';
import { StyleSheet } from 'react-native';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { browseEndpointOf } from '../operations';

const parseCampuses = listParser(recordParser({ hospitalNo: textOf, hospitalAllName: textOf }));

interface CampusFilterProps {
  selected: string;
  onSelect(hospitalNo: string): void;
}

export function CampusFilter({ selected, onSelect }: CampusFilterProps) {
  const { service, launchText, call } = useService();
  const campuses = useLoad(
    () =>
      call(
        browseEndpointOf(service, 'QueryHospitalInfo'),
        { agreementFlag: '2', appCode: launchText('app'), pageNum: 1, pageSize: 20 },
        { parse: parseCampuses },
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
  const pickCampus = async () => {
    const hospitalNo = await pickOption(service, options, selected, '选择院区');
    if (hospitalNo !== undefined) onSelect(hospitalNo);
  };
  return (
    <Pressable style={styles.bar} onPress={pickCampus} accessibilityRole="button">
      <Text style={styles.campus}>{options.find(({ value }) => value === selected)?.label}</Text>
      <Text style={styles.label}>筛选</Text>
      <Funnel size={16} color={colors.secondaryText} />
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
  campus: { flex: 1, fontSize: 15 },
  label: { fontSize: 14, color: colors.secondaryText },
});
