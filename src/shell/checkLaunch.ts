import { commonParameters, type LaunchParameterSet, launchParameters } from '../trelliskit/host/launch';
import type { Fields } from '../trelliskit/rules/json';
import { AppCode, editionOf } from '../trelliskit/service/editions';

/** Warns the host's developer about missing or invalid launch parameters. */
export function checkLaunch(launch: Fields) {
  for (const problem of launchProblemsOf(launch)) console.warn(problem);
}

export function launchProblemsOf(launch: Fields): string[] {
  const { moduleName, app } = launch;
  const hasValue = (name: string) => String(launch[name] ?? '') !== '';
  const parameterSets: Record<string, LaunchParameterSet> = launchParameters;
  const { required = {}, alternative } = parameterSets[String(moduleName)] ?? {};
  // The parameters in `alternative` replace those in `required`, except `userId`.
  const hasAlternative = !!alternative && Object.keys(alternative).every(hasValue);
  const serviceParameters = Object.entries(required).filter(([name]) => !hasAlternative || name === 'userId');
  const missingParameters = [...Object.entries(commonParameters.required), ...serviceParameters].filter(
    ([name]) => !hasValue(name),
  );
  const problems = missingParameters.map(
    ([name, description]) => `${moduleName} needs the launch parameter ${name}: ${description}`,
  );
  if (moduleName && !Object.hasOwn(parameterSets, String(moduleName)))
    problems.push(`no service is called ${moduleName}`);
  if (app && !editionOf(app)) {
    const correctAppCode = Object.entries(AppCode).find(([name]) => name === app)?.[1];
    problems.push(`no edition has the app code ${app}${correctAppCode ? `: it is ${correctAppCode}` : ''}`);
  }
  return problems;
}
