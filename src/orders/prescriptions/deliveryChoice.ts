import { useEffect, useRef, useState } from 'react';
import { success } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { getPositionFromHost, useLatePosition } from '../../trelliskit/with-host/places';
import { useAddresses } from '../addresses/address';
import { orderOperations } from '../operations';
import {
  DELIVERY,
  type DeliveryMethod,
  loadDeliveryFee,
  PICK_UP,
  type PrescriptionOrder,
  parseDrugstores,
} from './order';

export const loadNothing = async () => success<never>();

type PositionRequest = ReturnType<typeof getPositionFromHost>;

async function loadNearbyDrugstores({ launch, call }: Service, positionRequest: PositionRequest) {
  const positionResult = await positionRequest;
  if (!positionResult.ok) return { ...positionResult, code: positionResult.code || 'nowhere' };
  const { latitude, longitude } = positionResult.data ?? {};
  const { app: appCode, hospitalNo } = launch;
  const fields = { appCode, hospitalNo, supportGetSelf: '1', latitude, longitude };
  return call(orderOperations.Getdrugstores, fields, { parse: parseDrugstores });
}

/** The patient's delivery or pick-up preferences, shared by all prescriptions of a visit. */
interface DeliveryPreferences {
  deliveryMethod?: DeliveryMethod;
  addressId?: string;
  drugstoreId?: string;
  drugStoreType: number;
}
const DEFAULT_PREFERENCES: DeliveryPreferences = { drugStoreType: 1 };

/**
 * Holds the delivery or pick-up preferences. Call this hook in the screen that steps through the prescriptions, so that
 * the preferences are kept from one prescription to the next.
 */
export function useDeliveryPreferences() {
  const [preferences, setPreferences] = useState(DEFAULT_PREFERENCES);
  return {
    preferences,
    changePreferences: (changes: Partial<DeliveryPreferences>) =>
      setPreferences(previous => ({ ...previous, ...changes })),
  };
}
export type PreferencesState = ReturnType<typeof useDeliveryPreferences>;

/**
 * Returns the selected item of a list, or `undefined` if the list doesn't contain that item. `selectedId` is the
 * selected item's ID. If `selectedId` is undefined, the first item is selected.
 */
function useSelectedItem<T>(
  items: readonly T[] | undefined,
  idOf: (item: T) => string,
  selectedId: string | undefined,
  onSelect: (id: string) => void,
): T | undefined {
  const [firstItem] = items ?? [];
  const id = selectedId ?? (firstItem && idOf(firstItem));
  useEffect(() => {
    // Save the default ID, so that the same item stays selected if the list is reordered.
    if (selectedId === undefined && id) onSelect(id);
  });
  return items?.find(item => idOf(item) === id);
}

/**
 * The status of the address book. `refused` means that the platform responded with an error, and `failed` that no
 * readable response arrived.
 */
type AddressStatus = 'loaded' | 'loading' | 'refused' | 'failed';

function addressStatusOf({ data, stale, failure, loading }: ReturnType<typeof useAddresses>): AddressStatus {
  if (data && !stale) return 'loaded';
  if (loading || !failure) return 'loading';
  return isOutcomeUnknown(failure) ? 'failed' : 'refused';
}

/** Manages the choice between delivery and pick-up. Also loads the addresses, the delivery fee and the drugstores. */
export function useDeliveryChoice(
  order: PrescriptionOrder,
  { preferences, changePreferences }: PreferencesState,
) {
  const { recipeOrderId, supportMail, supportSelf } = order;
  const service = useService();
  const deliveryMethods: DeliveryMethod[] = [];
  if (supportMail) deliveryMethods.push(DELIVERY);
  if (supportSelf) deliveryMethods.push(PICK_UP);
  const { deliveryMethod: preferredMethod } = preferences;
  const isOffered = deliveryMethods.some(option => option === preferredMethod);
  // The method selected for another prescription may not be offered for this one, which then starts with the default. If
  // a method selected for this prescription is no longer offered, the patient must select one again.
  const [unavailableMethod] = useState(isOffered ? undefined : preferredMethod);
  const defaultMethod = preferredMethod === unavailableMethod ? deliveryMethods[0] : undefined;
  const deliveryMethod = isOffered ? preferredMethod : defaultMethod;

  const addresses = useAddresses(supportMail);
  /** Undefined while the address book may be out of date, so that no medicine goes to a changed or deleted address. */
  const currentAddresses = addresses.stale ? undefined : addresses.data;
  const address = useSelectedItem(
    currentAddresses,
    ({ receiveAddressId }) => receiveAddressId,
    preferences.addressId,
    addressId => changePreferences({ addressId }),
  );
  const { receiveAddressId } = address ?? {};
  const feeLoad = useLoad(
    () => (receiveAddressId ? loadDeliveryFee(service, recipeOrderId, receiveAddressId) : loadNothing()),
    [receiveAddressId, address?.address],
  );
  // If the platform doesn't state the fee for an address, the fee stays as it was.
  const [lastFee, setLastFee] = useState(order.deliveryAmount ?? 0);
  if (feeLoad.data !== undefined && feeLoad.data !== lastFee) setLastFee(feeLoad.data);

  // The phone's location is requested only after pick-up is selected.
  const [hasSelectedPickUp, setHasSelectedPickUp] = useState(false);
  if (deliveryMethod === PICK_UP && !hasSelectedPickUp) setHasSelectedPickUp(true);
  // Keep the location request for automatic reloads, which follow each write request. A new location request could show
  // the permission prompt again.
  const positionRequest = useRef<PositionRequest>(undefined);
  const nearbyDrugstores = useLoad(() => {
    if (!hasSelectedPickUp) return loadNothing();
    positionRequest.current ??= getPositionFromHost(service);
    return loadNearbyDrugstores(service, positionRequest.current);
  }, [hasSelectedPickUp]);
  useLatePosition(nearbyDrugstores, point => {
    positionRequest.current = Promise.resolve(success(point));
    nearbyDrugstores.reload();
  });
  const reload = () => {
    positionRequest.current = undefined;
    return nearbyDrugstores.reload();
  };
  const drugstores = { ...nearbyDrugstores, reload };
  const drugstore = useSelectedItem(
    drugstores.data,
    ({ drugstoreId }) => drugstoreId,
    preferences.drugstoreId,
    drugstoreId => changePreferences({ drugstoreId }),
  );
  return {
    deliveryMethods,
    deliveryMethod,
    address,
    addressStatus: addressStatusOf(addresses),
    reloadAddresses: addresses.reload,
    feeLoad,
    lastFee,
    drugstores,
    drugstore,
    preferences,
    changePreferences,
  };
}
export type DeliveryForm = ReturnType<typeof useDeliveryChoice>;
