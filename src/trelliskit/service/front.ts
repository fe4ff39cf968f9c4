import { StatusBar } from 'react-native';
import { platform } from '../device/platform';
import type { Service } from '.';
import { markSessionActive, sessionFor } from './session';

// Open services form a stack. The user sees only the top service, which is said to be "in front". The services below it
// keep running.
// All services share the back key, the display and the host, so code usually has to check that its service is in front
// before using them.

/** The open services, from bottom to top. The front service is last. */
const running: Service[] = [];

/** Open services that the host isn't showing, such as preloaded services. They sit at the bottom of the stack. */
const hiddenServices = new WeakSet<Service>();

/**
 * Returns the service that the user sees, or `undefined` if no service is visible. To get the service that a screen
 * belongs to, use `useService()` instead.
 */
export function inFront(): Service | undefined {
  const top = running.at(-1);
  return top && !hiddenServices.has(top) ? top : undefined;
}

export const isInFront = (service: Service) => service === inFront();

/** Whether the host still has the service open. */
export const isRunning = (service: Service) => running.includes(service);

/** Returns the topmost open service that matches the predicate. */
export const findTopmost = (fits: (service: Service) => boolean) => [...running].reverse().find(fits);

/** Services that the host is about to close. Back key presses skip these services and go to the service below. */
const leaving = new WeakSet<Service>();

/** Records that the host is about to close a service. Does nothing if no other service is open. */
export function markServiceClosing(service: Service) {
  if (running.length > 1) leaving.add(service);
}

export const hasBackKey = (service: Service) =>
  service === findTopmost(one => !leaving.has(one) && !hiddenServices.has(one));

/** Runs `work` as soon as the service is in front. If the service closes first, `work` never runs. */
export function whenInFront(service: Service, work: () => void) {
  if (isInFront(service)) work();
  else service.waiting.push(work);
}

/**
 * Runs `work` immediately, unless the front service belongs to a different account from `service`. In that case, `work`
 * waits until `service` is in front.
 */
export function unlessAnotherAccount(service: Service, work: () => void) {
  const account = inFront()?.session;
  if (!account || account === service.session) work();
  else whenInFront(service, work);
}

/**
 * Adds a newly started service to the top of the stack. If the service passed as `before` is still open, the new
 * service takes its place in the stack instead.
 */
export function registerService(service: Service, before?: Service) {
  const place = before ? running.indexOf(before) : -1;
  if (place < 0) running.push(service);
  else running[place] = service;
  service.session = sessionFor(service);
  markSessionActive(service, running);
  goOn();
}

/**
 * Moves a service to the front. Called when the user touches the service or the service becomes visible. Either event
 * proves that the host is showing the service.
 */
export function bringToFront(service: Service) {
  // A touch event can arrive after its service has closed. Ignore such an event.
  if (!isRunning(service)) return;
  leaving.delete(service);
  hiddenServices.delete(service);
  markSessionActive(service, running);
  if (isInFront(service)) return;
  forget(service);
  running.push(service);
  goOn();
}

/**
 * Records whether a service is visible. A service that becomes visible moves to the front. A service that becomes
 * hidden moves to the bottom of the stack.
 */
export function setServiceVisible(service: Service, isVisible: boolean) {
  if (!isRunning(service) || isVisible !== hiddenServices.has(service)) return;
  if (isVisible) return bringToFront(service);
  hiddenServices.add(service);
  forget(service);
  running.unshift(service);
  goOn();
}

/** Removes a closed service from the stack. If it was in front, the next visible service takes its place. */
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

/**
 * Updates the iOS status bar to match the front service's header: the text is light if the header is dark. Does nothing
 * outside iOS.
 */
export function fitStatusBar() {
  const isDark = !!inFront()?.isDark;
  if (platform !== 'ios' || isDark === isLight) return;
  isLight = isDark;
  StatusBar.setBarStyle(isDark ? 'light-content' : 'default');
}
