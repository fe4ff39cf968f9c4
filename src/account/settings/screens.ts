export { CheckAccountIdentityPage } from './CheckAccountIdentityPage';
export { LogoffAccountNoticePage } from './LogoffAccountNoticePage';
export { ModifyPasswordPage } from './ModifyPasswordPage';
export { ModifyPhonePage } from './ModifyPhonePage';
