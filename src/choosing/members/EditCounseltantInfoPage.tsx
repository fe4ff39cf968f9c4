import { loadDetail, patientRoutes } from '../../patients';
import { answerWith } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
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
  const load = useLoad(async () => {
    const answer = await loadDetail(service, item.pid);
    if (isOutcomeUnknown(answer)) return answer;
    // If the platform refuses to return the details, show the error and fill the form from `item` alone.
    if (!answer.ok) showError(answer);
    return answerWith({ ...item, ...(answer.ok && answer.data) });
  }, [item.pid]);
  return (
    <Loaded load={load}>
      {member => (
        <EditPersonDataPage
          route={{
            ...route,
            name: 'EditPersonDataPage',
            params: { item: member, detail: member, forConsultation: true, changed: callBack },
          }}
        />
      )}
    </Loaded>
  );
}
