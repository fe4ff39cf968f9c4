import { hostOf } from '../trelliskit/host';
import { createOverlay } from '../trelliskit/overlay';
import { createCall, createShowError } from '../trelliskit/request';
import { createSend } from '../trelliskit/request/send';
import { textOf } from '../trelliskit/rules/json';
import type { LaunchParameters, Service } from '../trelliskit/service';
import { editionOf, themeOf } from '../trelliskit/service/editions';
import { registerService } from '../trelliskit/service/serviceStack';

/** Creates a service object, without registering it as running. */
export function createService(parameters: LaunchParameters): Service {
  const launch = { ...parameters };
  const edition = editionOf(launch.app);
  const { homeStr = '', hospitalNo = '' } = launch;
  const service = {} as Service; // starts empty, because the functions added below need a reference to this object
  const serviceFields: Service = {
    ...createOverlay(service),
    service,
    launch,
    launchText: field => textOf(launch[field]),
    isEdition: (...editions) => edition !== undefined && editions.includes(edition),
    theme: themeOf(launch.app),
    call: createCall(service),
    send: createSend(service),
    showError: createShowError(service),
    host: hostOf(service),
    features: '',
    endpoints: {
      // Every service has this operation by default. The endpoint table of `QueryCost` replaces it.
      Getcliniccharges: {
        url: `${homeStr}/proc/getcliniccharges?plat=RN&partner=qv100000&format=json&hospitalNo=${hospitalNo}`,
        version: '1.0.0',
      },
    },
    waitingCallbacks: [],
    unconfirmedRouteKeys: new Set(),
  };
  return Object.assign(service, serviceFields);
}

/**
 * Creates a service and registers it as running, without rendering the app's `Root` component. The playground and the
 * tests use this function.
 */
export function startService(parameters: LaunchParameters): Service {
  const service = createService(parameters);
  registerService(service);
  return service;
}
