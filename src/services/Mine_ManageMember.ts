import { feedbackEndpoints, feedbackRoutes } from '../account';
import { cardEndpoints, MemberListSpace, memberEndpoints, patientRoutes } from '../patients';
import { registrationOfMessage, registrationRoutes } from '../registration';
import { defineService } from '../trelliskit/screens/service';
import type { LaunchRecord } from '../trelliskit/service';

/** Returns the record-sharing screen to open first, if the host requests one with `authoPage`. */
const sharingPage = ({ authoPage }: LaunchRecord) => {
  if (authoPage === 'authoInformedConsentForm') return 'MRAuthoInformedConsentPage';
  return authoPage === 'authoSwitchList' ? 'MRAuthorizationPage' : undefined;
};

export default defineService({
  endpoints: [memberEndpoints, cardEndpoints, feedbackEndpoints],
  routes: { ...patientRoutes, ...feedbackRoutes, ...registrationRoutes },
  initialRoute: service => {
    const name = sharingPage(service.launch);
    return name ? { name, params: undefined } : registrationOfMessage(service);
  },
  prepare({ service, launch }) {
    if (!sharingPage(launch)) MemberListSpace.actionsFor(service).load();
  },
  usagePage: route => `RN_${route.name}`,
  firstUsagePage: 'RN_MemberListPage',
});
