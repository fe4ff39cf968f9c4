import { useLeave, useOpen, usePopToTop } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { MemberListSpace } from '../members/MemberListSpace';
import type { BindCardRecord } from './BindCardService';

/**
 * Returns the function that finishes every successful card binding: it shows a toast, updates the member's card count
 * and navigates back.
 */
export function useCardBound() {
  const { service, toast } = useService();
  const leave = useLeave();
  const showFirst = usePopToTop();
  /** `to` selects the destination: the screen that started the binding, or the service's first screen. */
  return (pid: string, to: 'opener' | 'first') => {
    toast('绑卡成功!');
    MemberListSpace.of(service).countNewCard(pid);
    if (to === 'first') showFirst();
    else leave('CardList');
  };
}

/** Returns a function that opens the member's cards, where the user can check a binding whose response was lost. */
export function useLookForCard() {
  const open = useOpen();
  return ({ pid, patientName: name }: BindCardRecord) => open('MemberDetailPage', { item: { pid, name } });
}
