import type { ComponentType } from 'react';
import { type Later, later } from '../trelliskit/later';
import type { LaunchRecord } from '../trelliskit/session';
import { DefaultLoadingNavigator } from './DefaultLoadingNavigator';

type Launched = { Parmas: LaunchRecord };

export const services: Record<string, Later<Launched>> = {
  bindCard: later(async () => (await import('../BindCard')).BindCardRoot),
  Mine_ManageMember: later(async () => (await import('../Mine')).ManageMemberRoot),
};

/** What the launch parameter `moduleName` opens; a spinner that can be closed for a name without a service. */
export const getModuleJs = (moduleName: unknown): ComponentType<Launched> => {
  const name = String(moduleName);
  return (Object.hasOwn(services, name) && services[name]) || DefaultLoadingNavigator;
};
