import { answerWith, askedOfHost } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import type { Service } from '.';
import { bringToFront, unregisterService } from './front';

const order = { url: 'http://platform/order', version: '1.0.0' };
const respond = jest.fn(() => ({ errCode: '0' }));

/** Returns whether a service's requests still reach the platform. */
async function canRequest({ call }: Service) {
  respond.mockClear();
  const { ok } = await call(order);
  expect(ok).toBe(respond.mock.calls.length > 0);
  return ok;
}

let accounts = 0;
let account: Record<'userId', string>;
let otherAccount: typeof account;
const openServices: Service[] = [];
const start = (launch: typeof account) => {
  const service = startService(launch);
  openServices.push(service);
  return service;
};
beforeEach(() => {
  answerWith('order', respond);
  account = { userId: `one ${++accounts}` };
  otherAccount = { userId: `other ${accounts}` };
});
afterEach(() => {
  for (const service of openServices.splice(0)) unregisterService(service);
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
  const services = [start(account), start(account), start(account)];
  // Close the third service. A closed service may still attempt requests, for example to finish uploading photos.
  unregisterService(services[2] as Service);
  services[1]?.host.send('loginOutAction', 'loginOutAction');
  bringToFront(services[0] as Service);
  expect(await Promise.all(services.map(canRequest))).toEqual([false, false, false]);
  expect(await canRequest(start(account))).toBe(true);
});

test('blocks requests after a rejected ticket until the user uses the service again', async () => {
  const [below, above] = [start(account), start(account)];
  const hostCalls = await refuse(above);
  expect([await canRequest(below), await canRequest(above)]).toEqual([false, false]);
  bringToFront(above); // the user has signed in again, and the host has left the service open
  expect([await canRequest(below), await canRequest(above)]).toEqual([true, true]);
  expect(await refuse(above)).toBe(hostCalls + 1);
});

test('with two accounts open, both can make requests, and a rejected ticket below does not sign out the account on top', async () => {
  const below = start(account);
  const above = start(otherAccount);
  expect([await canRequest(below), await canRequest(above)]).toEqual([true, true]);
  const hostCalls = askedOfHost('ticketError').length;
  expect(await refuse(below)).toBe(hostCalls);
  expect([await canRequest(below), await canRequest(above)]).toEqual([false, true]);
  unregisterService(above);
  bringToFront(below);
  expect(await canRequest(below)).toBe(true);
  expect(await refuse(below)).toBe(hostCalls + 1);
});

test('permanently blocks an account whose services are closed or whose ticket was rejected, once another account opens a service', async () => {
  const closed = start(account);
  unregisterService(closed);
  start(otherAccount);
  expect(await canRequest(closed)).toBe(false);
  const remaining = start(account);
  await refuse(remaining);
  start(otherAccount);
  bringToFront(remaining);
  expect(await canRequest(remaining)).toBe(false);
});
