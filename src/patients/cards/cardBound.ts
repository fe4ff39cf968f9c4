import { StackActions, useNavigation } from '@react-navigation/native';
import { host } from '../../trelliskit/host';
import { toast } from '../../trelliskit/overlay';
import { useLeave } from '../../trelliskit/screens/navigation';
import { MemberListSpace } from '../members/MemberListSpace';

/** How every road ends on which a card was bound: the user, the members' screens and the host hear of it. */
export function useCardBound() {
  const navigation = useNavigation();
  const leave = useLeave();
  /** Leaves to the screen from which binding was begun, or to the service's first. */
  return (pid: string, to: 'opener' | 'first') => {
    toast('绑卡成功!');
    MemberListSpace.countNewCard(pid);
    host.emit('emitterMemberList');
    host.emit('emitterMemberDetail');
    host.send('addOrDeleteCard', '增加医疗卡');
    if (to === 'first') navigation.dispatch(StackActions.popToTop());
    else leave('CardList');
  };
}
