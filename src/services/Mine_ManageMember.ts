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
  start: service => {
    const name = sharingPage(service.launch);
    return name ? { name, params: undefined } : registrationOfMessage(service);
  },
  ready({ service, launch }) {
    if (!sharingPage(launch)) MemberListSpace.of(service).load();
  },
  report: route => `RN_${route.name}`,
  firstReport: 'RN_MemberListPage',
});
