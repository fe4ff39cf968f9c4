import { loadMemberDetail, memberListStore, patientRoutes, withDocumentsFrom } from '../../patients';
import { success } from '../../trelliskit/request';
import { withoutEmptyFields } from '../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';

const { EditPersonDataPage } = patientRoutes;

/** The screen for editing a member's details. The member picker opens this screen. */
export function EditCounseltantInfoPage({ route }: ScreenProps<'EditCounseltantInfoPage'>) {
  const { service, showError } = useService();
  const { item, callBack } = route.params;
  useHeader({ title: '个人信息' });
  const memberDetails = useLoad(async () => {
    const result = await loadMemberDetail(service, item.pid);
    if (!result.ok && isOutcomeUnknown(result)) return result;
    // If the platform refuses to return the details, show the error and fill the form from `item` alone.
    if (!result.ok) showError(result);
    const detail = result.ok ? result.data : undefined;
    // For a member without a relationship, the form looks in the member list for the account holder.
    if (!item.relationship) await memberListStore.actionsFor(service).reload();
    const { authenticatedIdNos } = item;
    const member = { ...item, ...withoutEmptyFields(detail ?? {}), authenticatedIdNos };
    return success({ detail, member: withDocumentsFrom(detail, member) });
  }, [item.pid]);
  return (
    <Loaded load={memberDetails}>
      {({ member, detail }) => (
        <EditPersonDataPage
          route={{
            ...route,
            name: 'EditPersonDataPage',
            params: { item: member, detail, forConsultation: true, changed: callBack },
          }}
        />
      )}
    </Loaded>
  );
}
