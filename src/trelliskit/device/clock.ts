/** China's time is this much ahead of UTC all year round. */
const CHINA = 8 * 60 * 60_000;

/** How much the phone's clock is slow, by what the platform has said last. */
let slow = 0;

/** Sets the platform's clock by the date that came with an answer. */
export function setClock(sent?: string | null) {
  // biome-ignore lint/plugin: dates of answers have the one form that every phone knows
  const told = Date.parse(sent ?? '');
  if (told) slow = told - Date.now();
}

/**
 * Now, or some milliseconds later, as the platform writes it: its times are China's, wherever the phone is and whatever
 * its clock says. Compare them with this, never with `new Date()`.
 */
export function platformNow(later = 0): Date {
  const there = new Date(Date.now() + slow + CHINA + later);
  return new Date(
    there.getUTCFullYear(),
    there.getUTCMonth(),
    there.getUTCDate(),
    there.getUTCHours(),
    there.getUTCMinutes(),
    there.getUTCSeconds(),
  );
}
