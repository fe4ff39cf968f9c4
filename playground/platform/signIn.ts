import { accountEndpoints } from '../../src/account/endpoints';
import { SMS_CODE } from './cards';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of the account screens in manual testing. */
export const accountTestCases: readonly { title: string; instruction: string }[] = [
  { title: '短信验证码', instruction: `${SMS_CODE}，其他视为错误` },
  { title: '当前登录密码', instruction: '123456，直到修改为止' },
  { title: '新手机号已注册', instruction: '手机号以 015 结尾' },
  { title: '短信由医院 App 发送', instruction: '新手机号 18612345678' },
];

const refuseCode = () => refuse('验证码错误，请重新输入', '20');

export const accountHandlers: PlatformHandlers = {
  endpoints: accountEndpoints,
  operations: {
    UpdatePhone: ({ code, newMobile, password }, account) => {
      if (code !== SMS_CODE) return refuseCode();
      if (password !== account.password) return refuse('登录密码错误', '21');
      if (String(newMobile).endsWith('015')) return refuse('该手机号已被注册', '22');
      return {};
    },
    ResetPassWord: ({ code, password }, account) => {
      if (code !== SMS_CODE) return refuseCode();
      account.password = String(password);
      return {};
    },
    Userloginoff: ({ code }) => (code === SMS_CODE ? {} : refuseCode()),
    LoginOut: () => ({}),
  },
};
