import type { Service } from '../trelliskit/service';
import { type Endpoint, endpointVersion, operationsOf } from '../trelliskit/service/endpoints';
import { browseEndpoints, choosingEndpoints } from './endpoints';

export const choosingOperations = operationsOf(choosingEndpoints);

type BrowseEndpointKey = keyof typeof browseEndpoints.rows;

/**
 * Returns the URL and version of a record-browsing operation. The default version depends on the edition and hospital.
 */
export const browseEndpointOf = (
  { launch, launchText }: Service,
  key: BrowseEndpointKey,
  version = endpointVersion(browseEndpoints, key, launch),
): Endpoint => ({ url: launchText('msaHost') + browseEndpoints.rows[key][0], version });
