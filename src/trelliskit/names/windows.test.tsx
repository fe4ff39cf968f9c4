import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactNode } from 'react';
import { frontService } from '../../../playground/host/frontService';
import { ServiceProvider } from '../../shell/Root';
import { startService } from '../../shell/startService';
import { MutiRowText } from '../views/expandableText';
import { Text } from '../views/text';
import { Loading, LoadingEx, type LoadingHandle } from './loading';
import { RootWindow, SystemAlert } from './windows';

const withService = (children?: ReactNode) => (
  <ServiceProvider service={startService({})}>{children}</ServiceProvider>
);
const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('restarts the auto-close timer when a loading indicator is shown again', async () => {
  const loading = createRef<LoadingHandle>();
  await render(withService(<Loading hudHidden ref={loading} />));
  await act(async () => loading.current?.show('第一次'));
  await wait(15000);
  await act(async () => {
    loading.current?.close();
    loading.current?.show('第二次');
  });
  await wait(15000);
  expect(screen.getByText('第二次')).toBeTruthy();
  await wait(5000);
  expect(screen.queryByText('第二次')).toBeNull();
});

test('closes a loading indicator that was left open, and calls its timeout callback once', async () => {
  await render(withService());
  const onClose = jest.fn();
  await act(async () => {
    LoadingEx.show(frontService(), { text: '提交中', setTimeout: onClose });
    LoadingEx.show(frontService(), { text: '另一个' });
  });
  await wait(300);
  expect(screen.getByText('提交中')).toBeTruthy();
  expect(screen.queryByText('另一个')).toBeNull();
  await wait(20000);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect([LoadingEx.isLoading(frontService()), screen.queryByText('提交中')]).toEqual([false, null]);
});

test('shows one window at a time, and reports the index of the pressed button', async () => {
  await render(withService());
  const onPress = jest.fn(() => RootWindow.hiden(frontService()));
  await act(async () => {
    RootWindow.show(frontService(), <SystemAlert title="提示" subTitle="该服务暂未开放" onPress={onPress} />);
    RootWindow.show(frontService(), <Text>第二个</Text>);
  });
  expect(screen.queryByText('第二个')).toBeNull();
  await fireEvent.press(screen.getByText('确定'));
  expect(onPress).toHaveBeenCalledWith(1);
  expect(screen.queryByText('该服务暂未开放')).toBeNull();
  await act(async () => RootWindow.show(frontService(), <Text>第三个</Text>));
  expect(screen.getByText('第三个')).toBeTruthy();
  await act(async () => RootWindow.hiden(frontService()));
});

test('`MutiRowText` calls its callback when lines are truncated', async () => {
  const onTruncate = jest.fn();
  await render(<MutiRowText onMutiCallBack={onTruncate}>很长的说明</MutiRowText>);
  const setTextHeight = (height: number) =>
    fireEvent(screen.getByText('很长的说明'), 'layout', { nativeEvent: { layout: { height } } });
  await setTextHeight(144);
  expect(screen.getByText('很长的说明').props.numberOfLines).toBe(5);
  expect(onTruncate).not.toHaveBeenCalled();
  await setTextHeight(90);
  expect(onTruncate).toHaveBeenCalled();
});
