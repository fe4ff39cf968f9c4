import { useNavigate } from '../../../trelliskit/screens/navigation';
import { EmptyView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { Button } from '../../../trelliskit/views';
import { addMemberText, memberTerm } from '../../rules';
import { memberListStore } from '../memberListStore';
import { PreviousPage } from './previousPage';

/**
 * Offers to add a member if the account has none. `purpose` says what the user can do afterwards. A service that shows
 * this component needs the screens in `newMemberRoutes`.
 */
export function AddFirstMember({ purpose }: { purpose: string }) {
  const service = useService();
  const navigate = useNavigate();
  const openCreateForm = () =>
    navigate('CreateMemberPage', { previousPage: PreviousPage.SelectConsultMember });
  const { loading } = memberListStore.use();
  if (loading) return <LoadingCanBack />; // the list may already include a member who has just been added
  return (
    <EmptyView
      text={`添加${memberTerm(service)}后即可${purpose}`}
      action={<Button text={addMemberText(service)} kind="main" onPress={openCreateForm} />}
    />
  );
}
