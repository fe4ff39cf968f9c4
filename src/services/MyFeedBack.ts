import { feedbackEndpoints, feedbackRoutes, ownFeedbackRoutes, startsWithForm } from '../account';
import { host } from '../trelliskit/host';
import { picturePage } from '../trelliskit/photos/route';
import { defineService } from '../trelliskit/screens/service';
import { setMainColor } from '../trelliskit/session';

export default defineService({
  features: 'MyFeedBack',
  endpoints: [feedbackEndpoints],
  ready: () => setMainColor(host.app?.mainColor),
  routes: { ...feedbackRoutes, ...ownFeedbackRoutes, PreviewPicture: picturePage, PriviewUrl: picturePage },
  start: () => (startsWithForm() ? { name: 'CreateProblemPage', params: undefined } : undefined),
  report: ({ name }) => `RN_MyFeedBack_${name}`,
  firstReport: 'RN_MyFeedBack_RootPage',
});
