import { render, screen, waitFor } from '@testing-library/react-native';
import { launchParameters as given } from '../../playground/launch';
import { firstTexts } from '../../playground/services';
import { aMoment, press } from '../../playground/testing';
import { everyService, launchParameters, type Parameters } from '../trelliskit/host/launch';
import { AppCode } from '../trelliskit/service/editions';
import { faultsOf } from './checkLaunch';
import { Root } from './Root';

const services = Object.entries<Parameters>(launchParameters);

/** Returns launch parameters for a service, with the required parameters only and no optional ones. */
function needed(moduleName: string, needs: Parameters['needs']) {
  const all = given(new URL(`http://host/?moduleName=${moduleName}&userId=needs`));
  return Object.fromEntries(Object.keys({ ...everyService.needs, ...needs }).map(name => [name, all[name]]));
}

afterEach(jest.restoreAllMocks);

test.each(services)(
  '%s shows its content when given only its required launch parameters',
  async (moduleName, { needs }) => {
    // Detect malformed requests, which the stand-in platform reports with `console.error`.
    const missed = jest.spyOn(console, 'error').mockReturnValue();
    const launch = needed(moduleName, needs);
    expect(faultsOf(launch)).toEqual([]);
    await render(<Root {...launch} />);
    const behindConsent = { includeHiddenElements: true };
    await screen.findAllByText(new RegExp(firstTexts[moduleName] ?? 'a text of its own'), behindConsent);
    await aMoment();
    expect(missed.mock.calls).toEqual([]);
  },
);

test('loads the costs of the patient named in the launch parameters', async () => {
  await render(<Root {...needed('QueryCost', launchParameters.QueryCost.needs)} />);
  await press('门诊费用');
  await screen.findByText(/7310\.40/);
});

test('warns about a missing launch parameter when the service starts', async () => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  await render(<Root {...needed('QueryCost', {})} />);
  await waitFor(() => expect(warn).toHaveBeenCalledWith(expect.stringContaining('bindCardCount')));
});

test('`faultsOf` reports missing parameters, unknown app codes and unknown services, and accepts alternative parameters', () => {
  const launch = {
    moduleName: 'Prescription',
    app: 'VOMAR',
    hospitalNo: '1',
    msaHost: 'http://platform',
    plat: 'AD',
    userId: '1',
  };
  expect(faultsOf(launch)).toEqual([
    expect.stringContaining('lookReportAndVisitParmas'),
    expect.stringContaining(AppCode.VOMAR),
  ]);
  const pushed = { ...launch, app: AppCode.VOMAR, recipeOrderId: 'r1' };
  expect(faultsOf({ ...pushed, isPush: '1' })).toEqual([]);
  expect(faultsOf({ ...pushed, isPush: '1', userId: '' })).toEqual([expect.stringContaining('userId')]);
  expect(faultsOf(pushed)).toHaveLength(1); // `recipeOrderId` is not enough without `isPush`
  expect(faultsOf({ ...launch, app: AppCode.VOMAR, moduleName: 'bindcard' })).toEqual([
    'no service is called bindcard',
  ]);
});
