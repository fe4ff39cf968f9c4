import { forgetFiles } from '../../trelliskit/device/files';
import type { Service } from '../../trelliskit/service';
import { accounts } from '../operations';

/** Nobody stays signed in against their will: the host hears of it at once, whatever the platform will say. */
export function signOut({ launch, call, host }: Service) {
  const { app, userId } = launch;
  forgetFiles();
  call(accounts.LoginOut, { app, userId }, { keepSession: true });
  host.send('loginOutAction', 'loginOutAction');
}

/** After a lost answer only signing in tells what holds, the user as well as the host. */
export async function offerSignIn({ service, ask }: Service, text: string) {
  const question = { title: '没有收到结果', text, buttons: ['留在本页', '重新登录'] };
  if ((await ask(question)) === 1) signOut(service);
}
