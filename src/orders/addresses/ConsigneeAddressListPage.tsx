import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';
import { useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { isSameValue } from '../../trelliskit/rules/json';
import { mask } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { orderOperations } from '../operations';
import { fullAddressOf, type ReceiveAddress, useAddresses } from './address';

const OUTSIDE_SERVICE_AREA_ERROR = '3705';
const DEFAULT_ERROR_TEXT = '网络请求失败，请稍后重试';

/** Shows the account's address book and lets the user select an address. */
export function ConsigneeAddressListPage({ route }: ScreenProps<'ConsigneeAddressListPage'>) {
  const { launch, call, showError, showDialog, busy, toast } = useService();
  const { titleName: addressKind = '收货', chosen: selectedAddress, callBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const addresses = useAddresses();
  const hasReturnedAddress = useRef(false);
  const updateSelection = useEffectEvent(() => {
    const { data, stale } = addresses;
    if (!data || !selectedAddress || hasReturnedAddress.current) return;
    // `selectedAddress` is the address that is selected on the previous screen. The user may have edited or deleted it
    // here, so update it when the user leaves without making a new selection.
    const latestVersion = data.find(
      ({ receiveAddressId }) => receiveAddressId === selectedAddress.receiveAddressId,
    );
    // Keep the selection only if an up-to-date list still contains it with the same `address` text, because the travel
    // fee depends on the location.
    const isStillValid = !stale && latestVersion?.address === selectedAddress.address;
    const newSelection = isStillValid ? { ...selectedAddress, ...latestVersion } : undefined;
    if (!isSameValue(newSelection, selectedAddress)) callBack(newSelection);
  });
  useMount(() => () => updateSelection()); // runs when the screen closes
  useHeader({ title: `我的${addressKind}地址` });

  const closeWithAddress = (address: ReceiveAddress) => {
    // The address form may still be open on top of this list. Passing the route name makes `closeScreen` close both
    // screens.
    if (!closeScreen('ConsigneeAddressListPage')) return;
    hasReturnedAddress.current = true;
    callBack(address);
  };
  const selectAddress = useSubmit(async (address: ReceiveAddress) => {
    if (addressKind === '收货') return closeWithAddress(address);
    const { receiveAddressId: reviceAddressId } = address;
    const feeResult = await busy(
      call(orderOperations.Gettrafficfree, { hospitalNo: launch.hospitalNo, reviceAddressId }),
    );
    if (feeResult.ok && feeResult.data !== undefined)
      closeWithAddress({ ...address, trafficFree: feeResult.data });
    else if (feeResult.ok) toast(DEFAULT_ERROR_TEXT);
    else if (feeResult.code === OUTSIDE_SERVICE_AREA_ERROR)
      await showDialog({ text: '非常抱歉，该地址已超出服务范围', buttons: ['确定'] });
    else showError(feeResult, DEFAULT_ERROR_TEXT);
  });
  const openAddressForm = (address?: ReceiveAddress) =>
    navigate('EditConsigneeAddressPage', {
      titleName: addressKind,
      params: address,
      callBack: closeWithAddress,
    });

  return (
    <>
      <View style={styles.list}>
        <Loaded load={addresses} emptyView={<EmptyView icon={MapPin} title="暂无收货地址" />}>
          {loadedAddresses => (
            <ScrollPage load={addresses}>
              <Card style={[styles.card, addresses.stale && styles.stale]}>
                {loadedAddresses.map((address, index) => (
                  <View key={address.receiveAddressId} style={[styles.row, index > 0 && styles.withDivider]}>
                    <Pressable
                      style={styles.address}
                      onPress={() => selectAddress(address)}
                      disabled={addresses.stale}
                      accessibilityRole="button"
                    >
                      <Text style={styles.name}>
                        {address.receiveName}
                        <Text style={styles.text}>{`  ${mask(address.cellPhone, 3, 6)}`}</Text>
                      </Text>
                      <Text style={styles.text}>{fullAddressOf(address)}</Text>
                    </Pressable>
                    <Pressable
                      style={styles.editButton}
                      onPress={() => openAddressForm(address)}
                      disabled={addresses.stale}
                      accessibilityRole="button"
                      accessibilityLabel={`编辑${address.receiveName}的地址`}
                    >
                      <Pencil size={18} color={colors.secondaryText} />
                    </Pressable>
                  </View>
                ))}
              </Card>
            </ScrollPage>
          )}
        </Loaded>
      </View>
      <Footer>
        <Button text={`新增${addressKind}地址`} kind="main" wide onPress={() => openAddressForm()} />
      </Footer>
    </>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  card: { paddingVertical: 0 },
  row: { flexDirection: 'row', alignItems: 'center' },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  address: { flex: 1, gap: 4, paddingVertical: 14 },
  stale: { opacity: 0.6 },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 21, fontWeight: 'normal', color: colors.secondaryText },
  editButton: {
    width: 48,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    marginLeft: 12,
    marginRight: -12,
    borderLeftWidth: 1,
    borderColor: colors.line,
  },
});
