import { act, fireEvent, screen } from '@testing-library/react-native';
import { front } from '../../../playground/host/front';
import {
  aMoment,
  answerAsAlways,
  answerWith,
  askedOfHost,
  holdBack,
  openScreens,
  openStage,
  press,
} from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { host } from '../host';
import { useLayer } from '../overlay';
import { NO_RESPONSE } from '../rules/answer';
import { UNSAVED, useHeader } from '../screens/header';
import { Button } from '../views';
import { answerWith as found } from '.';
import { changes } from './changes';
import type { SendOptions } from './send';

const operation = () => ({ url: 'http://platform/order', version: '1.0.0' });
const done = { errCode: '0', data: 'o-1' };

/** Sends something new and tells of a failure, as a form does; the answer comes later. */
async function submit(sending: Pick<SendOptions<unknown>, 'look' | 'find'>) {
  const result: { answer?: unknown } = {};
  await act(async () => {
    front()
      .send(operation, {}, sending)
      .then(answer => {
        result.answer = answer;
        if (!answer.ok) front().showError(answer);
      });
  });
  return result;
}

test('something new whose answer is lost is looked for before it is sent again', async () => {
  await openStage();
  const look = jest.fn(() => front().onLoadSuccess?.()); // as a list does that has loaded
  const before = changes.count();
  answerWith('order');
  await submit({ look });
  expect(changes.count()).toBe(before + 1);
  await press('留在本页');
  expect(look).not.toHaveBeenCalled();

  answerAsAlways();
  const fetched = jest.fn(() => done);
  answerWith('order', fetched);
  await submit({ look });
  await press('去查看');
  expect(look).toHaveBeenCalledTimes(1);
  expect(fetched).not.toHaveBeenCalled();
  expect(screen.queryByRole('alert')).toBeNull();

  const third = await submit({ look });
  expect(third.answer).toMatchObject({ ok: true, data: 'o-1' });
});

test('who was shown nothing has not looked, and an answer ends the doubt', async () => {
  await openStage();
  answerWith('order');
  await submit({ look: () => {} }); // opens a list that can't load
  await press('去查看');
  answerWith('order', done);
  await submit({ look: () => {} });
  await press('仍然提交');
  const third = await submit({ look: () => {} });
  expect(third.answer).toMatchObject({ ok: true });
});

test('who has the service opened again has still not looked; another account has sent nothing', async () => {
  await openStage({ userId: 'hers' });
  answerWith('order');
  await submit({ look: () => {} });
  await press('留在本页');
  answerWith('order', done);
  await openStage({ userId: 'his' });
  expect((await submit({ look: () => {} })).answer).toMatchObject({ ok: true });
  await openStage({ userId: 'hers' });
  await submit({ look: () => {} });
  await screen.findByText('仍然提交');
});

test('what can be asked for is found before it is sent again, however late it has arrived', async () => {
  await openStage();
  const find = jest.fn(async () => found<unknown>());
  answerWith('order');
  await submit({ find });
  await press('去查看');
  await screen.findByText('还没有提交成功，请重新提交');

  const fetched = jest.fn(() => done);
  answerWith('order', fetched);
  find.mockResolvedValueOnce(found('o-1'));
  expect((await submit({ find })).answer).toMatchObject({ ok: true, data: 'o-1' });
  expect(fetched).not.toHaveBeenCalled();
  expect((await submit({ find })).answer).toMatchObject({ ok: true, data: 'o-1' });
  expect([find.mock.calls.length, fetched.mock.calls.length]).toEqual([2, 1]); // an answer has ended the doubt
});

test('who leaves the question whether to send again sends nothing', async () => {
  await openStage();
  answerWith('order');
  await submit({ find: async () => NO_RESPONSE });
  await press('留在本页');
  const fetched = jest.fn(() => done);
  answerWith('order', fetched);
  await submit({ find: async () => NO_RESPONSE });
  await screen.findByText('仍然提交');
  await act(async () => front().withdrawSheets()); // the back key
  expect(fetched).not.toHaveBeenCalled();
  await submit({ find: async () => NO_RESPONSE });
  await press('仍然提交');
  expect(fetched).toHaveBeenCalledTimes(1);
});

test('a change can not be left while it is under way', async () => {
  await openStage();
  answerWith('order', done);
  const arrive = holdBack('order');
  await submit({ look: () => {} });
  expect(useLayer.getState().works).toEqual([
    expect.objectContaining({ text: '正在提交', leave: undefined }),
  ]);
  await arrive();
});

test('a lost change says that it may have been made', async () => {
  await openStage();
  answerWith('order');
  await act(async () => {
    const answer = await front().send(operation, {});
    if (!answer.ok) front().showError(answer);
  });
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
});

function Form() {
  useHeader({ title: '表单', loses: UNSAVED });
  return <Button text="保存" press={() => front().send(operation, {})} />;
}

test('who leaves a form that was sent without an answer reads that it may have arrived', async () => {
  await openScreens({ Tester: Form });
  answerWith('order');
  await press('保存');
  await aMoment();
  await fireEvent.press(screen.getByLabelText('返回'));
  await screen.findByText(/^已填写的内容可能已经提交成功/);
});

test('the host hears of a change also when its service was covered before the answer came', async () => {
  await openStage();
  answerWith('order', done);
  await act(async () => {
    front().send(operation, {}, { news: () => host.send('changeMobile', '13900001111') });
    startService({ userId: 'above' });
  });
  expect(askedOfHost('changeMobile')).toEqual(['13900001111']);
});
