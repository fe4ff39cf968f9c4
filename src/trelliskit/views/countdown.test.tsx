import { act, render, screen } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { Countdown, formatTimeLeft } from './countdown';

test.each([
  [7325, '2:02:05'],
  [3600, '1:00:00'],
  [3599, '59:59'],
  [60, '01:00'],
  [45, '45s'],
  [7, '07s'],
  [0, ''],
])('formats %s seconds as "%s"', (seconds, text) => {
  expect(formatTimeLeft(seconds)).toBe(text);
});

describe('Countdown with fake timers', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());
  const advanceTime = (time: number) => act(async () => jest.advanceTimersByTime(time));

  test.each([0, 2])('calls onEnd() exactly once, and not before %s seconds have passed', async seconds => {
    const onEnd = jest.fn();
    await render(
      <Countdown seconds={seconds} prefix="请在 " suffix=" 内完成支付" onEnd={onEnd} />,
      inService,
    );
    expect(screen.getByText(`请在 ${formatTimeLeft(seconds)} 内完成支付`)).toBeTruthy();
    for (let second = 0; second < seconds; second++) await advanceTime(1000);
    expect(onEnd).not.toHaveBeenCalled();
    for (let second = 0; second < 5; second++) await advanceTime(1000);
    expect(onEnd).toHaveBeenCalledTimes(1);
  });
});
