import { PreviousPage, patientRoutes } from '../../patients';
import type { ScreenProps } from '../../trelliskit/screens/navigation';

const { CreateMemberPage } = patientRoutes;

/** A second route name that hosts use for the new-member form. Opened this way, the form does not prompt for a card. */
export const CreateNewCounseltantPage = ({ route }: ScreenProps<'CreateNewCounseltantPage'>) => (
  <CreateMemberPage
    route={{
      ...route,
      name: 'CreateMemberPage',
      params: { callBack: route.params?.callBack, previousPage: PreviousPage.Host },
    }}
  />
);
