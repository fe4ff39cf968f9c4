// Chinese maps use GCJ-02 coordinates, which are GPS (WGS-84) coordinates shifted by a few hundred metres.

interface Position {
  lat: number;
  lng: number;
}

const { PI, sin, cos, sqrt, abs } = Math;
const EARTH_RADIUS = 6378137;
const ECCENTRICITY_SQUARED = 0.006693421622965943;

const isInChina = (lat: number, lng: number) =>
  lng >= 72.004 && lng <= 137.8347 && lat >= 0.8293 && lat <= 55.8271;

/** Returns the offset from GPS to GCJ-02 coordinates at a position, in degrees. */
function gcjOffsetOf(lat: number, lng: number): Position {
  if (!isInChina(lat, lng)) return { lat: 0, lng: 0 };
  const x = lng - 105;
  const y = lat - 35;
  const waves = 20 * sin(6 * PI * x) + 20 * sin(2 * PI * x);
  const northMetres =
    (2 / 3) *
      (waves +
        20 * sin(PI * y) +
        40 * sin((PI * y) / 3) +
        160 * sin((PI * y) / 12) +
        320 * sin((PI * y) / 30)) +
    (2 * x - 100 + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * sqrt(abs(x)));
  const eastMetres =
    (2 / 3) *
      (waves +
        20 * sin(PI * x) +
        40 * sin((PI * x) / 3) +
        150 * sin((PI * x) / 12) +
        300 * sin((PI * x) / 30)) +
    (300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * sqrt(abs(x)));
  const latitudeInRadians = (lat / 180) * PI;
  const ellipsoidFactor = 1 - ECCENTRICITY_SQUARED * sin(latitudeInRadians) ** 2;
  return {
    lat:
      (northMetres * 180) /
      (((EARTH_RADIUS * (1 - ECCENTRICITY_SQUARED)) / (ellipsoidFactor * sqrt(ellipsoidFactor))) * PI),
    lng: (eastMetres * 180) / ((EARTH_RADIUS / sqrt(ellipsoidFactor)) * cos(latitudeInRadians) * PI),
  };
}

/** Converts a GPS position to the coordinates of Chinese maps. */
export function wgs2gcj(lat: number, lng: number): Position {
  const offset = gcjOffsetOf(lat, lng);
  return { lat: lat + offset.lat, lng: lng + offset.lng };
}

/** Converts the coordinates of Chinese maps back to a GPS position, accurate to within a few metres. */
export function gcj2wgs(lat: number, lng: number): Position {
  const offset = gcjOffsetOf(lat, lng);
  return { lat: lat - offset.lat, lng: lng - offset.lng };
}
