import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AccessibilityInfo, BackHandler, Keyboard, Platform } from 'react-native';
import { frontService } from '../../../playground/host/frontService';
import { openEmptyService } from '../../../playground/testing';
import { ServiceProvider } from '../../shell/Root';
import { startService } from '../../shell/startService';
import { pause } from '../service/hooks';
import { unregisterService } from '../service/serviceStack';
import { hasOverlay, useOverlayStore } from '.';
import { useBackKey } from './backKey';

test('`showDialog` resolves to the index of the pressed button after the dialog has closed', async () => {
  await openEmptyService();
  let result: Promise<number> | undefined;
  await act(async () => {
    result = frontService().showDialog({ title: '提示', text: '确定要解绑吗？' });
  });
  await fireEvent.press(screen.getByText('确定'));
  expect(await result).toBe(1);
  expect(screen.queryByText('提示')).toBeNull();
});

test('a dialog closes the keyboard, which could cover its buttons, unless another service is in front', async () => {
  await openEmptyService();
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  const serviceBehind = frontService();
  await act(async () => void serviceBehind.showDialog({ title: '确定离开吗？' }));
  expect(dismiss).toHaveBeenCalledTimes(1);
  const serviceInFront = startService({});
  await act(async () => void serviceBehind.showDialog({ title: '图片上传失败' }));
  expect(dismiss).toHaveBeenCalledTimes(1);
  unregisterService(serviceInFront);
});

test('keeps the loading indicator until all overlapping tasks have ended, even if one fails', async () => {
  await openEmptyService();
  let finishTask = () => {};
  const longTask = new Promise<void>(resolve => {
    finishTask = resolve;
  });
  await act(async () => {
    frontService().busy(() => longTask, '请稍后');
    await frontService()
      .busy(() => Promise.reject(new Error('no')))
      .catch(() => {});
  });
  await screen.findByText('请稍后');
  await act(async () => finishTask());
  expect(screen.queryByText('请稍后')).toBeNull();
});

test('blocks the screen at once, but shows the loading indicator only after a short wait', async () => {
  jest.useFakeTimers();
  const addBackKeyListener = jest.spyOn(BackHandler, 'addEventListener');
  await openEmptyService();
  const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
  const upload = (index: number) => frontService().busy(() => pause(400), `正在上传图片 ${index}/2`);
  await act(async () => void upload(1).then(() => upload(2)));
  expect(hasOverlay(frontService())).toBe(true);
  expect(addBackKeyListener.mock.lastCall?.[1]({} as never)).toBe(true);
  await wait(250);
  expect(screen.queryByText('正在上传图片 1/2')).toBeNull();
  await wait(100);
  screen.getByText('正在上传图片 1/2');
  await wait(100);
  screen.getByText('正在上传图片 2/2'); // visible at once, because the indicator must not blink between two requests
  await wait(400);
  expect(hasOverlay(frontService())).toBe(false);
  addBackKeyListener.mockRestore();
  jest.useRealTimers();
});

test('shows the loading indicator during a series of requests that are each too short to show it', async () => {
  jest.useFakeTimers();
  await openEmptyService();
  const sendAll = async () => {
    for (let index = 1; index <= 9; index++) {
      await pause(10); // simulates reading a photo
      await frontService().busy(() => pause(190), `正在上传图片 ${index}/9`);
    }
  };
  sendAll();
  // React renders only after each `act`, so a single long step would skip the moments between two requests.
  for (let time = 0; time < 350; time += 5) await act(async () => jest.advanceTimersByTime(5));
  screen.getByText('正在上传图片 2/9');
  jest.useRealTimers();
});

test("shows the loading indicator even if the phone's clock has been set back since the last one", async () => {
  jest.useFakeTimers();
  await openEmptyService();
  const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
  await act(async () => void frontService().busy(() => pause(100), '正在查询'));
  await wait(100);
  jest.setSystemTime(Date.now() - 3600000);
  await act(async () => void frontService().busy(() => pause(2000), '正在提交'));
  await wait(300);
  screen.getByText('正在提交');
  await wait(2000);
  jest.useRealTimers();
});

test("shows the loading indicator even if the phone's clock is set back during the request before", async () => {
  jest.useFakeTimers();
  await openEmptyService();
  const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
  await act(async () => void frontService().busy(() => pause(100), '正在查询'));
  jest.setSystemTime(Date.now() - 3600000);
  await wait(100);
  await act(async () => void frontService().busy(() => pause(2000), '正在提交'));
  await wait(300);
  screen.getByText('正在提交');
  await wait(2000);
  jest.useRealTimers();
});

test('lets the user stop waiting for a request, but not for work passed as a function', async () => {
  jest.useFakeTimers();
  await openEmptyService();
  const pendingRequest = new Promise<never>(() => {});
  let result: unknown;
  await act(async () => {
    frontService().busy(() => pendingRequest, '正在提交');
    jest.advanceTimersByTime(5000);
  });
  expect(screen.queryByText('不再等待')).toBeNull();
  await act(async () => {
    frontService()
      .busy(pendingRequest)
      .then(response => {
        result = response;
      });
  });
  await act(async () => jest.advanceTimersByTime(5000));
  await fireEvent.press(screen.getByText('不再等待'));
  expect(result).toMatchObject({ ok: false, code: '' });
  expect(screen.getByText('正在提交')).toBeTruthy();
  jest.useRealTimers();
});

test('shows a dialog opened during pending work above the loading indicator', async () => {
  await openEmptyService();
  const getTexts = () =>
    screen.getAllByText(/./, { includeHiddenElements: true }).map(({ props }) => props.children);
  await act(async () => void frontService().showDialog({ title: '先问', buttons: ['好'] }));
  await act(async () => void frontService().busy(() => new Promise(() => {}), '正在支付'));
  await act(async () => void frontService().showDialog({ title: '后问', buttons: ['好'] }));
  // The loading indicator becomes visible after the second dialog has opened, but still below that dialog.
  await waitFor(() => expect(getTexts()).toEqual(['先问', '好', '正在支付', '后问', '好']));
});

test('hides a toast after its duration, and shows no toast for an empty text', async () => {
  jest.useFakeTimers();
  await openEmptyService();
  await act(async () => frontService().toast('   绑卡成功!   '));
  expect(screen.getByText('绑卡成功!')).toBeTruthy();
  await act(async () => jest.advanceTimersByTime(3000));
  expect(screen.queryByRole('alert')).toBeNull();
  await act(async () => frontService().toast(''));
  expect(screen.queryByRole('alert')).toBeNull();
  jest.useRealTimers();
});

test('has iOS read a toast aloud, because its screen reader ignores live regions', async () => {
  await openEmptyService();
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions').mockClear();
  await act(async () => frontService().toast('手机号格式错误'));
  expect(announce.mock.calls.map(([text]) => text)).toEqual(Platform.OS === 'ios' ? ['手机号格式错误'] : []);
});

test("shows a covered service's toasts together when it returns to the front, without covering its dialog", async () => {
  await openEmptyService();
  const lowerService = frontService();
  const upperService = startService({});
  await act(async () => {
    for (const text of ['已保存', '照片上传失败', '已保存']) lowerService.toast(text);
    lowerService.showDialog({ text: '是否重试？' });
  });
  const getToast = () => useOverlayStore.getState().toast;
  expect(getToast()).toBeUndefined();
  await act(async () => unregisterService(upperService));
  expect(getToast()).toMatchObject({ text: '已保存\n照片上传失败', position: 'top' });
});

test("`dismissModals` leaves another service's dialog open", async () => {
  await openEmptyService();
  const onAnswer = jest.fn();
  await act(async () => void frontService().showDialog({ text: '确定支付吗？' }).then(onAnswer));
  await act(async () => startService({}).dismissModals());
  expect(onAnswer).not.toHaveBeenCalled();
  expect(screen.getByText('确定支付吗？')).toBeTruthy();
});

function Screen({ onBack }: { onBack(): void }) {
  useBackKey(() => onBack());
  return null;
}

test('sends the back key to the topmost dialog, even after the screen below re-renders', async () => {
  const listeners: (() => unknown)[] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener as () => unknown);
    return { remove: () => void listeners.splice(listeners.indexOf(listener as () => unknown), 1) };
  });
  const onBack = jest.fn();
  const service = startService({});
  const createPage = () => (
    <ServiceProvider service={service}>
      <Screen onBack={onBack} />
    </ServiceProvider>
  );
  const { rerender } = await render(createPage());
  let result: Promise<number> | undefined;
  await act(async () => {
    result = frontService().showDialog({ text: '是否继续？' });
  });
  await rerender(createPage());
  await act(async () => void listeners.at(-1)?.());
  expect(await result).toBe(-1);
  expect(onBack).not.toHaveBeenCalled();
});
