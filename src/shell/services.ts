import { type ComponentType, lazy } from 'react';
import type { LaunchRecord } from '../trelliskit/session';
import { DefaultLoadingNavigator } from './DefaultLoadingNavigator';

type ServiceRoot = ComponentType<{ Parmas: LaunchRecord }>;

// A service's code is loaded when it is first opened.
const service = (load: () => Promise<ServiceRoot>) => lazy(async () => ({ default: await load() }));

const services: Record<string, ServiceRoot> = {
  bindCard: service(async () => (await import('../BindCard')).BindCardRoot),
  Mine_ManageMember: service(async () => (await import('../Mine')).ManageMemberRoot),
};

/** What the launch parameter `moduleName` opens; a spinner that can be closed for any other name. */
export const getModuleJs = (moduleName: unknown): ServiceRoot => {
  const name = String(moduleName);
  return (Object.hasOwn(services, name) && services[name]) || DefaultLoadingNavigator;
};
