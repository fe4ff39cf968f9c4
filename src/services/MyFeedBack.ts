import { feedbackEndpoints, feedbackRoutes, isFormFirstScreen, standaloneFeedbackRoutes } from '../account';
import { picturePage } from '../trelliskit/photos/route';
import { defineService } from '../trelliskit/screens/service';
import { setMainColor } from '../trelliskit/service';

export default defineService({
  features: 'MyFeedBack',
  endpoints: [feedbackEndpoints],
  prepare: ({ service, host }) => setMainColor(service, host.app?.mainColor),
  routes: {
    ...feedbackRoutes,
    ...standaloneFeedbackRoutes,
    PreviewPicture: picturePage,
    PriviewUrl: picturePage,
  },
  initialRoute: service =>
    isFormFirstScreen(service) ? { name: 'CreateProblemPage', params: undefined } : undefined,
  usagePage: ({ name }) => `RN_MyFeedBack_${name}`,
  firstUsagePage: 'RN_MyFeedBack_RootPage',
});
