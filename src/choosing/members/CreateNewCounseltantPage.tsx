import { PreviousPage, patientRoutes } from '../../patients';
import type { ScreenProps } from '../../trelliskit/screens/navigation';

const { CreateMemberPage } = patientRoutes;

/**
 * The new-member form under the route name that hosts use. Opened this way, the form does not prompt the user to bind a
 * hospital card.
 */
export const CreateNewCounseltantPage = ({ route }: ScreenProps<'CreateNewCounseltantPage'>) => (
  <CreateMemberPage
    route={{
      ...route,
      name: 'CreateMemberPage',
      params: { callBack: route.params?.callBack, previousPage: PreviousPage.Host },
    }}
  />
);
