import { deviceOS } from '../device/platform';
import { signFields } from '../request';
import { signWithRsa } from '../request/signature';
import { getCurrentTimestamp } from '../rules/dates';
import { type Fields, parseJson } from '../rules/json';
import { sexCodeOf, sexText } from '../rules/person';
import {
  hasEmoji,
  hasLetterAndDigit,
  hasLetterDigitAndOther,
  hasUnsupportedCharacter,
  isMobileNumber,
} from '../rules/text';
import { ValidateTools as checks } from '../rules/validate';
import type { Service } from '../service';
import { themeOf } from '../service/editions';

const isBlank = (value: unknown) => String(value ?? '').trim() === '';

/** Shows a message: as a long-lasting toast on Android, and through the host on iOS. */
function showOnlyMessage({ host, toast }: Service, text: string) {
  if (deviceOS === 'android') toast(text, { duration: 3500 });
  else if (host.app?.showOnlyMsg) host.app.showOnlyMsg(text);
  else host.send('hud', text);
}

const timeAndSigning = {
  getCurrentTimeStr: getCurrentTimestamp,
  time2string: getCurrentTimestamp,
  getSignParamsWithApiParams: (fields: Fields) => signFields(fields, false),
};

export const ValidateTools = {
  ...checks,
  /** Checks the format of an ID card number, and shows a toast if it is invalid. */
  IdentityCodeValid({ toast }: Service, idNo: string): boolean {
    const isValid = checks.hasIdCardForm(idNo);
    if (!isValid) toast('身份证号码错误，请核对后重试');
    return isValid;
  },
};

export const Utils = {
  ...timeAndSigning,
  getSignAESParamsWithApiParams: (fields: Fields) => signFields(fields, true),
  getBase64EncryptedParams: signWithRsa,
  isTextEmpty: (value: unknown) => isBlank(value) || value === 'undefined',
  isEmojiCharacterInString: hasEmoji,
  isArray: (value: unknown) => Array.isArray(value),
  showOnlyMessage,
  getSexString: sexText,
  getSexNumber: sexCodeOf,
  isJsonArrStr: (text: unknown) => typeof text === 'string' && Array.isArray(parseJson(text)),
};

/** The time and signing helpers of `Utils`, except the helper for AES signing. */
export const CardUtils = { ...timeAndSigning, getBase64EncryptedParams: signWithRsa };

/** Validation and signing helpers for member and account forms. */
export const MemberUtils = {
  ...timeAndSigning,
  getSignAESParamsWithApiParams: Utils.getSignAESParamsWithApiParams,
  /** Signs a text with the `privateKey` launch parameter. */
  getBase64EncryptedParams: ({ launchText }: Service, text: string) =>
    signWithRsa(text, launchText('privateKey')),
  isTextEmpty: isBlank,
  isNull: (value: unknown) => value === undefined || value === null,
  isEmojiCharacterInString: hasUnsupportedCharacter,
  isPhoneAvailable: isMobileNumber,
  isValidPassword: hasLetterDigitAndOther,
  checkIsHaveNumAndLetter: hasLetterAndDigit,
};

export const ToastTool = {
  showOnlyMessage: (
    { toast }: Service,
    text?: string,
    duration?: number,
    position?: 'center' | 'bottom' | 'top',
  ) => toast(text, { duration, position }),
};

/** Applies an edition's theme to a service. */
export function SeviceConfig(service: Service, app: unknown) {
  service.theme = themeOf(app);
}

let isLocked = false;

/** Runs `action`, then ignores further calls for `interval` ms. All callers share this one lock. */
export function handlerOnceTap<T>(action: () => T, interval = 1000): T | undefined {
  if (isLocked) return undefined;
  isLocked = true;
  setTimeout(() => {
    isLocked = false;
  }, interval);
  return action();
}
