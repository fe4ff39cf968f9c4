import { useEffect, useRef, useState } from 'react';
import { answerWith } from '../../trelliskit/request';
import { amountOf } from '../../trelliskit/rules/money';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { hostPosition } from '../../trelliskit/with-host/places';
import { useAddresses } from '../addresses/address';
import { orders } from '../operations';
import { DELIVERY, type DrugWay, PICK_UP, type RecipeOrder, readDrugstores } from './order';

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

type Position = ReturnType<typeof hostPosition>;

async function drugstoresNearBy({ launch, call }: Service, asked: Position) {
  const position = await asked;
  if (!position.ok) return { ...position, code: position.code || 'nowhere' };
  const { latitude, longitude } = position.data ?? {};
  const { app: appCode, hospitalNo } = launch;
  const fields = { appCode, hospitalNo, supportGetSelf: '1', latitude, longitude };
  return call(orders.Getdrugstores, fields, { read: readDrugstores });
}

/** How the patient wants the medicines, for all prescriptions of a visit. */
interface Wish {
  way?: DrugWay;
  addressId?: string;
  storeId?: string;
  drugStoreType: number;
}
const NO_WISH: Wish = { drugStoreType: 1 };

/** Kept by who shows the prescriptions: it outlives each of them. */
export function useWish() {
  const [wish, setWish] = useState(NO_WISH);
  return { wish, want: (part: Partial<Wish>) => setWish(known => ({ ...known, ...part })) };
}
export type WishKeeper = ReturnType<typeof useWish>;

/**
 * What is wanted of a list. Its first is proposed once, and is wanted from then on: where a list comes in another
 * order, or without what was wanted, no other takes its place unasked.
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
    if (wanted === undefined && id) want(id);
  });
  return list?.find(one => idOf(one) === id);
}

/** The choice between delivery and pick-up, with what each needs. */
export function useDrugWay(order: RecipeOrder, { wish, want }: WishKeeper) {
  const { recipeOrderId, supportMail, supportSelf } = order;
  const service = useService();
  const ways: DrugWay[] = [...(supportMail ? [DELIVERY] : []), ...(supportSelf ? [PICK_UP] : [])];
  const way = wish.way ? ways.find(offered => offered === wish.way) : ways[0];

  const addresses = useAddresses(supportMail);
  /** Whether there are any addresses, and how they are now, only the platform can say. */
  const known = addresses.stale ? undefined : addresses.data;
  const address = useWanted(
    known,
    ({ receiveAddressId }) => receiveAddressId,
    wish.addressId,
    addressId => want({ addressId }),
  );
  const book: 'known' | 'failed' | 'awaited' = known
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
  const [nearBy, setNearBy] = useState(false);
  if (way === PICK_UP && !nearBy) setNearBy(true);
  // And only once, unless the patient has them load anew: the asking itself may take the app to the background.
  const position = useRef<Position>(undefined);
  const near = useLoad(() => {
    if (!nearBy) return nothing();
    position.current ??= hostPosition(service);
    return drugstoresNearBy(service, position.current);
  }, [nearBy]);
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
