import { frontService } from '../../../playground/host/frontService';
import { mockResponse } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { NO_RESPONSE } from '../../trelliskit/rules/result';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { memberEndpoints } from '../endpoints';
import { receivedRecordOf } from './member';
import { memberListStore, reconcileIfOutcomeUnknown } from './memberListStore';

test('notifies the host of a new card after a binding request without a response, even if the member list already counts the card', async () => {
  startService({ app: 'MUROS', msaHost: 'http://platform' });
  installEndpoints(frontService(), memberEndpoints);
  const memberListActions = memberListStore.actionsFor(frontService());
  const reloadWithCardCount = async (bindCardCount: number) => {
    mockResponse('querypatientlist', { errCode: '0', data: [{ pid: 'p', name: '林知夏', bindCardCount }] });
    await memberListActions.reload();
  };
  await reloadWithCardCount(1);
  const onCardsChanged = jest.fn();
  let loseResponse = (_: typeof NO_RESPONSE) => {};
  const request = reconcileIfOutcomeUnknown(
    frontService(),
    new Promise<typeof NO_RESPONSE>(resolve => (loseResponse = resolve)),
    onCardsChanged,
  );
  await reloadWithCardCount(2);
  expect(onCardsChanged).not.toHaveBeenCalled();
  loseResponse(NO_RESPONSE);
  await request;
  expect(onCardsChanged).toHaveBeenCalledTimes(1);
});

test("passes a member's record to the host with the changes made since the member list was loaded", async () => {
  startService({ app: 'MUROS', msaHost: 'http://platform' });
  installEndpoints(frontService(), memberEndpoints);
  const memberListActions = memberListStore.actionsFor(frontService());
  mockResponse('querypatientlist', { errCode: '0', data: [{ pid: 7, name: '林知夏', headIcon: null }] });
  await memberListActions.reload();
  memberListActions.updateMember('7', { name: '林晓' });
  const records = memberListActions.getMembers()?.map(receivedRecordOf);
  expect(records).toMatchObject([{ pid: 7, name: '林晓', headIcon: null }]);
});
