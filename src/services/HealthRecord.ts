import { measurementEndpoints, measurementRoutes } from '../measurements';
import { MemberListSpace } from '../patients';
import { defineService } from '../trelliskit/screens/service';
import { launchText } from '../trelliskit/session';

const pageName = (name: string) => `RN_${launchText('moduleName')}_${name}`;

/** Reports tell new records of these from changed ones. */
const told = ['AddBloodPressurePage', 'AddBloodSugarPage'];

export default defineService({
  features: '000003',
  endpoints: [measurementEndpoints],
  routes: measurementRoutes,
  ready: MemberListSpace.loadUnlessGiven,
  report: ({ name, params }) =>
    pageName(told.includes(name) ? `${name}_${params?.record ? '1' : '0'}` : name),
  firstReport: () => pageName('HealthRecordPage'),
});
