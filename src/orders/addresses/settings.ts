/** The fallback city for a place search. Used if the user has selected no city and the phone's city is unknown. */
export const DEFAULT_CITY = '北京市';
