/** The city sent with a place search when the user has selected no city and the phone's location has none. */
export const DEFAULT_CITY = '北京市';
