import { render, screen, waitFor } from '@testing-library/react-native';
import { parseLaunchUrl } from '../../playground/launch';
import { firstTexts } from '../../playground/services';
import { press, waitBriefly } from '../../playground/testing';
import { commonParameters, type LaunchParameterSet, launchParameters } from '../trelliskit/host/launch';
import { AppCode } from '../trelliskit/service/editions';
import { launchProblemsOf } from './checkLaunch';
import { Root } from './Root';

const serviceEntries = Object.entries<LaunchParameterSet>(launchParameters);

/** Returns launch parameters for a service, with the required parameters only and no optional ones. */
function requiredLaunchOf(moduleName: string, required: LaunchParameterSet['required']) {
  const allParameters = parseLaunchUrl(new URL(`http://host/?moduleName=${moduleName}&userId=required`));
  return Object.fromEntries(
    Object.keys({ ...commonParameters.required, ...required }).map(name => [name, allParameters[name]]),
  );
}

afterEach(jest.restoreAllMocks);

test.each(serviceEntries)(
  '%s shows its content when given only its required launch parameters',
  async (moduleName, { required }) => {
    // Detect malformed requests, which the stand-in platform reports with `console.error`.
    const consoleError = jest.spyOn(console, 'error').mockReturnValue();
    const launch = requiredLaunchOf(moduleName, required);
    expect(launchProblemsOf(launch)).toEqual([]);
    await render(<Root {...launch} />);
    const queryOptions = { includeHiddenElements: true };
    await screen.findAllByText(new RegExp(firstTexts[moduleName] ?? 'a text of its own'), queryOptions);
    await waitBriefly();
    expect(consoleError.mock.calls).toEqual([]);
  },
);

test('loads the costs of the patient named in the launch parameters', async () => {
  await render(<Root {...requiredLaunchOf('QueryCost', launchParameters.QueryCost.required)} />);
  await press('门诊费用');
  await screen.findByText(/7310\.40/);
});

test('warns about a missing launch parameter when the service starts', async () => {
  const consoleWarn = jest.spyOn(console, 'warn').mockReturnValue();
  await render(<Root {...requiredLaunchOf('QueryCost', {})} />);
  await waitFor(() => expect(consoleWarn).toHaveBeenCalledWith(expect.stringContaining('bindCardCount')));
});

test('`launchProblemsOf` reports missing parameters, unknown app codes and unknown services, and accepts alternative parameters', () => {
  const launch = {
    moduleName: 'Prescription',
    app: 'VOMAR',
    hospitalNo: '1',
    msaHost: 'http://platform',
    plat: 'AD',
    userId: '1',
  };
  expect(launchProblemsOf(launch)).toEqual([
    expect.stringContaining('lookReportAndVisitParmas'),
    expect.stringContaining(AppCode.VOMAR),
  ]);
  const launchWithOrderId = { ...launch, app: AppCode.VOMAR, recipeOrderId: 'r1' };
  expect(launchProblemsOf({ ...launchWithOrderId, isPush: '1' })).toEqual([]);
  expect(launchProblemsOf({ ...launchWithOrderId, isPush: '1', userId: '' })).toEqual([
    expect.stringContaining('userId'),
  ]);
  expect(launchProblemsOf(launchWithOrderId)).toHaveLength(1); // `recipeOrderId` is not enough without `isPush`
  expect(launchProblemsOf({ ...launch, app: AppCode.VOMAR, moduleName: 'bindcard' })).toEqual([
    'no service is called bindcard',
  ]);
});
