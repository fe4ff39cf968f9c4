import { later } from '../trelliskit/screens/later';
import { DefaultLoadingNavigator } from './DefaultLoadingNavigator';
import { type ServiceRoot, services } from './services';

const roots = new Map<string, ServiceRoot>(
  Object.entries(services).map(([moduleName, load]) => [moduleName, later(load)]),
);

/** What the launch parameter `moduleName` opens; a spinner that can be closed for a name without a service. */
export const getModuleJs = (moduleName: unknown): ServiceRoot =>
  roots.get(String(moduleName)) ?? DefaultLoadingNavigator;
