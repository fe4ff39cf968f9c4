import { render } from '@testing-library/react-native';
import { Root } from '../../src/shell/Root';
import { hostLog } from '../host/modules';
import { launchParameters } from '../launch';

let accounts = 0;

/** Opens a service as a host does, for an account of its own: `await openService('bindCard', { app: 'VOMAR' })`. */
export function openService(moduleName: string, fields: Record<string, string> = {}) {
  hostLog.length = 0;
  const query = new URLSearchParams({ moduleName, userId: `test-${++accounts}`, ...fields });
  return render(<Root {...launchParameters(new URL(`http://host/?${query}`))} />);
}

/** What the host was asked under one name, in order. */
export const askedOfHost = (op: string) => hostLog.filter(call => call.op === op).map(({ arg }) => arg);
