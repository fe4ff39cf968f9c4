import { DeviceEventEmitter } from 'react-native';
import { type Events, host } from '.';

const city = { city: '苏州市' };
const place = { name: '姑苏花园', location: { latitude: 31.3, longitude: '120.6' } };

test.each<[keyof Events, iosPayload: unknown, androidPayload: unknown, expectedPayload: unknown]>([
  ['alipayResult_ios', { result: 1 }, '{"result":"1"}', { result: '1' }],
  [
    'getLocationInfo',
    { latitude: 31.3, longitude: '120.6', regeocodeDic: city },
    { latitude: 31.3, longitude: '120.6', regeocodeDic: JSON.stringify(city) },
    { latitude: 31.3, longitude: '120.6', regeocodeDic: city },
  ],
  [
    'getPOISearchList',
    { pois: [place] },
    { pois: JSON.stringify([place]) },
    { pois: [expect.objectContaining(place)] },
  ],
  ['sendImgsToRN', { images: [{ path: 'a' }] }, '[{"path":"a"}]', [{ path: 'a' }]],
  ['changeUnreadMsgCount', 3, '3', 3],
])(
  'parses %s identically from iOS and Android hosts, and tolerates a missing payload',
  (event, iosPayload, androidPayload, expectedPayload) => {
    const payloads: unknown[] = [];
    const unsubscribe = host.on(event, payload => payloads.push(payload));
    for (const payload of [iosPayload, androidPayload, undefined]) DeviceEventEmitter.emit(event, payload);
    unsubscribe();
    expect(payloads).toEqual([expectedPayload, expectedPayload, expect.anything()]);
  },
);
