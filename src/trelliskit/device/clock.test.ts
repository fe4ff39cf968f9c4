import { momentOf, momentText } from '../rules/dates';
import { platformNow, setClock } from './clock';

const told = () => momentText(momentOf(platformNow()));

test("returns the platform's time in China's time zone, even when the phone's clock is wrong", () => {
  jest.useFakeTimers({ now: new Date('2026-12-25T20:30:00Z') });
  expect(told()).toBe('2026-12-26 04:30');
  setClock('Fri, 25 Dec 2026 20:05:00 GMT');
  expect(told()).toBe('2026-12-26 04:05');
  setClock(null); // a response without a Date header
  jest.advanceTimersByTime(60_000);
  expect(told()).toBe('2026-12-26 04:06');
  setClock(new Date().toUTCString());
  jest.useRealTimers();
});

test('ignores a response whose date is more than a year from the time on the phone', () => {
  jest.useFakeTimers({ now: new Date('2026-12-25T20:30:00Z') });
  setClock('Fri, 25 Dec 2026 20:05:00 GMT');
  setClock('Fri, 25 Dec 1026 20:05:00 GMT');
  expect(told()).toBe('2026-12-26 04:05');
  setClock(new Date().toUTCString());
  jest.useRealTimers();
});
