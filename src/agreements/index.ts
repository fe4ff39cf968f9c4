import { lazyScreens } from '../trelliskit/screens/lazy';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The user agreement or the privacy policy, depending on the launch parameter `moduleName`. */
    Root: undefined;
  }
}

export const ProtocolDocumentPage = lazyScreens(() => import('./ProtocolDocumentPage'))(
  'ProtocolDocumentPage',
);
