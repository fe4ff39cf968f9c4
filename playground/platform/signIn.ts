import { accountEndpoints } from '../../src/account/endpoints';
import type { Answers } from './answers';
import { SMS_CODE } from './cards';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of the account screens in manual testing. */
export const accountCases: readonly { title: string; how: string }[] = [
  { title: '短信验证码', how: `${SMS_CODE}，其他视为错误` },
  { title: '当前登录密码', how: '123456，直到修改为止' },
  { title: '新手机号已注册', how: '手机号以 015 结尾' },
  { title: '短信由医院 App 发送', how: '新手机号 18612345678' },
];

const wrongCode = () => refuse('验证码错误，请重新输入', '20');

export const signInAnswers: Answers = {
  endpoints: accountEndpoints,
  operations: {
    UpdatePhone: ({ code, newMobile, password }, account) => {
      if (code !== SMS_CODE) return wrongCode();
      if (password !== account.password) return refuse('登录密码错误', '21');
      if (String(newMobile).endsWith('015')) return refuse('该手机号已被注册', '22');
      return {};
    },
    ResetPassWord: ({ code, password }, account) => {
      if (code !== SMS_CODE) return wrongCode();
      account.password = String(password);
      return {};
    },
    Userloginoff: ({ code }) => (code === SMS_CODE ? {} : wrongCode()),
    LoginOut: () => ({}),
  },
};
