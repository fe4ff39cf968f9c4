import { ProtocolDocumentPage } from '../agreements';
import { defineService } from '../trelliskit/screens/service';
import { protocolEndpoints } from '../trelliskit/service/kitEndpoints';

/** The service agreement or the privacy policy, by the service's name. */
export default defineService({
  features: 'PrivacyPolicyAndServiceAgreement',
  endpoints: [protocolEndpoints],
  ready: ({ launch }) => {
    launch.serviceCode = launch.moduleName;
  },
  routes: { Root: ProtocolDocumentPage },
  report: (route, { launchText }) => `RN_${launchText('moduleName')}_${route.name}`,
  firstReport: 'RN_PrivacyPolicyAndServiceAgreement__RootPage',
});
