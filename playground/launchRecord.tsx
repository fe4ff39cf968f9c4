import { everyService, launchParameters, type Parameters } from '../src/trelliskit/host/launch';
import { launchParameters as given } from './launch';

const services: Record<string, Parameters> = launchParameters;

/** Lists all the launch parameters that a service accepts, with the values that the playground URL `address` sets. */
export function LaunchParameters({ address }: { address: string }) {
  const record = given(new URL(address, location.href));
  const { needs, instead, takes } = services[String(record.moduleName)] ?? {};
  const lines: Record<string, string> = {
    ...everyService.needs,
    ...needs,
    ...instead,
    ...everyService.takes,
    ...takes,
  };
  return (
    <details>
      <summary>启动参数</summary>
      <dl style={{ overflowWrap: 'anywhere' }}>
        {Object.keys({ ...lines, ...record }).map(name => (
          <div key={name}>
            <dt>{name in record ? `${name} = ${String(record[name]).slice(0, 200)}` : name}</dt>
            <dd>{lines[name]}</dd>
          </div>
        ))}
      </dl>
    </details>
  );
}
