import { feedbackEndpoints, feedbackRoutes, ownFeedbackRoutes, startsWithForm } from '../account';
import { picturePage } from '../trelliskit/photos/route';
import { defineService } from '../trelliskit/screens/service';
import { setMainColor } from '../trelliskit/service';

export default defineService({
  features: 'MyFeedBack',
  endpoints: [feedbackEndpoints],
  ready: ({ service, host }) => setMainColor(service, host.app?.mainColor),
  routes: { ...feedbackRoutes, ...ownFeedbackRoutes, PreviewPicture: picturePage, PriviewUrl: picturePage },
  start: service => (startsWithForm(service) ? { name: 'CreateProblemPage', params: undefined } : undefined),
  report: ({ name }) => `RN_MyFeedBack_${name}`,
  firstReport: 'RN_MyFeedBack_RootPage',
});
