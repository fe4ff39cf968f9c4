import { dateTimeOf, dateTimeText } from '../rules/dates';
import { platformNow, syncClock } from './clock';

const getPlatformTimeText = () => dateTimeText(dateTimeOf(platformNow()));

test("returns the platform's time in China's time zone, even when the phone's clock is wrong", () => {
  jest.useFakeTimers({ now: new Date('2026-12-25T20:30:00Z') });
  expect(getPlatformTimeText()).toBe('2026-12-26 04:30');
  syncClock('Fri, 25 Dec 2026 20:05:00 GMT');
  expect(getPlatformTimeText()).toBe('2026-12-26 04:05');
  syncClock(null); // a response without a Date header
  jest.advanceTimersByTime(60_000);
  expect(getPlatformTimeText()).toBe('2026-12-26 04:06');
  syncClock(new Date().toUTCString());
  jest.useRealTimers();
});

test('ignores a response whose date is more than a year from the time on the phone', () => {
  jest.useFakeTimers({ now: new Date('2026-12-25T20:30:00Z') });
  syncClock('Fri, 25 Dec 2026 20:05:00 GMT');
  syncClock('Fri, 25 Dec 1026 20:05:00 GMT');
  expect(getPlatformTimeText()).toBe('2026-12-26 04:05');
  syncClock(new Date().toUTCString());
  jest.useRealTimers();
});
