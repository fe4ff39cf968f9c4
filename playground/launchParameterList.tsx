import { commonParameters, type LaunchParameterSet, launchParameters } from '../src/trelliskit/host/launch';
import { parseLaunchUrl } from './launch';

const parametersByService: Record<string, LaunchParameterSet> = launchParameters;

/** Lists a service's launch parameters, with the values that the playground passes when `url` opens the service. */
export function LaunchParameterList({ url }: { url: string }) {
  const values = parseLaunchUrl(new URL(url, location.href));
  const { required, alternative, optional } = parametersByService[String(values.moduleName)] ?? {};
  const descriptions: Record<string, string> = {
    ...commonParameters.required,
    ...required,
    ...alternative,
    ...commonParameters.optional,
    ...optional,
  };
  return (
    <details>
      <summary>启动参数</summary>
      <dl style={{ overflowWrap: 'anywhere' }}>
        {Object.keys({ ...descriptions, ...values }).map(name => (
          <div key={name}>
            <dt>{name in values ? `${name} = ${String(values[name]).slice(0, 200)}` : name}</dt>
            <dd>{descriptions[name]}</dd>
          </div>
        ))}
      </dl>
    </details>
  );
}
