import { ProtocolDocumentPage } from '../agreements';
import { defineService } from '../trelliskit/screens/service';
import { protocolEndpoints } from '../trelliskit/service/kitEndpoints';

/** The service that shows the user agreement or the privacy policy, depending on `moduleName`. */
export default defineService({
  features: 'PrivacyPolicyAndServiceAgreement',
  endpoints: [protocolEndpoints],
  prepare: ({ launch }) => {
    launch.serviceCode = launch.moduleName;
  },
  routes: { Root: ProtocolDocumentPage },
  usagePage: (route, { launchText }) => `RN_${launchText('moduleName')}_${route.name}`,
  firstUsagePage: 'RN_PrivacyPolicyAndServiceAgreement__RootPage',
});
