import { ProtocolDocumentPage } from '../account/agreements/ProtocolDocumentPage';
import { defineService } from '../trelliskit/screens/service';
import { launchText } from '../trelliskit/session';

/** The service agreement or the privacy policy, by the service's name. */
export const AgreementRoot = defineService({
  features: 'PrivacyPolicyAndServiceAgreement',
  endpoints: [
    {
      rows: {
        UserProtocolTemplate: ['/appinfo/informed/selecttemplate', '2.0.0'],
        ConfirmUserProtocol: ['/patientuser/user/confirminformed', '2.0.1'],
      },
    },
  ],
  ready: launch => {
    launch.serviceCode = launch.moduleName;
  },
  routes: { Root: ProtocolDocumentPage },
  report: route => `RN_${launchText('moduleName')}_${route.name}`,
  firstReport: 'RN_PrivacyPolicyAndServiceAgreement__RootPage',
});
