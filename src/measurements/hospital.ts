import { listOf, parseJson, textOf } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';

interface LaunchHospital {
  hospitalNo?: unknown;
  hospitalName?: unknown;
}

/**
 * Returns the hospital that measurements belong to: the first entry of the launch parameter `hospitalArr`. If that
 * entry has no hospital number, the launch parameter `hospitalNo` is used.
 */
export function launchHospitalOf({ launch, launchText }: Service) {
  const [firstHospital] = listOf<LaunchHospital>(parseJson(launch.hospitalArr));
  return {
    hospitalNo: textOf(firstHospital?.hospitalNo) || launchText('hospitalNo'),
    name: textOf(firstHospital?.hospitalName),
  };
}
