import { everyService, launchParameters, type Parameters } from '../trelliskit/host/launch';
import type { Fields } from '../trelliskit/rules/json';
import { AppCode, editionOf } from '../trelliskit/service/editions';

/** Warns the host's developer about missing or invalid launch parameters. */
export function checkLaunch(launch: Fields) {
  for (const fault of faultsOf(launch)) console.warn(fault);
}

/** Returns a message for each problem with a service's launch parameters. */
export function faultsOf(launch: Fields): string[] {
  const { moduleName, app } = launch;
  const isGiven = (name: string) => String(launch[name] ?? '') !== '';
  const services: Record<string, Parameters> = launchParameters;
  const { needs = {}, instead } = services[String(moduleName)] ?? {};
  const hasInstead = !!instead && Object.keys(instead).every(isGiven);
  const own = Object.entries(needs).filter(([name]) => !hasInstead || name === 'userId');
  const missing = [...Object.entries(everyService.needs), ...own].filter(([name]) => !isGiven(name));
  const faults = missing.map(([name, line]) => `${moduleName} needs the launch parameter ${name}: ${line}`);
  if (moduleName && !Object.hasOwn(services, String(moduleName)))
    faults.push(`no service is called ${moduleName}`);
  if (app && !editionOf(app)) {
    const code = Object.entries(AppCode).find(([name]) => name === app)?.[1];
    faults.push(`no edition has the app code ${app}${code ? `: it is ${code}` : ''}`);
  }
  return faults;
}
