import type { PoiItem } from '../../trelliskit/host';
import { call } from '../../trelliskit/request';
import { send } from '../../trelliskit/request/send';
import { eachOf, type Fields, recordOf, textOf } from '../../trelliskit/rules/json';
import { variables } from '../../trelliskit/session';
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

/** The address at another place; the codes of the old one don't go along. */
export function movedTo(address: ReceiveAddress, place: PoiItem): ReceiveAddress {
  const { province, city, district, name, location } = place;
  const { provinceCode, cityCode, countyCode, villageCode, latitude, longitude } = newAddress();
  return {
    ...address,
    ...{ provinceCode, cityCode, countyCode, villageCode, latitude, longitude },
    ...location,
    province,
    city,
    county: district,
    village: name,
    address: [province, city, district, place.address, name].join(''),
  };
}

const read = eachOf(sent => readAddress(sent) as ReceiveAddress);

export const loadAddresses = () =>
  call(orders.Queryreceiveaddresspage, { userId: variables.userId }, { read });

const sent = [
  ...['address', 'app', 'cellPhone', 'city', 'cityCode', 'country', 'countryCode', 'county', 'countyCode'],
  ...['isDefault', 'latitude', 'longitude', 'province', 'provinceCode', 'receiveAddressId', 'receiveName'],
  ...['userId', 'village', 'villageCode', 'villageDetailAddress'],
];

/** What of an address goes to the platform; always under the account that is signed in. */
const bodyOf = (address: ReceiveAddress): Fields => {
  const { app, userId } = variables;
  const whole: Fields = { ...address, app, userId };
  return Object.fromEntries(sent.map(name => [name, whole[name]]));
};

/** `look` opens the address book: for a new address. */
export const saveAddress = (address: ReceiveAddress, look?: () => void) =>
  send(orders.Commintorupdatereceiveaddress, bodyOf(address), { look });

export const deleteAddress = (address: ReceiveAddress) => {
  const { latitude, longitude, ...body } = bodyOf(address);
  return send(orders.Delreceiveaddress, body);
};
