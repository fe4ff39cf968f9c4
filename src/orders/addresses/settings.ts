/** Sent along with a position whose city the phone doesn't know. */
export const DEFAULT_CITY = '北京市';
