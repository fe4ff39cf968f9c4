import { PreviousPage, patientRoutes } from '../../patients';
import type { ScreenProps } from '../../trelliskit/screens/navigation';

const { CreateMemberPage } = patientRoutes;

/**
 * Shows the form for adding a family member, under the route name that hosts use. On this route, the form does not
 * prompt the user to bind a hospital card.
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
