import { PreviousPage, patientRoutes } from '../../patients';
import type { ScreenProps } from '../../trelliskit/screens/navigation';

const { CreateMemberPage } = patientRoutes;

/**
 * The form for adding a family member. This wrapper exists because hosts open the form by this route name. When opened
 * this way, the form doesn't prompt the user to bind a hospital card.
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
