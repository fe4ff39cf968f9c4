import { answerWith, askedOfHost } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import type { Service } from '.';
import { bringToFront, unregisterService } from './front';

const order = { url: 'http://platform/order', version: '1.0.0' };
const fetched = jest.fn(() => ({ errCode: '0' }));

/** Returns whether a service's requests still reach the platform. */
async function asks({ call }: Service) {
  fetched.mockClear();
  const { ok } = await call(order);
  expect(ok).toBe(fetched.mock.calls.length > 0);
  return ok;
}

let accounts = 0;
let one: Record<'userId', string>;
let other: typeof one;
const open: Service[] = [];
const start = (launch: typeof one) => {
  const service = startService(launch);
  open.push(service);
  return service;
};
beforeEach(() => {
  answerWith('order', fetched);
  one = { userId: `one ${++accounts}` };
  other = { userId: `other ${accounts}` };
});
afterEach(() => {
  for (const service of open.splice(0)) unregisterService(service);
});

/**
 * Makes the platform reject a service's sign-in ticket, then waits until the app has had time to notify the host.
 * Returns the total number of `ticketError` calls that the host has received.
 */
async function refuse({ call }: Service) {
  answerWith('refused', { errCode: '43', errMsg: '登录已过期' });
  await call({ ...order, url: 'http://platform/refused' });
  await new Promise(done => setTimeout(done, 510));
  return askedOfHost('ticketError').length;
}

test("signing out blocks requests in all of the account's services, and a new sign-in can make requests again", async () => {
  const services = [start(one), start(one), start(one)];
  // Close the third service. A closed service may still attempt requests, for example to finish uploading photos.
  unregisterService(services[2] as Service);
  services[1]?.host.send('loginOutAction', 'loginOutAction');
  bringToFront(services[0] as Service);
  expect(await Promise.all(services.map(asks))).toEqual([false, false, false]);
  expect(await asks(start(one))).toBe(true);
});

test('blocks requests after a rejected ticket until the user uses the service again', async () => {
  const [below, above] = [start(one), start(one)];
  const told = await refuse(above);
  expect([await asks(below), await asks(above)]).toEqual([false, false]);
  bringToFront(above); // the user has signed in again, and the host has left the service open
  expect([await asks(below), await asks(above)]).toEqual([true, true]);
  expect(await refuse(above)).toBe(told + 1);
});

test('with two accounts open, both can make requests, and a rejected ticket below does not sign out the account on top', async () => {
  const below = start(one);
  const above = start(other);
  expect([await asks(below), await asks(above)]).toEqual([true, true]);
  const told = askedOfHost('ticketError').length;
  expect(await refuse(below)).toBe(told);
  expect([await asks(below), await asks(above)]).toEqual([false, true]);
  unregisterService(above);
  bringToFront(below);
  expect(await asks(below)).toBe(true);
  expect(await refuse(below)).toBe(told + 1);
});

test('permanently blocks an account whose services are closed or whose ticket was rejected, once another account opens a service', async () => {
  const closed = start(one);
  unregisterService(closed);
  start(other);
  expect(await asks(closed)).toBe(false);
  const left = start(one);
  await refuse(left);
  start(other);
  bringToFront(left);
  expect(await asks(left)).toBe(false);
});
