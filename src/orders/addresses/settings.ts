/** Where places are looked for while neither the position nor a choice says where. */
export const DEFAULT_CITY = '北京市';
