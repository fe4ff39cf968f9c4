import { momentOf, momentText } from '../rules/dates';
import { platformNow, setClock } from './clock';

const told = () => momentText(momentOf(platformNow()));

test("the platform's time is China's, whatever the phone's clock says", () => {
  jest.useFakeTimers({ now: new Date('2026-12-25T20:30:00Z') });
  expect(told()).toBe('2026-12-26 04:30');
  setClock('Fri, 25 Dec 2026 20:05:00 GMT');
  expect(told()).toBe('2026-12-26 04:05');
  setClock(null); // an answer without a date
  jest.advanceTimersByTime(60_000);
  expect(told()).toBe('2026-12-26 04:06');
  setClock(new Date().toUTCString());
  jest.useRealTimers();
});
