import type { Place } from '../../trelliskit/host';
import { success } from '../../trelliskit/request';
import { type Fields, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { defineModel } from '../../trelliskit/service/model';
import { orderOperations } from '../operations';

const parseAddress = recordParser({
  receiveAddressId: textOf,
  receiveName: textOf,
  cellPhone: textOf,
  address: textOf,
  province: textOf,
  city: textOf,
  county: textOf,
  village: textOf,
  villageDetailAddress: textOf,
});
/**
 * An address for deliveries or nursing visits. Fields that `parseAddress` doesn't list are kept, so that they can be
 * sent back to the platform.
 */
export type ReceiveAddress = ReturnType<typeof parseAddress> & Fields;

/** The purpose of an address: delivery ("收货") or home nursing ("服务"). */
export type AddressKind = '收货' | '服务';

export const createEmptyAddress = (): ReceiveAddress => ({
  ...parseAddress({}),
  provinceCode: '',
  cityCode: '',
  countyCode: '',
  villageCode: '',
  latitude: '',
  longitude: '',
  isDefault: '0',
});

/**
 * Returns a copy of the address with `place` as its location. Keeps the house number, but clears the province, city,
 * county and village codes, which belong to the old location.
 */
export function withLocation(address: ReceiveAddress, place: Place): ReceiveAddress {
  const { province, city, district, name, location } = place;
  const { provinceCode, cityCode, countyCode, villageCode } = createEmptyAddress();
  return {
    ...address,
    provinceCode,
    cityCode,
    countyCode,
    villageCode,
    ...location,
    province,
    city,
    county: district,
    village: name,
    address: [province, city, district, place.address, name].join(''),
  };
}

/** Matches two consecutive characters of a number, such as "88", "2B" or "十二". */
const LONGER_NUMBER = /[\da-z一二三四五六七八九十百]{2}$/i;

/**
 * Returns the address with the house number appended, to distinguish homes on the same housing estate. If the address
 * already ends with the house number, returns the address unchanged.
 */
export function fullAddressOf({
  address,
  villageDetailAddress: houseNumber,
}: Pick<ReceiveAddress, 'address' | 'villageDetailAddress'>) {
  const precedingText = address.slice(0, -houseNumber.length);
  // The address must end with the whole house number: "8号" must not match an address that ends in "88号".
  // `LONGER_NUMBER` detects such a longer number.
  const hasHouseNumber =
    address.endsWith(houseNumber) && !LONGER_NUMBER.test(precedingText.slice(-1) + houseNumber.charAt(0));
  return hasHouseNumber ? address : address + houseNumber;
}

type AddressBook = readonly ReceiveAddress[];

/** A change that this service made to the address book. */
interface Edit {
  /** Applies the change to an address book that was loaded before the change. */
  apply?(addressBook: AddressBook): AddressBook;
  /** True if the address book needs no reload after this change. */
  isResultKnown?: boolean;
}
const editStore = defineModel({ editLog: [] as readonly Edit[] }, (set, get) => ({
  count: () => get().editLog.length,
  begin: (edit: Edit) => set({ editLog: [...get().editLog, edit] }),
  end: (edit: Edit, outcome: Edit) =>
    set({ editLog: get().editLog.map(entry => (entry === edit ? outcome : entry)) }),
}));

/** Applies edits to an address book that was loaded before them. */
const withEdits = (addressBook: AddressBook, edits: readonly Edit[]) =>
  edits.reduce((current, { apply }) => apply?.(current) ?? current, addressBook);

const parseAddressBook = listParser(raw => parseAddress(raw) as ReceiveAddress);

/**
 * Loads the account's address book and keeps it up to date with this service's edits. The result's `stale` flag is true
 * if a reload is needed, for example to get the ID of a new address.
 */
export function useAddresses(isNeeded = true): Load<AddressBook> {
  const { service, launch, call } = useService();
  const { editLog } = editStore.use();
  const load = useLoad(async () => {
    if (!isNeeded) return success<never>();
    const editCount = editStore.actionsFor(service).count();
    const { userId } = launch;
    const result = await call(
      orderOperations.Queryreceiveaddresspage,
      { userId },
      { parse: parseAddressBook },
    );
    return result.ok ? success({ editCount, addressBook: result.data ?? [] }) : result;
  }, [isNeeded]);
  const { editCount, addressBook } = load.data ?? {};
  const newerEdits = editLog.slice(editCount);
  return {
    ...load,
    data: addressBook && withEdits(addressBook, newerEdits),
    stale: newerEdits.some(({ isResultKnown }) => !isResultKnown),
  };
}

const requestFieldNames = [
  'address',
  'app',
  'cellPhone',
  'city',
  'cityCode',
  'country',
  'countryCode',
  'county',
  'countyCode',
  'isDefault',
  'latitude',
  'longitude',
  'province',
  'provinceCode',
  'receiveAddressId',
  'receiveName',
  'userId',
  'village',
  'villageCode',
  'villageDetailAddress',
];

/** Builds the request body for an address. The `app` and `userId` fields always come from the launch parameters. */
const requestBodyOf = ({ launch }: Service, address: ReceiveAddress): Fields => {
  const { app, userId } = launch;
  const allFields: Fields = { ...address, app, userId };
  return Object.fromEntries(requestFieldNames.map(name => [name, allFields[name]]));
};

/**
 * Sends a request that changes the address book, and records the change in the log of `editStore`. `completedEdit` is
 * the edit to record if the request succeeds.
 */
async function sendEdit(
  { service, send }: Service,
  operation: Operation,
  body: Fields,
  completedEdit: Edit,
  openList?: () => void,
) {
  const pendingEdit: Edit = {};
  const noEdit = { isResultKnown: true };
  editStore.actionsFor(service).begin(pendingEdit);
  // The platform responds with an empty string if it did not recognise the address. In that case, nothing has changed.
  const onSuccess = (data: unknown) =>
    editStore.actionsFor(service).end(pendingEdit, data === '' ? noEdit : completedEdit);
  const result = await send(operation, body, { openList, onSuccess });
  if (!result.ok && !isOutcomeUnknown(result)) editStore.actionsFor(service).end(pendingEdit, noEdit);
  return result;
}

/**
 * Creates or updates an address.
 * @param openList Opens the address list. If the request gets no readable response, the user is asked to check there
 * whether the new address was saved.
 */
export function saveAddress(service: Service, address: ReceiveAddress, openList?: () => void) {
  const id = address.receiveAddressId;
  const apply = (addressBook: AddressBook) =>
    id
      ? addressBook.map(savedAddress => (savedAddress.receiveAddressId === id ? address : savedAddress))
      : [...addressBook, address];
  // Adding an address marks the address book as stale, because only the platform knows the new address's ID.
  const edit = { apply, isResultKnown: !!id };
  return sendEdit(
    service,
    orderOperations.Commintorupdatereceiveaddress,
    requestBodyOf(service, address),
    edit,
    openList,
  );
}

export function deleteAddress(service: Service, address: ReceiveAddress) {
  const { latitude, longitude, ...body } = requestBodyOf(service, address);
  const apply = (addressBook: AddressBook) =>
    addressBook.filter(savedAddress => savedAddress.receiveAddressId !== address.receiveAddressId);
  return sendEdit(service, orderOperations.Delreceiveaddress, body, { apply, isResultKnown: true });
}
