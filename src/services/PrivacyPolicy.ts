import { ProtocolDocumentPage } from '../agreements';
import { defineService } from '../trelliskit/screens/service';
import { protocolEndpoints } from '../trelliskit/service/kitEndpoints';

/** The service that shows the service agreement or the privacy policy, depending on `moduleName`. */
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
