import type { PoiItem } from '../../trelliskit/host';
import { success } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { type Fields, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { defineModel } from '../../trelliskit/service/model';
import { orders } from '../operations';

const readAddress = recordParser({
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
 * An address for deliveries or nursing visits. Fields that `readAddress` doesn't list are kept, so that they can be
 * sent back to the platform.
 */
export type ReceiveAddress = ReturnType<typeof readAddress> & Fields;

/** The purpose of an address: delivery ("收货") or home service ("服务"). */
export type AddressKind = '收货' | '服务';

export const newAddress = (): ReceiveAddress => ({
  ...readAddress({}),
  provinceCode: '',
  cityCode: '',
  countyCode: '',
  villageCode: '',
  latitude: '',
  longitude: '',
  isDefault: '0',
});

/**
 * Returns a copy of the address with `place` as its location. Clears the province, city, county and village codes. If
 * the address had a different location before, also clears the house number (`villageDetailAddress`).
 */
export function movedTo(address: ReceiveAddress, place: PoiItem): ReceiveAddress {
  const { province, city, district, name, location } = place;
  const { provinceCode, cityCode, countyCode, villageCode } = newAddress();
  const street = [province, city, district, place.address, name].join('');
  const hasMoved = !!address.address && address.address !== street;
  return {
    ...address,
    ...{ provinceCode, cityCode, countyCode, villageCode },
    ...(hasMoved && { villageDetailAddress: '' }),
    ...location,
    province,
    city,
    county: district,
    village: name,
    address: street,
  };
}

/**
 * Matches two consecutive digits, letters or Chinese numerals at the end of a string. `homeOf` uses this pattern to
 * distinguish "8号" from the end of "88号".
 */
const GOES_ON = /[\da-z一二三四五六七八九十百]{2}$/i;

/**
 * Returns the address with the house number appended, to distinguish homes on the same housing estate. If the address
 * already ends with the house number, returns the address unchanged.
 */
export function homeOf({
  address,
  villageDetailAddress: home,
}: Pick<ReceiveAddress, 'address' | 'villageDetailAddress'>) {
  const street = address.slice(0, -home.length);
  // The address must end with the whole house number: "8号" must not match an address that ends in "88号". `GOES_ON`
  // detects such a longer number.
  const isThere = address.endsWith(home) && !GOES_ON.test(street.slice(-1) + home.charAt(0));
  return isThere ? address : address + home;
}

type Book = readonly ReceiveAddress[];

/** A change that this service made to the address book. */
interface Edit {
  /** Applies the change to an address book that was loaded before the change. */
  apply?(book: Book): Book;
  /** True if the address book needs no reload after this change. */
  isKnown?: boolean;
}
const edits = defineModel({ log: [] as readonly Edit[] }, (set, get) => ({
  count: () => get().log.length,
  begin: (edit: Edit) => set({ log: [...get().log, edit] }),
  end: (edit: Edit, now: Edit) => set({ log: get().log.map(known => (known === edit ? now : known)) }),
}));

const read = listParser(raw => readAddress(raw) as ReceiveAddress);

/**
 * Loads the account's address book and keeps it up to date with this service's edits. The result's `stale` flag is true
 * if a reload is needed, for example to get the ID of a new address.
 */
export function useAddresses(isNeeded = true): Load<Book> {
  const { service, launch, call } = useService();
  const { log } = edits.use();
  const load = useLoad(async () => {
    if (!isNeeded) return success<never>();
    const since = edits.actionsFor(service).count();
    const { userId } = launch;
    const result = await call(orders.Queryreceiveaddresspage, { userId }, { parse: read });
    return result.ok ? success({ since, book: result.data ?? [] }) : result;
  }, [isNeeded]);
  const { since, book } = load.data ?? {};
  const later = log.slice(since);
  return {
    ...load,
    data: book && later.reduce<Book>((known, { apply }) => apply?.(known) ?? known, book),
    stale: later.some(({ isKnown }) => !isKnown),
  };
}

const sent = [
  ...['address', 'app', 'cellPhone', 'city', 'cityCode', 'country', 'countryCode', 'county', 'countyCode'],
  ...['isDefault', 'latitude', 'longitude', 'province', 'provinceCode', 'receiveAddressId', 'receiveName'],
  ...['userId', 'village', 'villageCode', 'villageDetailAddress'],
];

/** Builds the request body for an address. The `app` and `userId` fields always come from the launch parameters. */
const bodyOf = ({ launch }: Service, address: ReceiveAddress): Fields => {
  const { app, userId } = launch;
  const whole: Fields = { ...address, app, userId };
  return Object.fromEntries(sent.map(name => [name, whole[name]]));
};

/**
 * Sends a request that changes the address book, and records the change in the `edits` log. `done` is the edit to
 * record if the request succeeds.
 */
async function change(
  { service, send }: Service,
  operation: Operation,
  body: Fields,
  done: Edit,
  openList?: () => void,
) {
  const underWay: Edit = {};
  const nothing = { isKnown: true };
  edits.actionsFor(service).begin(underWay);
  // `onSuccess` runs when the request succeeds, and records the outcome in the log. The platform responds with an empty
  // string if it did not recognise the address. In that case, nothing has changed.
  const onSuccess = (answer: unknown) =>
    edits.actionsFor(service).end(underWay, answer === '' ? nothing : done);
  const result = await send(operation, body, { openList, onSuccess });
  if (!result.ok && !isOutcomeUnknown(result)) edits.actionsFor(service).end(underWay, nothing);
  return result;
}

/**
 * Creates or updates an address.
 * @param look Opens the address list. If the request gets no readable response, the user is asked to check there
 * whether the new address was saved.
 */
export function saveAddress(service: Service, address: ReceiveAddress, look?: () => void) {
  const id = address.receiveAddressId;
  const apply = (book: Book) =>
    id ? book.map(known => (known.receiveAddressId === id ? address : known)) : [...book, address];
  // Adding an address marks the address book as stale, because only the platform knows the new address's ID.
  const done = { apply, isKnown: !!id };
  return change(service, orders.Commintorupdatereceiveaddress, bodyOf(service, address), done, look);
}

export function deleteAddress(service: Service, address: ReceiveAddress) {
  const { latitude, longitude, ...body } = bodyOf(service, address);
  const apply = (book: Book) => book.filter(known => known.receiveAddressId !== address.receiveAddressId);
  return change(service, orders.Delreceiveaddress, body, { apply, isKnown: true });
}
