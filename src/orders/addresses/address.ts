import type { PoiItem } from '../../trelliskit/host';
import { answerWith } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { eachOf, type Fields, recordOf, textOf } from '../../trelliskit/rules/json';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { defineModel } from '../../trelliskit/service/model';
import { orders } from '../operations';

const readAddress = recordOf({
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
/** Where something is sent, or where a nurse comes. It goes back with all that came with it. */
export type ReceiveAddress = ReturnType<typeof readAddress> & Fields;

/** What an address is for. */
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

/** The address at the chosen place, without the old area codes. Only a change of place clears the house number. */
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

/** A number goes on: "8号" is no part of "88号" that could be left out. */
const GOES_ON = /[\da-z一二三四五六七八九十百]{2}$/i;

/** Two homes of one estate differ only in the house number, which some addresses have at their end already. */
export function homeOf({
  address,
  villageDetailAddress: home,
}: Pick<ReceiveAddress, 'address' | 'villageDetailAddress'>) {
  const street = address.slice(0, -home.length);
  const isThere = address.endsWith(home) && !GOES_ON.test(street.slice(-1) + home.charAt(0));
  return isThere ? address : address + home;
}

type Book = readonly ReceiveAddress[];

/** Something that was done to the address book from here. */
interface Edit {
  /** What it makes of a book from before. */
  apply?(book: Book): Book;
  /** Whether the book is known since; otherwise only the platform can say. */
  isKnown?: boolean;
}
const edits = defineModel({ log: [] as readonly Edit[] }, (set, get) => ({
  count: () => get().log.length,
  begin: (edit: Edit) => set({ log: [...get().log, edit] }),
  end: (edit: Edit, now: Edit) => set({ log: get().log.map(known => (known === edit ? now : known)) }),
}));

const read = eachOf(sent => readAddress(sent) as ReceiveAddress);

/** The account's address book; what is saved or deleted shows at once, however slow the network is. */
export function useAddresses(isNeeded = true): Load<Book> {
  const { service, launch, call } = useService();
  const { log } = edits.use();
  const load = useLoad(async () => {
    if (!isNeeded) return answerWith<never>();
    const since = edits.of(service).count();
    const { userId } = launch;
    const answer = await call(orders.Queryreceiveaddresspage, { userId }, { read });
    return answer.ok ? answerWith({ since, book: answer.data ?? [] }) : answer;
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

/** What of an address goes to the platform; always under the account that is signed in. */
const bodyOf = ({ launch }: Service, address: ReceiveAddress): Fields => {
  const { app, userId } = launch;
  const whole: Fields = { ...address, app, userId };
  return Object.fromEntries(sent.map(name => [name, whole[name]]));
};

/** Sends a change, and keeps what it makes of the book once it is done. */
async function change(
  { service, send }: Service,
  operation: Operation,
  body: Fields,
  done: Edit,
  look?: () => void,
) {
  const underWay: Edit = {};
  const nothing = { isKnown: true };
  edits.of(service).begin(underWay);
  // An empty text says that no such place was found.
  const news = (answer: unknown) => edits.of(service).end(underWay, answer === '' ? nothing : done);
  const answer = await send(operation, body, { look, news });
  if (!answer.ok && !isOutcomeUnknown(answer)) edits.of(service).end(underWay, nothing);
  return answer;
}

/** `look` opens the address book: for a new address. */
export function saveAddress(service: Service, address: ReceiveAddress, look?: () => void) {
  const id = address.receiveAddressId;
  const apply = (book: Book) =>
    id ? book.map(known => (known.receiveAddressId === id ? address : known)) : [...book, address];
  // A new address has its number from the platform.
  const done = { apply, isKnown: !!id };
  return change(service, orders.Commintorupdatereceiveaddress, bodyOf(service, address), done, look);
}

export function deleteAddress(service: Service, address: ReceiveAddress) {
  const { latitude, longitude, ...body } = bodyOf(service, address);
  const apply = (book: Book) => book.filter(known => known.receiveAddressId !== address.receiveAddressId);
  return change(service, orders.Delreceiveaddress, body, { apply, isKnown: true });
}
