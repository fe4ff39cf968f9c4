import { host } from '../../trelliskit/host';
import { launchText } from '../../trelliskit/session';
import { MemberListSpace } from './MemberListSpace';
import { HOLDER } from './member';

/** Some hosts keep track of whether the account's holder is among the members; told after a member was saved. */
export function tellHostOfHolder(relationship: string) {
  if (launchText('judgeIsHaveSelf') !== '1') return;
  const isHaveSelf = relationship === HOLDER || MemberListSpace.hasHolder() ? '1' : '0';
  host.send('judgeWhetherThereIsSelf', { isHaveSelf });
}
