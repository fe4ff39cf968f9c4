import { front } from '../../../playground/host/front';
import { answerWith } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { NO_RESPONSE } from '../../trelliskit/rules/answer';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { memberEndpoints } from '../endpoints';
import { clearedUp, MemberListSpace } from './MemberListSpace';

test('notifies the host of a new card if the member list reloads before the binding request ends without a response', async () => {
  startService({ app: 'MUROS', msaHost: 'http://platform' });
  installEndpoints(front(), memberEndpoints);
  const list = MemberListSpace.actionsFor(front());
  const countCards = async (bindCardCount: number) => {
    answerWith('querypatientlist', { errCode: '0', data: [{ pid: 'p', name: '林知夏', bindCardCount }] });
    await list.reload();
  };
  await countCards(1);
  const news = jest.fn();
  let lose = (_: typeof NO_RESPONSE) => {};
  const change = clearedUp(front(), new Promise<typeof NO_RESPONSE>(resolve => (lose = resolve)), news);
  await countCards(2);
  expect(news).not.toHaveBeenCalled();
  lose(NO_RESPONSE);
  await change;
  expect(news).toHaveBeenCalledTimes(1);
});
