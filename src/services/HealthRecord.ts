import { measurementEndpoints, measurementRoutes } from '../measurements';
import { memberListStore } from '../patients';
import { defineService } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';

const usagePageNameOf = ({ launchText }: Service, name: string) => `RN_${launchText('moduleName')}_${name}`;

/**
 * Screens that can either add or edit a record. Usage statistics distinguish the two uses by a suffix on the screen's
 * name: `_0` for adding and `_1` for editing.
 */
const addOrEditPages = ['AddBloodPressurePage', 'AddBloodSugarPage'];

export default defineService({
  features: '000003',
  endpoints: [measurementEndpoints],
  routes: measurementRoutes,
  prepare: service => memberListStore.actionsFor(service).loadUnlessProvided(),
  usagePage({ name, params }, service) {
    if (!addOrEditPages.includes(name)) return usagePageNameOf(service, name);
    return usagePageNameOf(service, `${name}_${params?.record ? '1' : '0'}`);
  },
  firstUsagePage: service => usagePageNameOf(service, 'HealthRecordPage'),
});
