/** The host app's number at the payment's provider. */
export const WECHAT_APP = 'ka9c05a1f6d83b27e4';
