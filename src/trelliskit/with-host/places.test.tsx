import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { hostCallArguments, openEmptyService } from '../../../playground/testing';
import * as geolocationModule from '../device/geolocation';
import { deviceOS } from '../device/platform';
import {
  getPhonePosition,
  getPositionFromHost,
  searchPlaces,
  showDirections,
  showDirectionsToDrugstore,
} from './places';

const isIos = deviceOS === 'ios';
const placeQuery = { page: 1, type: '1', city: '云溪市', keywords: '', latitude: '', longitude: '' } as const;
const hospitalCoordinates = { baiduLatitude: '31.1', baiduLongitude: '120.1', amapLatitude: '31.2' };

test('returns the phone’s position in Chinese map coordinates, and a distinct code when permission is denied', async () => {
  const getCurrentPosition = jest.fn();
  jest.replaceProperty(geolocationModule, 'geolocation', { getCurrentPosition });
  getCurrentPosition.mockImplementationOnce(onSuccess =>
    onSuccess({ coords: { latitude: 39.9, longitude: 116.4 } }),
  );
  const expectedCoordinates = isIos
    ? { latitude: '39.901404', longitude: '116.406243' }
    : { latitude: '39.900000', longitude: '116.400000' };
  expect(await getPhonePosition()).toMatchObject({ ok: true, data: expectedCoordinates });
  getCurrentPosition.mockImplementationOnce((_, onError) => onError({ code: 1, PERMISSION_DENIED: 1 }));
  expect(await getPhonePosition()).toMatchObject({ ok: false, code: 'denied' });
});

test('locates the phone again if its last known position is an hour old, but uses that position indoors', async () => {
  const positionAt = (latitude: number) => ({ coords: { latitude, longitude: 116.4 } });
  let isIndoors = false;
  // Like Android, return the last known position unless it is older than `maximumAge`.
  const getCurrentPosition = jest.fn((onSuccess, onError, { maximumAge = Number.POSITIVE_INFINITY } = {}) => {
    if (maximumAge > 3600000) onSuccess(positionAt(31));
    else if (isIndoors) onError({ code: 3, PERMISSION_DENIED: 1 });
    else onSuccess(positionAt(39.9));
  });
  jest.replaceProperty(geolocationModule, 'geolocation', { getCurrentPosition });
  expect(await getPhonePosition()).toMatchObject({ data: { latitude: expect.stringMatching(/^39\./) } });
  isIndoors = true;
  expect(await getPhonePosition()).toMatchObject({ data: { latitude: expect.stringMatching(/^3[01]\./) } });
});

test('gets the position and places from the host, and keeps the results of concurrent searches apart', async () => {
  await openEmptyService();
  expect(await getPositionFromHost(frontService())).toMatchObject({
    data: { latitude: 31.3, city: '云溪市' },
  });
  const [parkResult, allPlacesResult] = await Promise.all([
    searchPlaces(frontService(), { ...placeQuery, keywords: '云栖公园' }),
    searchPlaces(frontService(), { ...placeQuery, keywords: '云溪市' }),
  ]);
  expect(parkResult).toMatchObject({ data: [{ name: '云栖公园', location: { latitude: '31.35' } }] });
  expect(allPlacesResult.ok && allPlacesResult.data).toHaveLength(20);
});

test('times out when the host returns no position', async () => {
  jest.useFakeTimers();
  await openEmptyService({ position: 'none' });
  const request = getPositionFromHost(frontService());
  await jest.advanceTimersByTimeAsync(15000);
  expect(await request).toMatchObject({
    ok: false,
    message: expect.stringContaining('无法获取到您的地理位置'),
  });
  jest.useRealTimers();
});

test('opens directions in a map app that the user has installed', async () => {
  await openEmptyService({ maplist: '高德地图-百度地图' });
  await act(async () => void showDirections(frontService(), '滨河院区', hospitalCoordinates));
  if (!isIos) await fireEvent.press(await screen.findByText('百度地图'));
  const operation = isIos ? 'callMap' : 'callMapWithLocation';
  await waitFor(() => expect(hostCallArguments(operation)).toHaveLength(1));
  expect(JSON.parse(String(hostCallArguments(operation)[0]))).toEqual({
    destination: '滨河院区',
    location: { baidu: { lat: '31.1', lon: '120.1' }, gaode: { lat: '31.2' }, tencent: {} },
    selectedMap: isIos ? '' : 'baidu',
  });
});

test('shows a message on Android when no map app is installed, and opens no directions to a drugstore without amapLongitude', async () => {
  await openEmptyService();
  showDirectionsToDrugstore(frontService(), { drugstoreName: '春和药店', ...hospitalCoordinates });
  expect(hostCallArguments(isIos ? 'callMap' : 'callDrugStoreMap')).toEqual([]);
  if (isIos) return;
  await act(async () => void showDirections(frontService(), '滨河院区', hospitalCoordinates));
  await screen.findByText(/^地图不可用/);
});
