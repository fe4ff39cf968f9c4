import { deleteAllFiles } from '../../trelliskit/device/files';
import type { Service } from '../../trelliskit/service';
import { accountOperations } from '../operations';

/** Signs out on the platform, then tells the host to sign the user out, even if the request failed. */
export async function signOut({ launch, call, busy, host }: Service) {
  const { app, userId } = launch;
  deleteAllFiles();
  await busy(() => call(accountOperations.LoginOut, { app, userId }), '正在退出');
  host.send('loginOutAction', 'loginOutAction');
}

/**
 * Asks whether the user wants to sign out and sign in again. Used when an account change, such as a new password, gets
 * no readable response. Signing in again shows whether the change took effect.
 */
export async function offerSignIn({ service, showDialog }: Service, text: string) {
  const dialog = { title: '没有收到结果', text, buttons: ['留在本页', '重新登录'] };
  if ((await showDialog(dialog)) === 1) await signOut(service);
}
