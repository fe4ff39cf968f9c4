import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createRef } from 'react';
import { inService, openScreens, press } from '../../../playground/testing';
import { CountdownText, type PayModeHandle, PayModeModal, YesNoSelector } from './paying';

afterEach(() => jest.useRealTimers());

test.each([
  [3, [2, 1, 0]],
  [0, [-1]],
])('a countdown from %s reports the remaining seconds every second, then stops', async (Second, reported) => {
  jest.useFakeTimers();
  const callBack = jest.fn();
  await render(
    <CountdownText Second={Second} callBack={callBack} startContent="" endContent=" 内完成" />,
    inService,
  );
  screen.getByText(`视频问诊将在${Second ? '03s' : ''} 内完成`);
  for (let second = 0; second < 6; second++) await act(async () => jest.advanceTimersByTime(1000));
  expect(callBack.mock.calls.flat()).toEqual(reported);
  screen.getByText('视频问诊将在 内完成');
});

test('a yes/no selector keeps its answer, and a read-only selector has no options to press', async () => {
  const onAnswer = jest.fn();
  const { rerender } = await render(
    <YesNoSelector defaultValue="是否怀孕" typeNum="1" typeSelectedAction={onAnswer} />,
    inService,
  );
  await fireEvent.press(screen.getByRole('radio', { name: '否' }));
  expect(onAnswer.mock.calls).toEqual([[1, '否']]);
  expect(screen.getByRole('radio', { checked: true })).toBe(screen.getByRole('radio', { name: '否' }));
  await rerender(<YesNoSelector key="fixed" defaultValue="是否怀孕" typeNum="1" isChoosed="1" />);
  expect([screen.queryByText('否'), screen.queryByRole('radio')]).toEqual([null, null]);
  screen.getByText('是');
});

const sheet = createRef<PayModeHandle>();
const onSelect = jest.fn();
const Tester = () => (
  <PayModeModal alertTitle="选择支付方式" defaultValue="r1" onSelect={onSelect} ref={sheet} />
);

test('the payment method sheet reports the chosen method, and can be closed without a choice', async () => {
  await openScreens({ Tester });
  await waitFor(() => expect(sheet.current).toBeTruthy());
  const openSheet = (isAliPay?: boolean) => act(async () => void sheet.current?.show(isAliPay));
  await openSheet();
  screen.getByRole('radio', { checked: true, name: '微信支付' });
  await act(async () => sheet.current?.hide());
  expect([screen.queryByText('选择支付方式'), onSelect.mock.calls]).toEqual([null, []]);
  await openSheet(true);
  screen.getByRole('radio', { checked: true, name: '支付宝' });
  await press('支付宝');
  expect(onSelect.mock.calls).toEqual([[0, 'r1']]);
});
