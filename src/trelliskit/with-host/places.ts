import { Linking } from 'react-native';
import { geolocation } from '../device/geolocation';
import { deviceOS } from '../device/platform';
import type { Events, Place } from '../host';
import type { DrugstoreLocation, MapCoordinates, MapLaunchRequest, PlaceSearch } from '../host/operations';
import { useHostEvent } from '../host/useHostEvent';
import { pickAction } from '../overlay/actions';
import { type Result, success } from '../request';
import { wgs2gcj } from '../rules/coordinates';
import type { Load } from '../screens/load';
import type { Service } from '../service';

export type { DrugstoreLocation, MapCoordinates } from '../host/operations';

const isIos = deviceOS === 'ios';

/** The timeout, in milliseconds, for location and place requests to the phone or the host. */
const LOCATION_TIMEOUT_MS = 15000;

/**
 * The maximum age, in milliseconds, of a position that an Android phone may reuse. By default, Android reuses the last
 * known position even if it is days old. Keep this at ten minutes or more: if the user allows only the approximate
 * position, Android determines it at most every ten minutes, and a request before then would time out.
 */
const MAX_POSITION_AGE_MS = 600000;

const createPositionFailure = (code = ''): Result<never> => ({
  ok: false,
  code,
  message: `无法获取到您的地理位置，请在设置${isIos ? '-隐私-定位服务' : ''}中允许应用使用地理位置后重试。`,
});

export interface Coordinates {
  latitude: string | number;
  longitude: string | number;
}
export type CoordinatesWithCity = Coordinates & { city: string };

const locatePhone = (options: { timeout: number; maximumAge?: number }): Promise<Result<Coordinates>> =>
  new Promise(resolve => {
    if (!geolocation) return resolve(createPositionFailure());
    geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => {
        // Only an iOS position is converted to GCJ-02. An Android position is assumed to be in GCJ-02 already. This has to
        // be checked on phones, because GPS itself returns WGS-84.
        const { lat, lng } = isIos ? wgs2gcj(latitude, longitude) : { lat: latitude, lng: longitude };
        resolve(success({ latitude: lat.toFixed(6), longitude: lng.toFixed(6) }));
      },
      ({ code, PERMISSION_DENIED }) =>
        resolve(createPositionFailure(code === PERMISSION_DENIED ? 'denied' : '')),
      options,
    );
  });

/**
 * Returns the phone's position in Chinese map coordinates (GCJ-02). If the app lacks location permission, the result is
 * a failure with the code "denied".
 */
export async function getPhonePosition(): Promise<Result<Coordinates>> {
  const maximumAge = isIos ? 0 : MAX_POSITION_AGE_MS;
  const result = await locatePhone({ timeout: LOCATION_TIMEOUT_MS, maximumAge });
  if (result.ok || result.code === 'denied') return result;
  // Without a new position, for example inside a building, use the last known one.
  return locatePhone({ timeout: 100 });
}

const parseCoordinates = ({
  latitude,
  longitude,
  regeocodeDic,
}: Events['getLocationInfo']): CoordinatesWithCity | undefined =>
  latitude ? { latitude, longitude, city: regeocodeDic.city } : undefined;

export async function getPositionFromHost({ service, host }: Service): Promise<Result<CoordinatesWithCity>> {
  const mapModule = isIos && host.modules.QLVRMapModule;
  const payload = await requestFromHost(service, 'getLocationInfo', () =>
    mapModule ? mapModule.getLocationInfo() : host.send('getLocationInfo', ''),
  );
  const coordinates = payload && parseCoordinates(payload);
  return coordinates ? success(coordinates) : createPositionFailure();
}

/**
 * Calls `onPosition` with a position that arrives after `getPositionFromHost` has timed out, for example because the
 * user took a long time to answer the permission prompt. The first argument is the load that needed the position and
 * failed without it.
 */
export const useLatePosition = (
  { failure, loading }: Pick<Load<unknown>, 'failure' | 'loading'>,
  onPosition: (coordinates: CoordinatesWithCity) => void,
) =>
  useHostEvent('getLocationInfo', payload => {
    const coordinates = parseCoordinates(payload);
    if (coordinates && failure && !loading) onPosition(coordinates);
  });

/** Requests one page of places from the host, either near a position or matching a keyword. */
export async function searchPlaces({ service, host }: Service, query: PlaceSearch): Promise<Result<Place[]>> {
  const payload = await requestFromHost(service, 'getPOISearchList', () =>
    host.send('getPOISearchList', query),
  );
  return payload ? success(payload.pois) : { ok: false, code: '', message: '' };
}

type HostRequest = 'getLocationInfo' | 'getPOISearchList';
const lastRequests: Partial<Record<HostRequest, Promise<unknown>>> = {};

/**
 * Calls `send` to send a request to the host, and waits for the host's response event. Returns `undefined` on timeout.
 * Requests of the same kind run one at a time, because the event doesn't say which request it answers.
 */
function requestFromHost<Q extends HostRequest>(
  { host }: Service,
  event: Q,
  send: () => void,
): Promise<Events[Q] | undefined> {
  const response = Promise.resolve(lastRequests[event]).then(
    () =>
      new Promise<Events[Q] | undefined>(resolve => {
        const finish = (payload?: Events[Q]) => {
          unsubscribe();
          clearTimeout(timer);
          resolve(payload);
        };
        const unsubscribe = host.on(event, payload => finish(payload));
        const timer = setTimeout(finish, LOCATION_TIMEOUT_MS);
        send();
      }),
  );
  lastRequests[event] = response;
  return response;
}

const mapCodes: Record<string, MapLaunchRequest['selectedMap']> = {
  百度地图: 'baidu',
  高德地图: 'gaode',
  腾讯地图: 'tencent',
};

/** Opens directions to a place in a map app of the user's choice. */
export async function showDirections(
  { service, launchText, host, toast }: Service,
  destination: string,
  coordinates: MapCoordinates,
) {
  const request = {
    destination,
    location: {
      baidu: { lat: coordinates.baiduLatitude, lon: coordinates.baiduLongitude },
      gaode: { lat: coordinates.amapLatitude, lon: coordinates.amapLongitude },
      tencent: { lat: coordinates.tencentLatitude, lon: coordinates.tencentLongitude },
    },
  };
  if (isIos) return host.send('callMap', { ...request, selectedMap: '' });
  const installedMaps = launchText('maplist').split('-').filter(Boolean);
  if (!installedMaps.length) return toast('地图不可用，请安装高德、百度、腾讯等地图软件');
  const mapName = await pickAction(service, installedMaps, { title: '请选择' });
  if (mapName) host.send('callMapWithLocation', { ...request, selectedMap: mapCodes[mapName] ?? '' });
}

/** Opens directions to a drugstore. Does nothing if `amapLongitude` is missing. */
export function showDirectionsToDrugstore(
  { host }: Service,
  { drugstoreName, ...coordinates }: DrugstoreLocation,
) {
  if (!coordinates.amapLongitude) return;
  const drugstore = {
    drugstoreName,
    tencentLongitude: coordinates.tencentLongitude,
    tencentLatitude: coordinates.tencentLatitude,
    amapLongitude: coordinates.amapLongitude,
    amapLatitude: coordinates.amapLatitude,
    baiduLongitude: coordinates.baiduLongitude,
    baiduLatitude: coordinates.baiduLatitude,
  };
  const mapModule = isIos && host.modules.QLVRMapModule;
  if (mapModule) mapModule.callMap(JSON.stringify(drugstore));
  else host.send('callDrugStoreMap', drugstore);
}

/** Opens the app's system settings, for example to allow location access. Does nothing in a browser. */
export const openAppSettings = () => void Linking.openSettings?.()?.catch(() => {});

export const openUrl = (url: string) => void Linking.openURL(url).catch(() => {});

export const callPhone = ({ host }: Service, number: string) =>
  isIos ? host.send('callPhone', `tel:${number}`) : openUrl(`tel:${number}`);

export const openWebsite = ({ host }: Service, url: string) =>
  isIos ? host.send('linkUrl', url) : openUrl(url);
