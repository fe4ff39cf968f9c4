import { add } from './elements';

/** The maximum window width that counts as a phone. */
const WIDEST = 600;

export const isPhone = () => self !== top || innerWidth <= WIDEST;

/**
 * Opens the current URL in a centred, phone-sized iframe, because a service lays itself out by the size of its window.
 */
export function showOnPhone(root: HTMLElement) {
  root.className = 'aside';
  root.replaceChildren();
  const phone = add(root, 'iframe');
  phone.title = document.title;
  phone.src = location.href;
  phone.onload = () => phone.contentWindow?.focus(); // so that the iframe receives Escape, the stand-in back key
  const ofService = (name: string) => ({ get: () => Reflect.get(phone.contentWindow ?? {}, name) });
  Object.defineProperties(globalThis, { hostLog: ofService('hostLog'), hostEmit: ofService('hostEmit') });
}
