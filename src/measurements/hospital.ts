import { listOf, readJson, textOf } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';

interface HealthHospital {
  hospitalNo?: unknown;
  hospitalName?: unknown;
}

/** The hospital whose patients measure: the first that the host names, else the launch's own. */
export function healthHospital({ launch, launchText }: Service) {
  const [first] = listOf<HealthHospital>(readJson(launch.hospitalArr));
  return { no: textOf(first?.hospitalNo) || launchText('hospitalNo'), name: textOf(first?.hospitalName) };
}
