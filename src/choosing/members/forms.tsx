import { loadDetail, patientRoutes } from '../../patients';
import { changes } from '../../trelliskit/request/changes';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useMount } from '../../trelliskit/session/hooks';

const { CreateMemberPage, EditPersonDataPage } = patientRoutes;

/** Hosts open the form for a new member by this name too. */
export const CreateNewCounseltantPage = ({ route }: ScreenProps<'CreateNewCounseltantPage'>) => (
  <CreateMemberPage route={{ ...route, name: 'CreateMemberPage' }} />
);

/** Corrects a member on the way to choosing one, in the same form as among the members. */
export function EditCounseltantInfoPage({ route }: ScreenProps<'EditCounseltantInfoPage'>) {
  const { item, callBack } = route.params;
  useHeader({ title: '个人信息' });
  useMount(() => changes.on(callBack)); // also when nobody knows what has come of it
  const detail = useLoad(() => loadDetail(item.pid), [item.pid]);
  return (
    <Loaded load={detail}>
      {record => (
        <EditPersonDataPage
          route={{ ...route, name: 'EditPersonDataPage', params: { item, detail: record } }}
        />
      )}
    </Loaded>
  );
}
