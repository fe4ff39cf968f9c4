import { gcj2wgs, wgs2gcj } from './coordinates';

const toSixDecimals = ({ lat, lng }: { lat: number; lng: number }) => [lat.toFixed(6), lng.toFixed(6)];

test.each([
  ['from GPS to Chinese map coordinates', wgs2gcj(39.9, 116.4), ['39.901404', '116.406243']],
  ['from Chinese map coordinates to GPS', gcj2wgs(39.901404, 116.406243), ['39.900001', '116.400001']],
  ['outside China without shifting it', wgs2gcj(48.85, 2.35), ['48.850000', '2.350000']],
])('converts a position %s', (_, position, expected) => expect(toSixDecimals(position)).toEqual(expected));

test("shifts a position on the edge of China's bounding box", () => {
  expect(wgs2gcj(55.8271, 72.004)).not.toEqual({ lat: 55.8271, lng: 72.004 });
});
