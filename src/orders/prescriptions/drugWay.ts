import { useEffect, useRef, useState } from 'react';
import { success } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { hostPosition, useLatePosition } from '../../trelliskit/with-host/places';
import { useAddresses } from '../addresses/address';
import { orders } from '../operations';
import { DELIVERY, type DrugWay, loadDeliveryFee, PICK_UP, type RecipeOrder, readDrugstores } from './order';

export const nothing = async () => success<never>();

/**
 * Returns the delivery fee, or `undefined` if the fee is not known yet. A successful response with no amount counts as
 * a fee of 0.
 */
export const feeOf = ({ data, loading, failure }: Load<number | undefined>) =>
  data ?? (loading || failure ? undefined : 0);

type Position = ReturnType<typeof hostPosition>;

async function drugstoresNearBy({ launch, call }: Service, asked: Position) {
  const position = await asked;
  if (!position.ok) return { ...position, code: position.code || 'nowhere' };
  const { latitude, longitude } = position.data ?? {};
  const { app: appCode, hospitalNo } = launch;
  const fields = { appCode, hospitalNo, supportGetSelf: '1', latitude, longitude };
  return call(orders.Getdrugstores, fields, { parse: readDrugstores });
}

/** The patient's delivery or pick-up preferences, shared by all prescriptions of a visit. */
interface Wish {
  way?: DrugWay;
  addressId?: string;
  storeId?: string;
  drugStoreType: number;
}
const NO_WISH: Wish = { drugStoreType: 1 };

/**
 * Holds the delivery or pick-up preferences. Call this hook in the screen that steps through the prescriptions, so that
 * the preferences are kept from one prescription to the next.
 */
export function useWish() {
  const [wish, setWish] = useState(NO_WISH);
  return { wish, want: (part: Partial<Wish>) => setWish(known => ({ ...known, ...part })) };
}
export type WishKeeper = ReturnType<typeof useWish>;

/**
 * Returns the selected item of a list, or `undefined` if the list doesn't contain that item. `wanted` is the selected
 * item's ID. If `wanted` is undefined, the first item is selected.
 */
function useWanted<T>(
  list: readonly T[] | undefined,
  idOf: (one: T) => string,
  wanted: string | undefined,
  want: (id: string) => void,
): T | undefined {
  const [first] = list ?? [];
  const id = wanted ?? (first && idOf(first));
  useEffect(() => {
    // Save the default ID, so that the same item stays selected if the list is reordered.
    if (wanted === undefined && id) want(id);
  });
  return list?.find(one => idOf(one) === id);
}

/** Manages the choice between delivery and pick-up. Also loads the addresses, the delivery fee and the drugstores. */
export function useDrugWay(order: RecipeOrder, { wish, want }: WishKeeper) {
  const { recipeOrderId, supportMail, supportSelf } = order;
  const service = useService();
  const ways: DrugWay[] = [...(supportMail ? [DELIVERY] : []), ...(supportSelf ? [PICK_UP] : [])];
  const way = wish.way ? ways.find(offered => offered === wish.way) : ways[0];

  const addresses = useAddresses(supportMail);
  /** The address book, or `undefined` if it has not loaded or may be out of date. */
  const known = addresses.stale ? undefined : addresses.data;
  const address = useWanted(
    known,
    ({ receiveAddressId }) => receiveAddressId,
    wish.addressId,
    addressId => want({ addressId }),
  );
  const book: 'known' | 'refused' | 'failed' | 'awaited' = known
    ? 'known'
    : addresses.failure && !addresses.loading
      ? isOutcomeUnknown(addresses.failure)
        ? 'failed'
        : 'refused'
      : 'awaited';
  const { receiveAddressId } = address ?? {};
  const fee = useLoad(
    () => (receiveAddressId ? loadDeliveryFee(service, recipeOrderId, receiveAddressId) : nothing()),
    [receiveAddressId, address?.address],
  );

  // The phone's location is requested only after pick-up is selected.
  const [nearBy, setNearBy] = useState(false);
  if (way === PICK_UP && !nearBy) setNearBy(true);
  // Cache the location request, so that an automatic reload of the drugstores does not repeat the permission prompt.
  const position = useRef<Position>(undefined);
  const near = useLoad(() => {
    if (!nearBy) return nothing();
    // `??=` reuses the location request when this load runs again. The load runs again when the app returns from the
    // background, which can happen after the permission prompt.
    position.current ??= hostPosition(service);
    return drugstoresNearBy(service, position.current);
  }, [nearBy]);
  useLatePosition(near, point => {
    position.current = Promise.resolve(success(point));
    near.reload();
  });
  const reload = () => {
    position.current = undefined;
    return near.reload();
  };
  const drugstores = { ...near, reload };
  const store = useWanted(
    drugstores.data,
    ({ drugstoreId }) => drugstoreId,
    wish.storeId,
    storeId => want({ storeId }),
  );
  return { ways, way, address, book, reloadBook: addresses.reload, fee, drugstores, store, wish, want };
}
export type DrugWayChoice = ReturnType<typeof useDrugWay>;
