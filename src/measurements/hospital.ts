import { listOf, parseJson, textOf } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';

interface HealthHospital {
  hospitalNo?: unknown;
  hospitalName?: unknown;
}

/**
 * Returns the hospital that measurements belong to: the first entry of the launch parameter `hospitalArr`. If that
 * entry has no hospital number, the launch parameter `hospitalNo` is used.
 */
export function healthHospital({ launch, launchText }: Service) {
  const [first] = listOf<HealthHospital>(parseJson(launch.hospitalArr));
  return { no: textOf(first?.hospitalNo) || launchText('hospitalNo'), name: textOf(first?.hospitalName) };
}
