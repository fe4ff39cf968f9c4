import { host } from '../../trelliskit/host';
import { launchText } from '../../trelliskit/session';

/** `isHaveSelf` for hosts that keep track of whether the account's holder is among the members. */
export function tellHostOfHolder(relationship: string) {
  if (launchText('judgeIsHaveSelf') !== '1') return;
  const isHaveSelf = relationship === '本人' ? '1' : launchText('isHaveSelf') || '0';
  host.send('judgeWhetherThereIsSelf', { isHaveSelf });
}
