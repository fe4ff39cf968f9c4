import { DeviceEventEmitter } from 'react-native';
import { type Events, host } from '.';

const city = { city: '苏州市' };
const place = { name: '姑苏花园', location: { latitude: 31.3, longitude: '120.6' } };

test.each<[keyof Events, ios: unknown, android: unknown, received: unknown]>([
  ['alipayResult_ios', { result: 1 }, '{"result":"1"}', { result: '1' }],
  [
    'getLocationInfo',
    { latitude: 31.3, longitude: 120.6, regeocodeDic: city },
    { latitude: '31.3', longitude: '120.6', regeocodeDic: JSON.stringify(city) },
    { latitude: '31.3', longitude: '120.6', regeocodeDic: city },
  ],
  [
    'getPOISearchList',
    { pois: [place] },
    { pois: JSON.stringify([place]) },
    {
      pois: [
        expect.objectContaining({ name: '姑苏花园', location: { latitude: '31.3', longitude: '120.6' } }),
      ],
    },
  ],
  ['sendImgsToRN', { images: [{ path: 'a' }] }, '[{"path":"a"}]', [{ path: 'a' }]],
  ['changeUnreadMsgCount', 3, '3', 3],
])(
  'parses %s identically from iOS and Android hosts, and tolerates a missing payload',
  (event, ios, android, received) => {
    const payloads: unknown[] = [];
    const unsubscribe = host.on(event, payload => payloads.push(payload));
    for (const payload of [ios, android, undefined]) DeviceEventEmitter.emit(event, payload);
    unsubscribe();
    expect(payloads).toEqual([received, received, expect.anything()]);
  },
);
