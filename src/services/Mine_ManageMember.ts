import { feedbackEndpoints, feedbackRoutes } from '../account';
import { cardEndpoints, memberEndpoints, memberListStore, patientRoutes } from '../patients';
import { registrationRoutes } from '../registration';
import { defineService } from '../trelliskit/screens/service';
import type { LaunchParameters } from '../trelliskit/service';

/** Returns the record-sharing screen to open first, if the host requests one with `authoPage`. */
const sharingPageOf = ({ authoPage }: LaunchParameters) => {
  if (authoPage === 'authoInformedConsentForm') return 'MRAuthoInformedConsentPage';
  return authoPage === 'authoSwitchList' ? 'MRAuthorizationPage' : undefined;
};

export default defineService({
  endpoints: [memberEndpoints, cardEndpoints, feedbackEndpoints],
  routes: { ...patientRoutes, ...feedbackRoutes, ...registrationRoutes },
  initialRoute: ({ launch }) => {
    const name = sharingPageOf(launch);
    return name && { name, params: undefined };
  },
  prepare({ service, launch }) {
    if (!sharingPageOf(launch)) memberListStore.actionsFor(service).load();
  },
  usagePage: route => `RN_${route.name}`,
  firstUsagePage: 'RN_MemberListPage',
});
