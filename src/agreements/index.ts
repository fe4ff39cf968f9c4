import { screensOf } from '../trelliskit/screens/lazy';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The service agreement or the privacy policy, depending on `moduleName`. */
    Root: undefined;
  }
}

/** Shows the service agreement in the `ServiceAgreement` service, and the privacy policy in any other service. */
export const ProtocolDocumentPage = screensOf(() => import('./ProtocolDocumentPage'))('ProtocolDocumentPage');
