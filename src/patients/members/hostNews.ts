import { forgetFiles } from '../../trelliskit/device/files';
import { numberOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { namesWhatIsDeleted } from '../rules';
import { isHolder, type MemberInfo } from './member';

// What hosts hear of members. A change may end when another service is in front, so all of it is known beforehand.

/** Some hosts keep track of whether the account's holder is among the members. */
export function newsOfHolder({ launchText, host }: Service, members: readonly MemberInfo[]) {
  const isWanted = launchText('judgeIsHaveSelf') === '1';
  const isHaveSelf = members.some(isHolder) ? '1' : '0';
  return () => {
    if (isWanted) host.send('judgeWhetherThereIsSelf', { isHaveSelf });
  };
}

/** His reports leave the phone with him. */
export function newsOfDeleted({ service, host }: Service, { cardNo }: MemberInfo) {
  const deleted = namesWhatIsDeleted(service) ? { cardNo, deleteMember: true } : 'deleteMember';
  return () => {
    forgetFiles();
    host.send('changeMemberInfoList', deleted);
  };
}

const countCards = (members: readonly MemberInfo[]) =>
  members.reduce((sum, { bindCardCount }) => sum + (numberOf(bindCardCount) ?? 0), 0);

/** What has come of a change without an answer, as the platform's next list shows it; of a card, its own news. */
export function tellOutcome(
  { service, host }: Service,
  before: readonly MemberInfo[],
  now: readonly MemberInfo[],
  newsOfCard?: () => void,
) {
  const deleted = before.filter(({ pid }) => !now.some(member => member.pid === pid));
  for (const member of deleted) newsOfDeleted(service, member)();
  if (newsOfCard && countCards(before) !== countCards(now)) newsOfCard();
  else if (!deleted.length) host.send('changeMemberInfoList', 'changeMember');
  newsOfHolder(service, now)();
}
