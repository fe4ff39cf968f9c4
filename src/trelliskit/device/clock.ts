/** China's offset from UTC in milliseconds, constant all year round. */
const CHINA_OFFSET = 8 * 60 * 60_000;

const MS_PER_YEAR = 365 * 24 * 60 * 60_000;

/** How many milliseconds the phone's clock is behind the platform's, according to the latest response. */
let clockOffset = 0;

/** Synchronises `platformNow` with the platform's clock, using the Date header of a response. */
export function syncClock(dateHeader?: string | null) {
  // biome-ignore lint/plugin: the HTTP Date header has a standard format that every phone can parse
  const serverTime = Date.parse(dateHeader ?? '');
  const difference = serverTime - Date.now();
  // Ignore a date that is over a year off: some phones misread the two-digit year of an obsolete date format.
  if (Math.abs(difference) <= MS_PER_YEAR) clockOffset = difference;
}

/**
 * Returns the platform's current time plus `offset` milliseconds. Methods such as `getHours()` give the time in China.
 * Compare the platform's timestamps with this value, not with `new Date()`: the phone's clock or time zone may differ
 * from the platform's.
 */
export function platformNow(offset = 0): Date {
  const chinaTime = new Date(Date.now() + clockOffset + CHINA_OFFSET + offset);
  return new Date(
    chinaTime.getUTCFullYear(),
    chinaTime.getUTCMonth(),
    chinaTime.getUTCDate(),
    chinaTime.getUTCHours(),
    chinaTime.getUTCMinutes(),
    chinaTime.getUTCSeconds(),
  );
}
