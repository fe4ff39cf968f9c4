import { useState } from 'react';
import { answerWith } from '../../trelliskit/request';
import { amountOf } from '../../trelliskit/rules/money';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { hostPosition } from '../../trelliskit/with-host/places';
import { type ReceiveAddress, useAddresses } from '../addresses/address';
import { orders } from '../operations';
import { DELIVERY, type DrugWay, PICK_UP, type RecipeOrder, readDrugstores, Unpaid } from './order';

export const nothing = async () => answerWith<never>();

/** What it costs to have the medicines brought to an address. */
export const loadDeliveryFee = ({ launch, call }: Service, recipeOrderId: string, receiveAddressId: string) =>
  call(
    orders.Querydeliveryamount,
    { pUserId: launch.userId, recipeOrderId, receiveAddressId },
    { read: amountOf },
  );

/** An answer without an amount is no fee; no answer is no amount. */
export const feeOf = ({ data, loading, failed }: Load<number | undefined>) =>
  data ?? (loading || failed ? undefined : 0);

/**
 * What the delivery of a submitted order costs. Not every platform says it with the order: then the fee that the
 * patient has agreed to holds, or is asked for again.
 */
export function useFeeOf(order: RecipeOrder, agreed?: number): Load<number | undefined> {
  const service = useService();
  const { recipeOrderId, status, getDrugWay, deliveryAmount = agreed } = order;
  const { receiveAddressId } = order.receiveAddressCache;
  const isAsked =
    status === Unpaid && getDrugWay === DELIVERY && !!receiveAddressId && deliveryAmount === undefined;
  const asked = useLoad(
    () => (isAsked ? loadDeliveryFee(service, recipeOrderId, receiveAddressId) : nothing()),
    [isAsked, receiveAddressId],
  );
  return isAsked ? asked : { ...asked, loading: false, data: deliveryAmount };
}

async function drugstoresNearBy({ service, launch, call }: Service) {
  const position = await hostPosition(service);
  if (!position.ok) return { ...position, code: position.code || 'nowhere' };
  const { latitude, longitude } = position.data ?? {};
  const { app: appCode, hospitalNo } = launch;
  const fields = { appCode, hospitalNo, supportGetSelf: '1', latitude, longitude };
  return call(orders.Getdrugstores, fields, { read: readDrugstores });
}

/** The choice between delivery and pick-up, with what each needs. */
export function useDrugWay({ recipeOrderId, supportMail, supportSelf }: RecipeOrder) {
  const service = useService();
  const ways: DrugWay[] = [...(supportMail ? [DELIVERY] : []), ...(supportSelf ? [PICK_UP] : [])];
  const [wanted, setWay] = useState<DrugWay>();
  const way = ways.find(offered => offered === wanted) ?? ways[0];

  const addresses = useAddresses(supportMail);
  const [addressId, setAddress] = useState<string>();
  // Only an address that the book still has, as it is there now.
  const known = addresses.stale ? [] : (addresses.data ?? []);
  const address = addressId ? known.find(({ receiveAddressId }) => receiveAddressId === addressId) : known[0];
  /** Whether there are any addresses, only the platform can say. */
  const isKnown = addresses.data && !addresses.stale;
  const book: 'known' | 'failed' | 'awaited' = isKnown
    ? 'known'
    : addresses.failed && !addresses.loading
      ? 'failed'
      : 'awaited';
  const { receiveAddressId } = address ?? {};
  const fee = useLoad(
    () => (receiveAddressId ? loadDeliveryFee(service, recipeOrderId, receiveAddressId) : nothing()),
    [receiveAddressId, address?.address],
  );

  // The phone is only asked where it is once somebody wants to fetch the medicines.
  const [nearBy, setNearBy] = useState(way !== DELIVERY);
  const drugstores = useLoad(nearBy ? () => drugstoresNearBy(service) : nothing, [nearBy]);
  const [storeId, setStore] = useState<string>();
  const store = drugstores.data?.find(({ drugstoreId }) => drugstoreId === storeId) ?? drugstores.data?.[0];

  const [drugStoreType, setPharmacy] = useState(1);
  return {
    ways,
    way,
    setWay: (chosen: DrugWay) => {
      setWay(chosen);
      if (chosen === PICK_UP) setNearBy(true);
    },
    address,
    book,
    reloadBook: addresses.reload,
    setAddress: (chosen?: ReceiveAddress) => setAddress(chosen?.receiveAddressId),
    fee,
    drugstores,
    store,
    setStore,
    drugStoreType,
    setPharmacy,
  };
}
export type DrugWayChoice = ReturnType<typeof useDrugWay>;
