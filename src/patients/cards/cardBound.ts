import { useLeave, useOpen, usePopToTop } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { MemberListSpace } from '../members/MemberListSpace';
import type { BindCardRecord } from './BindCardService';

/** How every road ends on which a card was bound. */
export function useCardBound() {
  const { service, toast } = useService();
  const leave = useLeave();
  const showFirst = usePopToTop();
  /** Leaves to the screen from which binding was begun, or to the service's first. */
  return (pid: string, to: 'opener' | 'first') => {
    toast('绑卡成功!');
    MemberListSpace.of(service).countNewCard(pid);
    if (to === 'first') showFirst();
    else leave('CardList');
  };
}

/** Opens the member's cards: one that was bound without an answer stands there. */
export function useLookForCard() {
  const open = useOpen();
  return ({ pid, patientName: name }: BindCardRecord) => open('MemberDetailPage', { item: { pid, name } });
}
