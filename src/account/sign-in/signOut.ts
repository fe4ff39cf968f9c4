import { forgetFiles } from '../../trelliskit/device/files';
import { host } from '../../trelliskit/host';
import { ask } from '../../trelliskit/overlay';
import { call } from '../../trelliskit/request';
import { variables } from '../../trelliskit/session';
import { accounts } from '../operations';

/** Nobody stays signed in against their will: the host hears of it at once, whatever the platform will say. */
export function signOut() {
  const { app, userId } = variables;
  forgetFiles();
  call(accounts.LoginOut, { app, userId }, { keepSession: true });
  host.send('loginOutAction', 'loginOutAction');
}

/** After a lost answer only signing in tells what holds, the user as well as the host. */
export async function offerSignIn(text: string) {
  const question = { title: '没有收到结果', text, buttons: ['留在本页', '重新登录'] };
  if ((await ask(question)) === 1) signOut();
}
