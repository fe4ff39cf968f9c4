import { StatusBar } from 'react-native';
import { deviceOS } from '../device/platform';
import type { Service } from '.';
import { markSessionActive, sessionFor } from './session';

// Open services form a stack. The user sees only the top service, which is said to be "in front". The services below it
// keep running.
// All services share the back key, the display and the host, so code usually has to check that its service is in front
// before using them.

/** The open services, from bottom to top. The front service is last. */
const runningServices: Service[] = [];

/** Open services that the host isn't showing, such as preloaded services. They sit at the bottom of the stack. */
const hiddenServices = new WeakSet<Service>();

/**
 * Returns the service that the user sees, or `undefined` if no service is visible. To get the service that a screen
 * belongs to, use `useService()` instead.
 */
export function getFrontService(): Service | undefined {
  const topService = runningServices.at(-1);
  return topService && !hiddenServices.has(topService) ? topService : undefined;
}

export const isInFront = (service: Service) => service === getFrontService();

/** Whether the host still has the service open. */
export const isRunning = (service: Service) => runningServices.includes(service);

export const findTopmost = (matches: (service: Service) => boolean) =>
  [...runningServices].reverse().find(matches);

/** Services that the host is about to close. Back key presses skip these services and go to the service below. */
const closingServices = new WeakSet<Service>();

/** Records that the host is about to close a service. Does nothing if no other service is open. */
export function markServiceClosing(service: Service) {
  if (runningServices.length > 1) closingServices.add(service);
}

export const receivesBackKey = (service: Service) =>
  service === findTopmost(candidate => !closingServices.has(candidate) && !hiddenServices.has(candidate));

/** Runs `callback` as soon as the service is in front. If the service closes first, `callback` never runs. */
export function whenInFront(service: Service, callback: () => void) {
  if (isInFront(service)) callback();
  else service.waitingCallbacks.push(callback);
}

/**
 * Runs `callback` immediately, unless the front service belongs to a different account from `service`. In that case,
 * `callback` waits until `service` is in front.
 */
export function whenAccountActive(service: Service, callback: () => void) {
  const frontSession = getFrontService()?.session;
  if (!frontSession || frontSession === service.session) callback();
  else whenInFront(service, callback);
}

/**
 * Adds a newly started service to the top of the stack. If the service passed as `replacedService` is still open, the
 * new service takes its place in the stack instead.
 */
export function registerService(service: Service, replacedService?: Service) {
  const index = replacedService ? runningServices.indexOf(replacedService) : -1;
  if (index < 0) runningServices.push(service);
  else runningServices[index] = service;
  service.session = sessionFor(service);
  markSessionActive(service, runningServices);
  onStackChange();
}

/**
 * Moves a service to the front. Called when the user touches the service or the service becomes visible. Either event
 * proves that the host is showing the service.
 */
export function bringToFront(service: Service) {
  // A touch event can arrive after its service has closed. Ignore such an event.
  if (!isRunning(service)) return;
  closingServices.delete(service);
  hiddenServices.delete(service);
  markSessionActive(service, runningServices);
  if (isInFront(service)) return;
  removeFromStack(service);
  runningServices.push(service);
  onStackChange();
}

/**
 * Records whether a service is visible. A service that becomes visible moves to the front. A service that becomes
 * hidden moves to the bottom of the stack.
 */
export function setServiceVisible(service: Service, isVisible: boolean) {
  if (!isRunning(service) || isVisible !== hiddenServices.has(service)) return;
  if (isVisible) return bringToFront(service);
  hiddenServices.add(service);
  removeFromStack(service);
  runningServices.unshift(service);
  onStackChange();
}

/** Removes a closed service from the stack. If it was in front, the next visible service takes its place. */
export function unregisterService(service: Service) {
  removeFromStack(service);
  onStackChange();
}

function removeFromStack(service: Service) {
  const index = runningServices.indexOf(service);
  if (index >= 0) runningServices.splice(index, 1);
}

function onStackChange() {
  updateStatusBar();
  for (const callback of getFrontService()?.waitingCallbacks.splice(0) ?? []) callback();
}

let hasLightStatusBarText = false;

/**
 * Updates the iOS status bar to match the front service's header: the text is light if the header is dark. Does nothing
 * outside iOS.
 */
export function updateStatusBar() {
  const hasDarkHeader = !!getFrontService()?.hasDarkHeader;
  if (deviceOS !== 'ios' || hasDarkHeader === hasLightStatusBarText) return;
  hasLightStatusBarText = hasDarkHeader;
  StatusBar.setBarStyle(hasDarkHeader ? 'light-content' : 'default');
}
