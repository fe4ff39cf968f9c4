import { screensOf } from '../trelliskit/screens/lazy';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The service agreement or the privacy policy, by the service's name. */
    Root: undefined;
  }
}

/** The service agreement in the service of that name, the privacy policy anywhere else. */
export const ProtocolDocumentPage = screensOf(() => import('./ProtocolDocumentPage'))('ProtocolDocumentPage');
