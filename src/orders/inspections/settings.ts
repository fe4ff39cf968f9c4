/** The app ID that identifies the host to the payment provider. */
export const WECHAT_APP_ID = 'ka9c05a1f6d83b27e4';
