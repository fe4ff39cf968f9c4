import { listOf, readJson, textOf } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';

interface HealthHospital {
  hospitalNo?: unknown;
  hospitalName?: unknown;
}

/** Returns the hospital for measurements: the first in the host's list, otherwise the launch's `hospitalNo`. */
export function healthHospital({ launch, launchText }: Service) {
  const [first] = listOf<HealthHospital>(readJson(launch.hospitalArr));
  return { no: textOf(first?.hospitalNo) || launchText('hospitalNo'), name: textOf(first?.hospitalName) };
}
