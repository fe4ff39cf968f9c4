import { type Address, launchText, operationsOf, variables } from '../trelliskit/session';
import { endpointVersion } from '../trelliskit/session/endpoints';
import { browseEndpoints, choosingEndpoints } from './endpoints';

export const choosing = operationsOf(choosingEndpoints);

type BrowseKey = keyof typeof browseEndpoints.rows;

/** Where records are browsed; some editions and hospitals want another version. */
export const browse = (
  key: BrowseKey,
  version = endpointVersion(browseEndpoints, key, variables.app),
): Address => ({ url: launchText('msaHost') + browseEndpoints.rows[key][0], version });
