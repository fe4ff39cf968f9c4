import { Linking } from 'react-native';
import { geolocation } from '../device/geolocation';
import { platform } from '../device/platform';
import type { Events, PoiItem } from '../host';
import type { MapLaunchRequest, PlaceSearch } from '../host/operations';
import { useHostEvent } from '../host/useHostEvent';
import { pickAction } from '../overlay/actions';
import { type Answer, answerWith } from '../request';
import { wgs2gcj } from '../rules/coordinates';
import type { Load } from '../screens/load';
import type { Service } from '../service';

const ios = platform === 'ios';

/** The timeout, in milliseconds, for location and place requests to the phone or the host. */
const PATIENCE = 15000;

const lost = (code = ''): Answer<never> => ({
  ok: false,
  code,
  message: `无法获取到您的地理位置，请在设置${ios ? '-隐私-定位服务' : ''}中允许应用使用地理位置后重试。`,
});

export interface Point {
  latitude: string;
  longitude: string;
}
export type CityPoint = Point & { city: string };

/**
 * Returns the phone's position in Chinese map coordinates (GCJ-02). If the app lacks location permission, the result is
 * a failure with the code "denied".
 */
export const phonePosition = (): Promise<Answer<Point>> =>
  new Promise(resolve => {
    if (!geolocation) return resolve(lost());
    geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => {
        // Only an iOS position needs converting to GCJ-02. Android phones in China already return GCJ-02 coordinates.
        const { lat, lng } = ios ? wgs2gcj(latitude, longitude) : { lat: latitude, lng: longitude };
        resolve(answerWith({ latitude: lat.toFixed(6), longitude: lng.toFixed(6) }));
      },
      ({ code, PERMISSION_DENIED }) => resolve(lost(code === PERMISSION_DENIED ? 'denied' : '')),
      { timeout: PATIENCE },
    );
  });

const pointIn = ({ latitude, longitude, regeocodeDic }: Events['getLocationInfo']): CityPoint | undefined =>
  latitude ? { latitude, longitude, city: regeocodeDic.city } : undefined;

/** Requests the current position and city from the host. */
export async function hostPosition({ service, host }: Service): Promise<Answer<CityPoint>> {
  const maps = ios && host.modules.QLVRMapModule;
  const news = await answerTo(service, 'getLocationInfo', () =>
    maps ? maps.getLocationInfo() : host.send('getLocationInfo', ''),
  );
  const point = news && pointIn(news);
  return point ? answerWith(point) : lost();
}

/**
 * Calls `take` with a position that arrives after `hostPosition` has timed out, for example because the user took a long
 * time to answer the permission prompt. The first argument is the load that needed the position and failed without it.
 */
export const useLatePosition = (
  { failed, loading }: Pick<Load<unknown>, 'failed' | 'loading'>,
  take: (point: CityPoint) => void,
) =>
  useHostEvent('getLocationInfo', news => {
    const point = pointIn(news);
    if (point && failed && !loading) take(point);
  });

/** Requests one page of places from the host, either near a position or matching a keyword. */
export async function searchPlaces(
  { service, host }: Service,
  search: PlaceSearch,
): Promise<Answer<PoiItem[]>> {
  const news = await answerTo(service, 'getPOISearchList', () => host.send('getPOISearchList', search));
  return news ? answerWith(news.pois) : { ok: false, code: '', message: '' };
}

type Question = 'getLocationInfo' | 'getPOISearchList';
const lastAnswer: Partial<Record<Question, Promise<unknown>>> = {};

/**
 * Calls `ask` to send a request to the host, and waits for the host's response event. Returns `undefined` on timeout.
 * Requests of the same kind run one at a time, because the event doesn't say which request it answers.
 */
function answerTo<Q extends Question>(
  { host }: Service,
  question: Q,
  ask: () => void,
): Promise<Events[Q] | undefined> {
  const answer = Promise.resolve(lastAnswer[question]).then(
    () =>
      new Promise<Events[Q] | undefined>(resolve => {
        const end = (news?: Events[Q]) => {
          stop();
          clearTimeout(timer);
          resolve(news);
        };
        const stop = host.on(question, news => end(news));
        const timer = setTimeout(end, PATIENCE);
        ask();
      }),
  );
  lastAnswer[question] = answer;
  return answer;
}

type Coordinate = `${'baidu' | 'amap' | 'tencent'}${'Latitude' | 'Longitude'}`;

/** A place's coordinates for each map provider. */
export type MapCoordinates = Partial<Record<Coordinate, string>>;

const maps: Record<string, MapLaunchRequest['selectedMap']> = {
  百度地图: 'baidu',
  高德地图: 'gaode',
  腾讯地图: 'tencent',
};

/** Opens directions to a place in a map app of the user's choice. */
export async function showWay(
  { service, launchText, host, toast }: Service,
  destination: string,
  at: MapCoordinates,
) {
  const request = {
    destination,
    location: {
      baidu: { lat: at.baiduLatitude, lon: at.baiduLongitude },
      gaode: { lat: at.amapLatitude, lon: at.amapLongitude },
      tencent: { lat: at.tencentLatitude, lon: at.tencentLongitude },
    },
  };
  if (ios) return host.send('callMap', { ...request, selectedMap: '' });
  const installed = launchText('maplist').split('-').filter(Boolean);
  if (!installed.length) return toast('地图不可用，请安装高德、百度、腾讯等地图软件');
  const chosen = await pickAction(service, installed, { title: '请选择' });
  if (chosen) host.send('callMapWithLocation', { ...request, selectedMap: maps[chosen] ?? '' });
}

/** Opens directions to a drugstore. Does nothing if `amapLongitude` is missing. */
export function showWayToDrugstore(
  { host }: Service,
  { drugstoreName, ...at }: MapCoordinates & { drugstoreName: string },
) {
  if (!at.amapLongitude) return;
  const target = {
    drugstoreName,
    tencentLongitude: at.tencentLongitude,
    tencentLatitude: at.tencentLatitude,
    amapLongitude: at.amapLongitude,
    amapLatitude: at.amapLatitude,
    baiduLongitude: at.baiduLongitude,
    baiduLatitude: at.baiduLatitude,
  };
  const module = ios && host.modules.QLVRMapModule;
  if (module) module.callMap(JSON.stringify(target));
  else host.send('callDrugStoreMap', target);
}

/** Opens the app's system settings, for example to allow location access. Does nothing in a browser. */
export const openAppSettings = () => void Linking.openSettings?.()?.catch(() => {});

export const openBySystem = (address: string) => void Linking.openURL(address).catch(() => {});

export const callPhone = ({ host }: Service, number: string) =>
  ios ? host.send('callPhone', `tel:${number}`) : openBySystem(`tel:${number}`);

export const openWebsite = ({ host }: Service, address: string) =>
  ios ? host.send('linkUrl', address) : openBySystem(address);
