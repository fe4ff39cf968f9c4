import ChevronRight from 'lucide-react-native/icons/chevron-right';
import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import Truck from 'lucide-react-native/icons/truck';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectableRow } from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import { SelectionMark } from '../../trelliskit/form/selectionMarks';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card } from '../../trelliskit/views';
import { Fact, Facts, Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type DrugstoreLocation, showDirectionsToDrugstore } from '../../trelliskit/with-host/places';
import { fullAddressOf, type ReceiveAddress } from '../addresses/address';
import type { DeliveryForm } from './deliveryChoice';
import {
  DELIVERY,
  type DeliveryMethod,
  Done,
  type Drugstore,
  deliveryMethodNames,
  isPaid,
  PICK_UP,
  type PrescriptionOrder,
  Unpaid,
} from './order';

const pharmacyOptions = [
  { value: 1, label: '由院内药房配送' },
  { value: 2, label: '由社会药房配送' },
];

/** Lets the patient choose between home delivery and pick-up at a nearby drugstore. */
export function DeliveryCard({
  order,
  deliveryForm,
}: {
  order: PrescriptionOrder;
  deliveryForm: DeliveryForm;
}) {
  const { deliveryMethods, deliveryMethod, drugstores, drugstore, preferences, changePreferences } =
    deliveryForm;
  return (
    <Card style={styles.card}>
      <DeliveryHeading pharmacyName={order.drugstoreName} />
      {deliveryMethods.length > 0 && (
        <View style={styles.methodRow}>
          <Text style={styles.label}>取药方式</Text>
          <View style={styles.methodChoices}>
            <Choices
              wide
              label="取药方式"
              options={deliveryMethods.map(value => ({ value, label: deliveryMethodNames[value] }))}
              selected={deliveryMethod}
              onSelect={selectedMethod => changePreferences({ deliveryMethod: selectedMethod })}
            />
          </View>
        </View>
      )}
      {deliveryMethod === DELIVERY && (
        <>
          <View style={styles.pharmacies} accessibilityRole="radiogroup">
            {pharmacyOptions.map(({ value, label }) => (
              <Pressable
                key={value}
                style={styles.pharmacy}
                onPress={() => changePreferences({ drugStoreType: value })}
                accessibilityRole="radio"
                accessibilityState={{ checked: value === preferences.drugStoreType }}
              >
                <SelectionMark selected={value === preferences.drugStoreType} />
                <Text style={styles.pharmacyName}>{label}</Text>
              </Pressable>
            ))}
          </View>
          <DeliveryAddressRow deliveryForm={deliveryForm} />
        </>
      )}
      {deliveryMethod === PICK_UP && (
        <Loaded load={drugstores} emptyView={<Text style={styles.text}>暂无可自取药店</Text>}>
          {loadedDrugstores => (
            <DrugstoreList
              drugstores={loadedDrugstores}
              selectedId={drugstore?.drugstoreId}
              onSelect={drugstoreId => changePreferences({ drugstoreId })}
            />
          )}
        </Loaded>
      )}
    </Card>
  );
}

const DeliveryHeading = ({ pharmacyName }: { pharmacyName: string }) => (
  <Heading text="药品配送" icon={Truck}>
    <Text style={styles.text}>{pharmacyName}</Text>
  </Heading>
);

const addressPlaceholders = {
  loaded: '请编辑收货地址',
  refused: '请编辑收货地址',
  loading: '正在加载',
  failed: '加载失败，点击重试',
};

function DeliveryAddressRow({
  deliveryForm: { address, addressStatus, reloadAddresses, changePreferences },
}: {
  deliveryForm: DeliveryForm;
}) {
  const navigate = useNavigate();
  const { primary } = usePalette();
  const isLoading = !address && addressStatus === 'loading';
  const openAddressListOrRetry = () => {
    if (addressStatus === 'failed') return reloadAddresses();
    // This card can only show an address from its own copy of the address book. If the platform refused to send that
    // copy, request it again, both now and once the patient has selected an address on the next screen.
    const reloadIfRefused = () => {
      if (addressStatus === 'refused') reloadAddresses();
    };
    reloadIfRefused();
    const callBack = (selectedAddress?: ReceiveAddress) => {
      changePreferences({ addressId: selectedAddress?.receiveAddressId });
      reloadIfRefused();
    };
    navigate('ConsigneeAddressListPage', { titleName: '收货', callBack });
  };
  return (
    <Pressable
      style={[styles.row, isLoading && styles.loadingAddress]}
      onPress={openAddressListOrRetry}
      accessibilityRole="button"
    >
      <MapPin size={20} color={primary} />
      {address ? (
        <View style={styles.texts}>
          <Text style={styles.name}>{`${address.receiveName}  ${address.cellPhone}`}</Text>
          <Text style={styles.text}>{fullAddressOf(address)}</Text>
        </View>
      ) : (
        <Text style={[styles.texts, { color: primary }]}>{addressPlaceholders[addressStatus]}</Text>
      )}
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
}

/** The number of nearby drugstores shown initially. A city can have hundreds. */
const INITIAL_DRUGSTORE_COUNT = 20;

interface DrugstoreListProps {
  drugstores: readonly Drugstore[];
  selectedId?: string;
  onSelect(drugstoreId: string): void;
}

function DrugstoreList({ drugstores, selectedId, onSelect }: DrugstoreListProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const showsAll = isExpanded || drugstores.length <= INITIAL_DRUGSTORE_COUNT;
  const visibleDrugstores = drugstores.filter(
    (drugstore, index) => showsAll || index < INITIAL_DRUGSTORE_COUNT || drugstore.drugstoreId === selectedId,
  );
  return (
    <>
      {visibleDrugstores.map(drugstore => (
        <DrugstoreRow
          key={drugstore.drugstoreId}
          drugstore={drugstore}
          selected={drugstore.drugstoreId === selectedId}
          onSelect={() => onSelect(drugstore.drugstoreId)}
        />
      ))}
      {!showsAll && (
        <View style={styles.moreButton}>
          <Button text="更多药店" onPress={() => setIsExpanded(true)} />
        </View>
      )}
    </>
  );
}

interface DrugstoreRowProps {
  drugstore: Drugstore;
  selected: boolean;
  onSelect(): void;
}

function DrugstoreRow({ drugstore, selected, onSelect }: DrugstoreRowProps) {
  const { drugstoreName, disdanceStr, disUnit, address } = drugstore;
  const distanceText = disdanceStr && `据当前位置${disdanceStr}${disUnit}  `;
  return (
    <View style={styles.row}>
      <View style={styles.drugstore}>
        <SelectableRow
          text={drugstoreName}
          description={`${distanceText}${address}`}
          selected={selected}
          onSelect={onSelect}
        />
      </View>
      <DirectionsButton drugstore={drugstore} />
    </View>
  );
}

const DirectionsButton = ({ drugstore }: { drugstore: DrugstoreLocation }) => {
  const service = useService();
  return (
    <Pressable
      style={styles.directionsButton}
      onPress={() => showDirectionsToDrugstore(service, drugstore)}
      accessibilityRole="button"
      accessibilityLabel={`到${drugstore.drugstoreName}的路线`}
    >
      <Navigation size={18} color={colors.secondaryText} />
      <Text style={styles.directionsText}>路线</Text>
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
export function DeliveryDetails({ order }: { order: PrescriptionOrder }) {
  const { status, getDrugWay, drugstoreName, receiveAddressCache: receiverAddress } = order;
  const isPaymentDue = status === Unpaid;
  if (!isPaymentDue && !isPaid(status)) return null;
  const isDelivery = getDrugWay === DELIVERY;
  const pickUpCode = isDelivery ? '' : order.getDrugCode;
  const isDone = status === Done;
  const receiverText = [receiverAddress.receiveName, receiverAddress.cellPhone].filter(Boolean).join('   ');
  const showsMethodName = isDelivery || isPaymentDue;
  return (
    <Card>
      <DeliveryHeading pharmacyName={isDelivery ? drugstoreName : ''} />
      {!!pickUpCode && !isDone && <PickUpCode code={pickUpCode} />}
      <Facts
        facts={[
          ['取药方式', showsMethodName && deliveryMethodNames[getDrugWay as DeliveryMethod]],
          ['领取方式', !showsMethodName && '自取'],
          ['选择快递', isDelivery && order.deliveryCompanyNameCn],
          ['收货人', isDelivery && (receiverText || '--')],
          ['收货地址', isDelivery && (fullAddressOf(receiverAddress) || '--')],
          ['领取码', isDone && pickUpCode],
        ]}
      />
      {!isDelivery && !!drugstoreName && (
        <View style={styles.row}>
          <View style={styles.texts}>
            <Fact label={isPaymentDue ? '位置信息' : '领取药店'} kind="divided">
              {drugstoreName}
            </Fact>
          </View>
          <DirectionsButton drugstore={order} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingBottom: 4 },
  methodRow: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  methodChoices: { flex: 1 },
  pharmacies: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  pharmacy: { flexGrow: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  pharmacyName: { fontSize: 14 },
  label: { color: colors.tertiaryText },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, borderTopWidth: 1, borderColor: colors.line },
  texts: { flex: 1, gap: 2, paddingVertical: 12 },
  /** Reserves the height of a typical address, so that the content below doesn't shift when the address loads. */
  loadingAddress: { minHeight: 92 },
  drugstore: { flex: 1 },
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
  moreButton: { paddingTop: 12, paddingBottom: 8, borderTopWidth: 1, borderColor: colors.line },
  directionsButton: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center', gap: 2 },
  directionsText: { fontSize: 13, color: colors.secondaryText },
});
