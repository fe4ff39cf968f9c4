import { measurementEndpoints, measurementRoutes } from '../measurements';
import { memberListStore } from '../patients';
import { defineService } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';

const usagePageNameOf = ({ launchText }: Service, name: string) => `RN_${launchText('moduleName')}_${name}`;

/**
 * Screens whose names get a suffix in usage reports: `_0` for adding a record and `_1` for editing one. The temperature
 * screen also does both, but its name gets no suffix.
 */
const pagesWithUsageSuffix = ['AddBloodPressurePage', 'AddBloodSugarPage'];

export default defineService({
  features: '000003',
  endpoints: [measurementEndpoints],
  routes: measurementRoutes,
  prepare: service => memberListStore.actionsFor(service).loadUnlessProvided(),
  usagePage({ name, params }, service) {
    if (!pagesWithUsageSuffix.includes(name)) return usagePageNameOf(service, name);
    return usagePageNameOf(service, `${name}_${params?.record ? '1' : '0'}`);
  },
  firstUsagePage: service => usagePageNameOf(service, 'HealthRecordPage'),
});
