import { add } from './elements';

/** The largest window width, in pixels, at which the playground treats the window as a phone screen. */
const WIDEST = 600;

export const isPhone = () => self !== top || innerWidth <= WIDEST;

/**
 * Opens the current URL in a centred, phone-sized iframe. The iframe is needed because a service's layout depends on
 * the window size.
 */
export function showOnPhone(root: HTMLElement) {
  root.className = 'aside';
  root.replaceChildren();
  const phone = add(root, 'iframe');
  phone.title = document.title;
  phone.src = location.href;
  // Focus the iframe so that it receives the Escape key, which simulates the phone's back key.
  phone.onload = () => phone.contentWindow?.focus();
  const ofService = (name: string) => ({ get: () => Reflect.get(phone.contentWindow ?? {}, name) });
  Object.defineProperties(globalThis, { hostLog: ofService('hostLog'), hostEmit: ofService('hostEmit') });
}
