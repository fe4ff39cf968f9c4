/** The city sent with a place search when the phone's location has no city. */
export const DEFAULT_CITY = '北京市';
