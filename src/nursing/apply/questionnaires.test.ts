import { frontService } from '../../../playground/host/frontService';
import { parseLaunchUrl } from '../../../playground/launch';
import { startService } from '../../shell/startService';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { nursingEndpoints } from '../endpoints';
import { loadQuestionnaires } from './questionnaires';

test('URL-encodes special characters in the ticket and the token', async () => {
  const launchFields = { ticket: 'a+b&token=c', tokenStr: 'd#e/f==' };
  startService({
    ...parseLaunchUrl(new URL('http://host/?moduleName=NurseService&app=VOMAR')),
    ...launchFields,
  });
  installEndpoints(frontService(), nursingEndpoints);
  const fetchSpy = jest.spyOn(globalThis, 'fetch');
  await loadQuestionnaires(frontService());
  const { searchParams } = new URL(String(fetchSpy.mock.lastCall?.[0]));
  expect([searchParams.get('ticket'), searchParams.get('token')]).toEqual([
    launchFields.ticket,
    launchFields.tokenStr,
  ]);
});
