import { lazyComponent } from '../trelliskit/screens/lazy';
import type { ServiceRoot } from '../trelliskit/screens/service';
import { DefaultLoadingNavigator } from './DefaultLoadingNavigator';
import { ServiceLoading } from './StandalonePage';
import { serviceLoaders } from './services';

/** Loads the code of a service and of its first screen, so that both can appear in a single render. */
async function loadRoot(loadService: () => Promise<{ default: ServiceRoot }>) {
  const { default: root } = await loadService();
  await root.firstScreenPreload;
  return root;
}

const roots = new Map<string, ServiceRoot>(
  Object.entries(serviceLoaders).map(([moduleName, loadService]) => [
    moduleName,
    lazyComponent(() => loadRoot(loadService), ServiceLoading),
  ]),
);

/** Returns the root component for `moduleName`, or a closable spinner page if no service has that name. */
export const getModuleJs = (moduleName: unknown): ServiceRoot =>
  roots.get(String(moduleName)) ?? DefaultLoadingNavigator;

/** Preloads a service's code, so that the service renders immediately, without the loading page. */
export async function loadModuleJs(moduleName: string) {
  const loadService = serviceLoaders[moduleName];
  if (loadService) roots.set(moduleName, await loadRoot(loadService));
}
