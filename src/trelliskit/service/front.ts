import { StatusBar } from 'react-native';
import { platform } from '../device/platform';
import type { Service } from '.';
import { markSessionActive, sessionFor } from './session';

// A phone has one back key, one screen and one host for all services that are open at once, one above the other. Only
// what concerns these asks which service is in front: everything else goes on in a covered service.

/** The services that the host has open, the one in front last. */
const running: Service[] = [];

/** Those of them that have no room on the screen: the host has started them ahead. They stand below the others. */
const hiddenServices = new WeakSet<Service>();

/** For the host's side: services themselves never ask for another one. */
export function inFront(): Service | undefined {
  const top = running.at(-1);
  return top && !hiddenServices.has(top) ? top : undefined;
}

export const isInFront = (service: Service) => service === inFront();

/** Whether the host still has it open. */
export const isRunning = (service: Service) => running.includes(service);

/** The uppermost of those that fit. */
export const findTopmost = (fits: (service: Service) => boolean) => [...running].reverse().find(fits);

/** Whom the host is about to close. It takes a moment, and who presses the back key twice means the one below, too. */
const leaving = new WeakSet<Service>();

/** Notes that a service has asked to be closed, or left the back key to the host. */
export function markServiceClosing(service: Service) {
  if (running.length > 1) leaving.add(service);
}

export const hasBackKey = (service: Service) =>
  service === findTopmost(one => !leaving.has(one) && !hiddenServices.has(one));

/** Does something for a service as soon as no other covers it; never once it has closed. */
export function whenInFront(service: Service, work: () => void) {
  if (isInFront(service)) work();
  else service.waiting.push(work);
}

/** The same for what it would ask by itself, but only another account's service keeps it waiting. */
export function unlessAnotherAccount(service: Service, work: () => void) {
  const account = inFront()?.session;
  if (!account || account === service.session) work();
  else whenInFront(service, work);
}

/** Notes a service that starts: above the others, or in the place of the one that its root had before. */
export function registerService(service: Service, before?: Service) {
  const place = before ? running.indexOf(before) : -1;
  if (place < 0) running.push(service);
  else running[place] = service;
  service.session = sessionFor(service);
  markSessionActive(service, running);
  goOn();
}

/** Notes that the user sees a service, as he touches it: the host may have shown a lower root again. */
export function bringToFront(service: Service) {
  if (!isRunning(service)) return; // it has closed under the finger
  leaving.delete(service);
  hiddenServices.delete(service);
  markSessionActive(service, running);
  if (isInFront(service)) return;
  forget(service);
  running.push(service);
  goOn();
}

/** Notes whether a service has room on the screen: one that the host has started ahead has none until it is shown. */
export function setServiceVisible(service: Service, isVisible: boolean) {
  if (!isRunning(service) || isVisible !== hiddenServices.has(service)) return;
  if (isVisible) return bringToFront(service);
  hiddenServices.add(service);
  forget(service);
  running.unshift(service);
  goOn();
}

/** Notes that a service has closed: the one below it is seen again. */
export function unregisterService(service: Service) {
  forget(service);
  goOn();
}

function forget(service: Service) {
  const place = running.indexOf(service);
  if (place >= 0) running.splice(place, 1);
}

function goOn() {
  fitStatusBar();
  for (const work of inFront()?.waiting.splice(0) ?? []) work();
}

let isLight = false;

/** The status bar is for the service in front: light above a dark header. Android has it so by itself. */
export function fitStatusBar() {
  const isDark = !!inFront()?.isDark;
  if (platform !== 'ios' || isDark === isLight) return;
  isLight = isDark;
  StatusBar.setBarStyle(isDark ? 'light-content' : 'default');
}
