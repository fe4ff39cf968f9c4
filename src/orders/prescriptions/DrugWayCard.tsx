import ChevronRight from 'lucide-react-native/icons/chevron-right';
import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import Truck from 'lucide-react-native/icons/truck';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Choice } from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import { SelectionMark } from '../../trelliskit/form/marks';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card } from '../../trelliskit/views';
import { Fact, Facts, Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { showDirectionsToDrugstore } from '../../trelliskit/with-host/places';
import { homeOf, type ReceiveAddress } from '../addresses/address';
import type { DrugWayChoice } from './drugWay';
import {
  AtHospital,
  DELIVERY,
  Done,
  type Drugstore,
  type DrugWay,
  isSettled,
  type RecipeOrder,
  Unpaid,
  wayNames,
} from './order';

const pharmacies = [
  { value: 1, label: '由院内药房配送' },
  { value: 2, label: '由社会药房配送' },
];

/** Lets the patient choose between home delivery and pick-up at a nearby drugstore. */
export function DrugWayCard({ order, choice }: { order: RecipeOrder; choice: DrugWayChoice }) {
  const { ways, way, drugstores, store, wish, want } = choice;
  return (
    <Card style={styles.card}>
      <WayHeading pharmacy={order.drugstoreName} />
      {ways.length > 0 && (
        <View style={styles.line}>
          <Text style={styles.label}>取药方式</Text>
          <View style={styles.ways}>
            <Choices
              wide
              label="取药方式"
              options={ways.map(value => ({ value, label: wayNames[value] }))}
              selected={way}
              onSelect={selected => want({ way: selected })}
            />
          </View>
        </View>
      )}
      {way === DELIVERY ? (
        <>
          <View style={styles.pharmacies} accessibilityRole="radiogroup">
            {pharmacies.map(({ value, label }) => (
              <Pressable
                key={value}
                style={styles.pharmacy}
                onPress={() => want({ drugStoreType: value })}
                accessibilityRole="radio"
                accessibilityState={{ checked: value === wish.drugStoreType }}
              >
                <SelectionMark selected={value === wish.drugStoreType} />
                <Text style={styles.pharmacyName}>{label}</Text>
              </Pressable>
            ))}
          </View>
          <Receiver choice={choice} />
        </>
      ) : (
        way && (
          <Loaded load={drugstores} empty={<Text style={styles.text}>暂无可自取药店</Text>}>
            {list => (
              <Stores stores={list} selected={store?.drugstoreId} choose={storeId => want({ storeId })} />
            )}
          </Loaded>
        )
      )}
    </Card>
  );
}

const WayHeading = ({ pharmacy }: { pharmacy: string }) => (
  <Heading text="药品配送" icon={Truck}>
    <Text style={styles.text}>{pharmacy}</Text>
  </Heading>
);

const withoutAddress = {
  known: '请编辑收货地址',
  refused: '请编辑收货地址',
  awaited: '正在加载',
  failed: '加载失败，点击重试',
};

function Receiver({ choice: { address, book, reloadBook, want } }: { choice: DrugWayChoice }) {
  const navigate = useNavigate();
  const { primary } = usePalette();
  const isAwaited = !address && book === 'awaited';
  const choose = () => {
    if (book === 'failed') return reloadBook();
    // An address that the patient selects on the next screen must be known here. That screen loads the addresses
    // itself, so it may get them although this card did not.
    const reloadRefused = () => void (book === 'refused' && reloadBook());
    reloadRefused();
    const callBack = (selected?: ReceiveAddress) => {
      want({ addressId: selected?.receiveAddressId });
      reloadRefused();
    };
    navigate('ConsigneeAddressListPage', { titleName: '收货', callBack });
  };
  return (
    <Pressable style={[styles.row, isAwaited && styles.awaited]} onPress={choose} accessibilityRole="button">
      <MapPin size={20} color={primary} />
      {address ? (
        <View style={styles.words}>
          <Text style={styles.name}>{`${address.receiveName}  ${address.cellPhone}`}</Text>
          <Text style={styles.text}>{homeOf(address)}</Text>
        </View>
      ) : (
        <Text style={[styles.words, { color: primary }]}>{withoutAddress[book]}</Text>
      )}
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
}

/** The number of nearby drugstores shown initially. A city can have hundreds. */
const NEAREST = 20;

interface StoresProps {
  stores: readonly Drugstore[];
  selected?: string;
  choose(drugstoreId: string): void;
}

function Stores({ stores, selected, choose }: StoresProps) {
  const [wantsAll, setWantsAll] = useState(false);
  const showsAll = wantsAll || stores.length <= NEAREST;
  const shown = stores.filter(
    (store, index) => showsAll || index < NEAREST || store.drugstoreId === selected,
  );
  return (
    <>
      {shown.map(store => (
        <StoreRow
          key={store.drugstoreId}
          store={store}
          selected={store.drugstoreId === selected}
          choose={() => choose(store.drugstoreId)}
        />
      ))}
      {!showsAll && (
        <View style={styles.more}>
          <Button text="更多药店" onPress={() => setWantsAll(true)} />
        </View>
      )}
    </>
  );
}

interface StoreRowProps {
  store: Drugstore;
  selected: boolean;
  choose(): void;
}

function StoreRow({ store, selected, choose }: StoreRowProps) {
  const { drugstoreName, disdanceStr, disUnit, address } = store;
  const distance = disdanceStr && `据当前位置${disdanceStr}${disUnit}  `;
  return (
    <View style={styles.row}>
      <View style={styles.store}>
        <Choice
          text={drugstoreName}
          description={`${distance}${address}`}
          selected={selected}
          onSelect={choose}
        />
      </View>
      <WayButton to={store} />
    </View>
  );
}

/** A button that shows the route to a drugstore on the host's map. */
const WayButton = ({ to }: { to: Pick<Drugstore, 'drugstoreName'> }) => {
  const service = useService();
  return (
    <Pressable
      style={styles.way}
      onPress={() => showDirectionsToDrugstore(service, to)}
      accessibilityRole="button"
      accessibilityLabel={`到${to.drugstoreName}的路线`}
    >
      <Navigation size={18} color={colors.secondaryText} />
      <Text style={styles.wayText}>路线</Text>
    </Pressable>
  );
};

/** Shows the code that the pharmacy asks for when the patient picks up the medicines. */
function PickUpCode({ code }: { code: string }) {
  const { primary, tint } = usePalette();
  return (
    <View style={[styles.pickUp, { backgroundColor: tint }]}>
      <Text style={styles.text}>领取码</Text>
      <Text style={[styles.code, { color: primary }]}>{code}</Text>
    </View>
  );
}

/** Shows the delivery or pick-up details of a submitted order. */
export function SavedWay({ order }: { order: RecipeOrder }) {
  const { status, getDrugWay, drugstoreName, receiveAddressCache: receiver } = order;
  const isChosen = status === Unpaid || (status === AtHospital && !!getDrugWay);
  if (!isChosen && !isSettled(status)) return null;
  const isSent = getDrugWay === DELIVERY;
  const code = isSent ? '' : order.getDrugCode;
  const isPickedUp = status === Done;
  const person = [receiver.receiveName, receiver.cellPhone].filter(Boolean).join('   ');
  return (
    <Card>
      <WayHeading pharmacy={isSent ? drugstoreName : ''} />
      {!!code && !isPickedUp && <PickUpCode code={code} />}
      <Facts
        facts={[
          isSent || isChosen ? ['取药方式', wayNames[getDrugWay as DrugWay] ?? ''] : ['领取方式', '自取'],
          ['选择快递', isSent ? order.deliveryCompanyNameCn : ''],
          ['收货人', isSent ? person || '--' : ''],
          ['收货地址', isSent ? homeOf(receiver) || '--' : ''],
          ['领取码', isPickedUp && code],
        ]}
      />
      {!isSent && !!drugstoreName && (
        <View style={styles.row}>
          <View style={styles.words}>
            <Fact label={isChosen ? '位置信息' : '领取药店'} kind="ruled">
              {drugstoreName}
            </Fact>
          </View>
          <WayButton to={order} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ways: { flex: 1 },
  pharmacies: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  pharmacy: { flexGrow: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  pharmacyName: { fontSize: 14 },
  label: { color: colors.tertiaryText },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, borderTopWidth: 1, borderColor: colors.line },
  words: { flex: 1, gap: 2, paddingVertical: 12 },
  /** Reserves the height of a typical address, so that the content below doesn't shift when the address loads. */
  awaited: { minHeight: 92 },
  store: { flex: 1 },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  pickUp: {
    alignItems: 'center',
    marginBottom: 8,
    paddingVertical: 10,
    paddingHorizontal: 8,
    borderRadius: 8,
  },
  code: { fontSize: 36, lineHeight: 48, fontWeight: 'bold', textAlign: 'center' },
  more: { paddingTop: 12, paddingBottom: 8, borderTopWidth: 1, borderColor: colors.line },
  way: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center', gap: 2 },
  wayText: { fontSize: 13, color: colors.secondaryText },
});
