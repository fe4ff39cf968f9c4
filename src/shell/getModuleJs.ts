import { lazily } from '../trelliskit/screens/lazy';
import type { ServiceRoot } from '../trelliskit/screens/service';
import { DefaultLoadingNavigator } from './DefaultLoadingNavigator';
import { ServiceLoading } from './LonePage';
import { services } from './services';

/** A service and its first screen are drawn at once, not one after the other. */
async function rootFrom(load: () => Promise<{ default: ServiceRoot }>) {
  const { default: root } = await load();
  await root.firstScreen;
  return root;
}

const roots = new Map<string, ServiceRoot>(
  Object.entries(services).map(([moduleName, load]) => [
    moduleName,
    lazily(() => rootFrom(load), ServiceLoading),
  ]),
);

/** What the launch parameter `moduleName` opens; a spinner that can be closed for a name without a service. */
export const getModuleJs = (moduleName: unknown): ServiceRoot =>
  roots.get(String(moduleName)) ?? DefaultLoadingNavigator;

/** Loads a service's code ahead, so that it is drawn at once, without the page that waits for it. */
export async function loadModuleJs(moduleName: string) {
  const load = services[moduleName];
  if (load) roots.set(moduleName, await rootFrom(load));
}
