import { act, fireEvent, screen } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import {
  holdBack,
  hostCallArguments,
  mockResponse,
  openEmptyService,
  openScreens,
  press,
  restoreResponses,
  waitBriefly,
} from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { host } from '../host';
import { useOverlayStore } from '../overlay';
import { NO_RESPONSE } from '../rules/result';
import { UNSAVED_WARNING, useHeader } from '../screens/header';
import { Button } from '../views';
import { success } from '.';
import { changes } from './changes';
import type { SendOptions } from './send';

const operation = () => ({ url: 'http://platform/order', version: '1.0.0' });
const savedResponse = { errCode: '0', data: 'o-1' };

/**
 * Submits a record and shows any error, as a form does. Returns an object immediately, and sets the object's `result`
 * property when the submission finishes.
 */
async function submit(options: SendOptions<unknown>) {
  const submission: { result?: unknown } = {};
  await act(async () => {
    frontService()
      .send(operation, {}, options)
      .then(response => {
        submission.result = response;
        if (!response.ok) frontService().showError(response);
      });
  });
  return submission;
}

test('after a submission gets no response, prompts the user to check for it before submitting again', async () => {
  await openEmptyService();
  // `openList` opens the list in which the user checks for the submission. Here, the list loads successfully.
  const openList = jest.fn(() => frontService().onLoadSuccess?.());
  const changeCountBefore = changes.count();
  mockResponse('order');
  await submit({ openList });
  expect(changes.count()).toBe(changeCountBefore + 1);
  await press('留在本页');
  expect(openList).not.toHaveBeenCalled();

  restoreResponses();
  const onRequest = jest.fn(() => savedResponse);
  mockResponse('order', onRequest);
  await submit({ openList });
  await press('去查看');
  expect(openList).toHaveBeenCalledTimes(1);
  expect(onRequest).not.toHaveBeenCalled();
  expect(screen.queryByRole('alert')).toBeNull();

  const submission = await submit({ openList });
  expect(submission.result).toMatchObject({ ok: true, data: 'o-1' });
});

test('keeps prompting if the list to check fails to load, and stops once a submission gets a response', async () => {
  await openEmptyService();
  mockResponse('order');
  await submit({ openList: () => {} }); // this `openList` never reports that the list has loaded
  await press('去查看');
  mockResponse('order', savedResponse);
  await submit({ openList: () => {} });
  await press('仍然提交');
  const submission = await submit({ openList: () => {} });
  expect(submission.result).toMatchObject({ ok: true });
});

test('remembers an unverified submission when the service is reopened, but only for the same account', async () => {
  await openEmptyService({ userId: 'hers' });
  mockResponse('order');
  await submit({ openList: () => {} });
  await press('留在本页');
  mockResponse('order', savedResponse);
  await openEmptyService({ userId: 'his' });
  expect((await submit({ openList: () => {} })).result).toMatchObject({ ok: true });
  await openEmptyService({ userId: 'hers' });
  await submit({ openList: () => {} });
  await screen.findByText('仍然提交');
});

test('looks up an unverified submission with `findSaved` before resending, and skips the resend if it arrived late', async () => {
  await openEmptyService();
  const findSaved = jest.fn(async () => success<unknown>());
  mockResponse('order');
  await submit({ findSaved });
  await press('去查看');
  await screen.findByText('还没有提交成功，请重新提交');

  const onRequest = jest.fn(() => savedResponse);
  mockResponse('order', onRequest);
  findSaved.mockResolvedValueOnce(success('o-1'));
  expect((await submit({ findSaved })).result).toMatchObject({ ok: true, data: 'o-1' });
  expect(onRequest).not.toHaveBeenCalled();
  expect((await submit({ findSaved })).result).toMatchObject({ ok: true, data: 'o-1' });
  // Once `findSaved` has found the unverified submission, the next `submit` skips `findSaved` and sends its request.
  expect([findSaved.mock.calls.length, onRequest.mock.calls.length]).toEqual([2, 1]);
});

test('says that changes are not saved if `findSaved` finds a submission from before them', async () => {
  await openEmptyService();
  const submitPhone = (input: string) =>
    submit({ input, howToChange: '请到医院更改。', findSaved: async () => success('o-1') });
  for (const [phone, changedPhone] of [
    ['13800001234', '13800001234'],
    ['13800001234', '13800005678'],
  ] as const) {
    mockResponse('order');
    await submitPhone(phone);
    await press('留在本页');
    const submission = await submitPhone(changedPhone);
    if (phone !== changedPhone) {
      await screen.findByText('上一次提交已成功，但之后的修改没有保存，请到医院更改。');
      await press('知道了');
    }
    expect(submission.result).toMatchObject({ ok: true, data: 'o-1' });
  }
});

test('sends nothing when the user dismisses the prompt to submit again', async () => {
  await openEmptyService();
  mockResponse('order');
  await submit({ findSaved: async () => NO_RESPONSE });
  await press('留在本页');
  const onRequest = jest.fn(() => savedResponse);
  mockResponse('order', onRequest);
  await submit({ findSaved: async () => NO_RESPONSE });
  await screen.findByText('仍然提交');
  await act(async () => frontService().dismissModals()); // simulates the back key
  expect(onRequest).not.toHaveBeenCalled();
  await submit({ findSaved: async () => NO_RESPONSE });
  await press('仍然提交');
  expect(onRequest).toHaveBeenCalledTimes(1);
});

test('the user cannot dismiss the loading indicator while a change is in flight', async () => {
  await openEmptyService();
  mockResponse('order', savedResponse);
  const releaseResponse = holdBack('order');
  await submit({ openList: () => {} });
  expect(useOverlayStore.getState().busyStates).toEqual([
    expect.objectContaining({ text: '正在提交', stopWaiting: undefined }),
  ]);
  await releaseResponse();
});

test('warns that a change may have taken effect when it gets no response', async () => {
  await openEmptyService();
  mockResponse('order');
  await act(async () => {
    const result = await frontService().send(operation, {});
    if (!result.ok) frontService().showError(result);
  });
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
});

function Form() {
  useHeader({ title: '表单', leaveWarning: UNSAVED_WARNING });
  return <Button text="保存" onPress={() => frontService().send(operation, {})} />;
}

test('warns that the form may have been submitted when the user leaves it after getting no response', async () => {
  await openScreens({ Tester: Form });
  mockResponse('order');
  await press('保存');
  await waitBriefly();
  await fireEvent.press(screen.getByLabelText('返回'));
  await screen.findByText(/^已填写的内容可能已经提交成功/);
});

test('notifies the host of a change even if the service is covered before the response arrives', async () => {
  await openEmptyService();
  mockResponse('order', savedResponse);
  await act(async () => {
    frontService().send(operation, {}, { onSuccess: () => host.send('changeMobile', '13900001111') });
    startService({ userId: 'above' });
  });
  expect(hostCallArguments('changeMobile')).toEqual(['13900001111']);
});
