import { PreviousPage, patientRoutes } from '../../patients';
import type { ScreenProps } from '../../trelliskit/screens/navigation';

const { CreateMemberPage } = patientRoutes;

/** Hosts open the form for a new member by this name too; a card isn't asked for then. */
export const CreateNewCounseltantPage = ({ route }: ScreenProps<'CreateNewCounseltantPage'>) => (
  <CreateMemberPage
    route={{
      ...route,
      name: 'CreateMemberPage',
      params: { callBack: route.params?.callBack, previousPage: PreviousPage.Host },
    }}
  />
);
