import { hostCallArguments, mockResponse } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import type { Service } from '.';
import { bringToFront, unregisterService } from './serviceStack';

const orderEndpoint = { url: 'http://platform/order', version: '1.0.0' };
const respond = jest.fn(() => ({ errCode: '0' }));

/** Returns whether a service's requests still reach the platform. */
async function canRequest({ call }: Service) {
  respond.mockClear();
  const { ok } = await call(orderEndpoint);
  expect(ok).toBe(respond.mock.calls.length > 0);
  return ok;
}

let accountCount = 0;
let account: Record<'userId', string>;
let otherAccount: typeof account;
const startedServices: Service[] = [];
const openAccountService = (launch: typeof account) => {
  const service = startService(launch);
  startedServices.push(service);
  return service;
};
beforeEach(() => {
  mockResponse('order', respond);
  account = { userId: `one ${++accountCount}` };
  otherAccount = { userId: `other ${accountCount}` };
});
afterEach(() => {
  for (const service of startedServices.splice(0)) unregisterService(service);
});

/**
 * Makes the platform reject a service's sign-in ticket, then waits until the app has had time to notify the host.
 * Returns the total number of `ticketError` calls that the host has received.
 */
async function rejectTicket({ call }: Service) {
  mockResponse('refused', { errCode: '43', errMsg: '登录已过期' });
  await call({ ...orderEndpoint, url: 'http://platform/refused' });
  await new Promise(resolve => setTimeout(resolve, 510));
  return hostCallArguments('ticketError').length;
}

test("signing out blocks requests in all of the account's services, and a new sign-in can make requests again", async () => {
  const services = [openAccountService(account), openAccountService(account), openAccountService(account)];
  // Close the third service. A closed service may still attempt requests, for example to finish uploading photos.
  unregisterService(services[2] as Service);
  services[1]?.host.send('loginOutAction', 'loginOutAction');
  bringToFront(services[0] as Service);
  expect(await Promise.all(services.map(canRequest))).toEqual([false, false, false]);
  expect(await canRequest(openAccountService(account))).toBe(true);
});

test('blocks requests after a rejected ticket until the user uses the service again', async () => {
  const [lowerService, upperService] = [openAccountService(account), openAccountService(account)];
  const hostCallCount = await rejectTicket(upperService);
  expect([await canRequest(lowerService), await canRequest(upperService)]).toEqual([false, false]);
  bringToFront(upperService); // the user has signed in again, and the host has left the service open
  expect([await canRequest(lowerService), await canRequest(upperService)]).toEqual([true, true]);
  expect(await rejectTicket(upperService)).toBe(hostCallCount + 1);
});

test('with two accounts open, both can make requests, and a rejected ticket below does not sign out the account on top', async () => {
  const lowerService = openAccountService(account);
  const upperService = openAccountService(otherAccount);
  expect([await canRequest(lowerService), await canRequest(upperService)]).toEqual([true, true]);
  const hostCallCount = hostCallArguments('ticketError').length;
  expect(await rejectTicket(lowerService)).toBe(hostCallCount);
  expect([await canRequest(lowerService), await canRequest(upperService)]).toEqual([false, true]);
  unregisterService(upperService);
  bringToFront(lowerService);
  expect(await canRequest(lowerService)).toBe(true);
  expect(await rejectTicket(lowerService)).toBe(hostCallCount + 1);
});

test('permanently blocks an account whose services are closed or whose ticket was rejected, once another account opens a service', async () => {
  const closedService = openAccountService(account);
  unregisterService(closedService);
  openAccountService(otherAccount);
  expect(await canRequest(closedService)).toBe(false);
  const remainingService = openAccountService(account);
  await rejectTicket(remainingService);
  openAccountService(otherAccount);
  bringToFront(remainingService);
  expect(await canRequest(remainingService)).toBe(false);
});
