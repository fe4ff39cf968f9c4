import { measurementEndpoints, measurementRoutes } from '../measurements';
import { MemberListSpace } from '../patients';
import { defineService } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';

const pageName = ({ launchText }: Service, name: string) => `RN_${launchText('moduleName')}_${name}`;

/** For usage statistics, the names of these screens get a suffix: `_0` when adding a record, `_1` when editing one. */
const told = ['AddBloodPressurePage', 'AddBloodSugarPage'];

export default defineService({
  features: '000003',
  endpoints: [measurementEndpoints],
  routes: measurementRoutes,
  ready: service => MemberListSpace.of(service).loadUnlessGiven(),
  report: ({ name, params }, service) =>
    pageName(service, told.includes(name) ? `${name}_${params?.record ? '1' : '0'}` : name),
  firstReport: service => pageName(service, 'HealthRecordPage'),
});
