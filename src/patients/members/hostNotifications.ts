import { deleteAllFiles } from '../../trelliskit/device/files';
import { numberOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { sendsDeletionDetails } from '../rules';
import { isAccountHolder, type MemberInfo } from './member';

// `createAccountHolderNotifier` and `createDeletionHandler` return a callback, to be called in the `onSuccess` option of
// `send`.

/**
 * Returns a callback that tells the host whether `members` includes the account holder. The host is told only if the
 * launch parameter `judgeIsHaveSelf` is "1".
 */
export function createAccountHolderNotifier({ launchText, host }: Service, members: readonly MemberInfo[]) {
  const isRequested = launchText('judgeIsHaveSelf') === '1';
  const isHaveSelf = members.some(isAccountHolder) ? '1' : '0';
  return () => {
    if (isRequested) host.send('judgeWhetherThereIsSelf', { isHaveSelf });
  };
}

/**
 * Returns a callback that notifies the host of a deleted member. The callback also deletes all saved reports from the
 * phone, including the reports of the other members.
 */
export function createDeletionHandler({ service, host }: Service, { cardNo }: MemberInfo) {
  const payload = sendsDeletionDetails(service) ? { cardNo, deleteMember: true } : 'deleteMember';
  return () => {
    deleteAllFiles();
    host.send('changeMemberInfoList', payload);
  };
}

const countCards = (members: readonly MemberInfo[]) =>
  members.reduce((sum, { bindCardCount }) => sum + (numberOf(bindCardCount) ?? 0), 0);

/**
 * Tells the host what has changed, by comparing the member lists from before and after a request. Used when the request
 * got no response, so its outcome is unknown.
 */
export function notifyHostOfChanges(
  { service, host }: Service,
  previousMembers: readonly MemberInfo[],
  currentMembers: readonly MemberInfo[],
  onCardsChanged?: () => void,
) {
  const deletedMembers = previousMembers.filter(
    ({ pid }) => !currentMembers.some(member => member.pid === pid),
  );
  for (const member of deletedMembers) createDeletionHandler(service, member)();
  if (onCardsChanged && countCards(previousMembers) !== countCards(currentMembers)) onCardsChanged();
  else if (!deletedMembers.length) host.send('changeMemberInfoList', 'changeMember');
  createAccountHolderNotifier(service, currentMembers)();
}
