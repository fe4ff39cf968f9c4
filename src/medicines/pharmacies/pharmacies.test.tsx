import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { PermissionsAndroid } from 'react-native';
import { reportsOf } from '../../../playground/platform/reportList';
import { hostCallArguments, nativeViews, openService } from '../../../playground/testing';
import * as geolocationModule from '../../trelliskit/device/geolocation';
import { deviceOS } from '../../trelliskit/device/platform';
import { medicineSettings } from '../settings';

const isIos = deviceOS === 'ios';
const phonePosition = { coords: { latitude: 39.9, longitude: 116.4 } };

/** Opens the nearby pharmacies screen from a prescription. */
async function openPharmacies(app: string, getCurrentPosition: jest.Mock) {
  jest.replaceProperty(geolocationModule, 'geolocation', { getCurrentPosition });
  await openService('Scan_reports', {
    app,
    currentIndex: '3',
    maplist: '高德地图',
    sickModelArray: JSON.stringify(reportsOf('another-hospital')),
  });
  await fireEvent.press(await screen.findByText('附近药店'));
}

test('shows a message when location access is denied, and lists pharmacies on retry once it is allowed', async () => {
  const getCurrentPosition: jest.Mock = jest.fn(onSuccess => onSuccess(phonePosition));
  getCurrentPosition.mockImplementationOnce((_, onError) => onError({ code: 1, PERMISSION_DENIED: 1 }));
  await openPharmacies('RILOM', getCurrentPosition);
  await screen.findByText('定位服务未开启');
  expect(screen.queryByText('附近暂无药店')).toBeNull();
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('约320米');
  expect(hostCallArguments('signParams').at(-1)).toMatchObject({
    hospitalNo: 'another-hospital',
    longitude: isIos ? '116.406243' : '116.400000',
  });

  const [firstDirectionsButton] = screen.getAllByText('到这去');
  await fireEvent.press(firstDirectionsButton as never);
  if (!isIos) await fireEvent.press(await screen.findByText('高德地图'));
  const operation = isIos ? 'callMap' : 'callMapWithLocation';
  await waitFor(() => expect(hostCallArguments(operation)).toEqual([expect.stringContaining('云栖路102号')]));
  // `location` holds the pharmacy's coordinates for each map app. The stand-in platform's pharmacies have none for the
  // `tencent` map app.
  expect(JSON.parse(String(hostCallArguments(operation)[0])).location.tencent).toEqual({});
});

const { ACCESS_FINE_LOCATION: precisePermission, ACCESS_COARSE_LOCATION: approximatePermission } =
  PermissionsAndroid.PERMISSIONS;

/** Mocks Android's results for the precise and the approximate location permission, in that order. */
function mockLocationPermissions(...[preciseResult, approximateResult]: string[]) {
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  return jest.spyOn(PermissionsAndroid, 'requestMultiple').mockResolvedValue({
    [precisePermission]: preciseResult,
    [approximatePermission]: approximateResult,
  } as never);
}
afterEach(jest.restoreAllMocks);

test('lists pharmacies when the user grants only approximate location', async () => {
  const requestPermissions = mockLocationPermissions('denied', 'granted');
  await openPharmacies(
    'RILOM',
    jest.fn(onSuccess => onSuccess(phonePosition)),
  );
  if (!isIos) {
    await fireEvent.press(await screen.findByText('授权'));
    expect(requestPermissions).toHaveBeenCalledWith([precisePermission, approximatePermission]);
  }
  await screen.findByText('约320米');
});

test('does not prompt again when approximate location is already granted', async () => {
  jest
    .spyOn(PermissionsAndroid, 'check')
    .mockImplementation(async permission => permission === approximatePermission);
  await openPharmacies(
    'RILOM',
    jest.fn(onSuccess => onSuccess(phonePosition)),
  );
  await screen.findByText('约320米');
});

test('offers to open the settings when location access is permanently denied', async () => {
  mockLocationPermissions('never_ask_again', 'never_ask_again');
  await openPharmacies(
    'RILOM',
    jest.fn((_, onError) => onError({ code: 1, PERMISSION_DENIED: 1 })),
  );
  if (!isIos) await fireEvent.press(await screen.findByText('授权'));
  await screen.findByText('去设置');
});

test("shows a web map around the phone's position in editions without a pharmacy list", async () => {
  medicineSettings.map = { baseUrl: 'https://map.example', key: 'k' };
  await openPharmacies(
    'VOMAR',
    jest.fn(onSuccess => onSuccess(phonePosition)),
  );
  await waitFor(() => expect(nativeViews('RNCWebView').at(-1)?.props.newSource.uri).toContain('map.example'));
  const coordinates = isIos ? '116.406243,39.901404' : '116.400000,39.900000';
  expect(nativeViews('RNCWebView').at(-1)?.props.newSource.uri).toBe(
    `https://map.example/around/?locations=${coordinates}&keywords=%E9%99%84%E8%BF%91%E8%8D%AF%E5%BA%97&defaultIndex=1&defaultView=map&searchRadius=5000&key=k&platform=mobile`,
  );
});
