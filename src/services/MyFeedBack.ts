import { feedbackEndpoints, feedbackRoutes, QuestionListPage } from '../account';
import { host } from '../trelliskit/host';
import { picturePage } from '../trelliskit/photos';
import { textOf } from '../trelliskit/rules/json';
import { defineService } from '../trelliskit/screens/service';
import { setMainColor } from '../trelliskit/session';

export default defineService({
  features: 'MyFeedBack',
  endpoints: [feedbackEndpoints],
  ready: () => setMainColor(host.app?.mainColor),
  routes: { ...feedbackRoutes, QuestionListPage, PreviewPicture: picturePage, PriviewUrl: picturePage },
  // Hosts also open the form at once, for complaints.
  start: ({ isComplaint }) =>
    textOf(isComplaint) === '0' ? { name: 'CreateProblemPage', params: undefined } : undefined,
  report: ({ name }) => `RN_MyFeedBack_${name}`,
  firstReport: 'RN_MyFeedBack_RootPage',
});
