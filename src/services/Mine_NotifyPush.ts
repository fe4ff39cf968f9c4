import { noticeRoutes } from '../hospital';
import { cardEndpoints, memberEndpoints } from '../patients';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  endpoints: [memberEndpoints, cardEndpoints],
  routes: noticeRoutes,
  usagePage: ({ name }) => `RN_Mine_NotifyPush_${name}`,
  firstUsagePage: 'RN_Mine_NotifyPush_MyNotifyPushPage',
});
