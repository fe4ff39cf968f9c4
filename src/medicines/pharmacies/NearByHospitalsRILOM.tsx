import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import { View } from 'react-native';
import { type Fields, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { type MapCoordinates, showDirections } from '../../trelliskit/with-host/places';
import { medicineOperations } from '../operations';
import { WithPosition } from './WithPosition';

const parseDrugstore = recordParser({
  drugstoreName: textOf,
  disdanceStr: textOf,
  disUnit: textOf,
  province: textOf,
  city: textOf,
  county: textOf,
  address: textOf,
});
type Drugstore = ReturnType<typeof parseDrugstore> & MapCoordinates;

const parseDrugstoreRows = (raw: unknown) => ({ rows: listParser(parseDrugstore)(raw) });

/** Lists the nearby pharmacies that the platform returns, with directions to each. */
export function NearByHospitalsRILOM({ route }: ScreenProps<'NearByHospitalsRILOM'>) {
  const { launchText } = useService();
  useHeader({ title: '附近药店' });
  const { hospitalNo } = route.params;
  return (
    <WithPosition advice="请在系统设置中开启定位服务">
      {position => <Drugstores query={{ appCode: launchText('app'), hospitalNo, ...position }} />}
    </WithPosition>
  );
}

function Drugstores({ query }: { query: Fields }) {
  const { call } = useService();
  const drugstores = usePages(
    () => call(medicineOperations.getdrugstores, query, { parse: parseDrugstoreRows }),
    [],
  );
  return (
    <PageList
      pages={drugstores}
      surface="fullWidth"
      renderRow={(drugstore, index) => <DrugstoreRow drugstore={drugstore} ordinal={index + 1} />}
      emptyView={<EmptyView icon={MapPin} title="附近暂无药店" />}
    />
  );
}

function DrugstoreRow({ drugstore, ordinal }: { drugstore: Drugstore; ordinal: number }) {
  const service = useService();
  const themed = useRowStyles();
  const { primary } = usePalette();
  const { drugstoreName, disdanceStr, disUnit, province, city, county, address } = drugstore;
  return (
    <View style={themed.row}>
      <Text style={themed.ordinal}>{ordinal}</Text>
      <View style={themed.texts}>
        <View style={themed.textRow}>
          <Text style={themed.name}>{drugstoreName}</Text>
          {!!disdanceStr && <Text style={themed.distance}>{`约${disdanceStr}${disUnit}`}</Text>}
        </View>
        <View style={themed.textRow}>
          <Text style={themed.address}>{province + city + county + address}</Text>
          <Pressable
            style={themed.directionsButton}
            hitSlop={6}
            onPress={() => void showDirections(service, address, drugstore)}
            accessibilityRole="button"
            accessibilityLabel={`到这去：${drugstoreName}`}
          >
            <Text style={themed.directionsText}>到这去</Text>
            <Navigation size={16} color={primary} />
          </Pressable>
        </View>
      </View>
    </View>
  );
}

const useRowStyles = themedStyles(({ primary, tint }) => ({
  row: { flexDirection: 'row' },
  ordinal: { width: 26, fontSize: 15, lineHeight: 24, color: colors.tertiaryText },
  texts: { flex: 1, gap: 4 },
  textRow: { flexDirection: 'row', gap: 12 },
  name: { flex: 1, fontSize: 16, lineHeight: 24, fontWeight: '600' },
  distance: { fontSize: 15, lineHeight: 24, color: colors.secondaryText },
  address: { flex: 1, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  directionsButton: {
    alignSelf: 'flex-end',
    minHeight: 34,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    borderRadius: 17,
    backgroundColor: tint,
  },
  directionsText: { fontSize: 15, fontWeight: '600', color: primary },
}));
