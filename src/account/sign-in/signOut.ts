import { deleteAllFiles } from '../../trelliskit/device/files';
import type { Service } from '../../trelliskit/service';
import { accountOperations } from '../operations';

/** Signs out. The host is notified without waiting for the platform, so a failed request can't block the sign-out. */
export function signOut({ launch, call, host }: Service) {
  const { app, userId } = launch;
  deleteAllFiles();
  call(accountOperations.LoginOut, { app, userId }, { ignoreEndedSession: true });
  host.send('loginOutAction', 'loginOutAction');
}

/**
 * Asks whether the user wants to sign out and sign in again. Used when an account change, such as a new password, gets
 * no readable response. Signing in again shows whether the change took effect.
 */
export async function offerSignIn({ service, showDialog }: Service, text: string) {
  const dialog = { title: '没有收到结果', text, buttons: ['留在本页', '重新登录'] };
  if ((await showDialog(dialog)) === 1) signOut(service);
}
