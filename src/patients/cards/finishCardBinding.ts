import { useCloseScreen, useNavigate, usePopToTop } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { memberListStore } from '../members/memberListStore';
import type { BindCardRequest } from './BindCardService';

/**
 * Returns a function to call after a card has been bound. The function shows a toast, updates the member's card count
 * and navigates back.
 */
export function useFinishCardBinding() {
  const { service, toast } = useService();
  const closeScreen = useCloseScreen();
  const popToTop = usePopToTop();
  /**
   * `target` selects the screen to return to:
   * - "opener": the screen just before `CardList` in the navigation stack.
   * - "firstScreen": the service's first screen.
   */
  return (pid: string, target: 'opener' | 'firstScreen') => {
    toast('绑卡成功!');
    memberListStore.actionsFor(service).incrementCardCount(pid);
    if (target === 'firstScreen') popToTop();
    else closeScreen('CardList');
  };
}

/**
 * Returns a function that opens the member's detail page. When a request to bind a card gets no response, the user can
 * check on that page whether the card was bound.
 */
export function useOpenMemberDetail() {
  const navigate = useNavigate();
  return ({ pid, patientName: name }: BindCardRequest) =>
    navigate('MemberDetailPage', { item: { pid, name } });
}
