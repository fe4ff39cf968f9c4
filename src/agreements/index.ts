import { screensOf } from '../trelliskit/screens/lazy';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The service agreement or the privacy policy, depending on `moduleName`. */
    Root: undefined;
  }
}

/** Shows the user agreement if `moduleName` is "ServiceAgreement". Otherwise shows the privacy policy. */
export const ProtocolDocumentPage = screensOf(() => import('./ProtocolDocumentPage'))('ProtocolDocumentPage');
