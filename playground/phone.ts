import { add } from './elements';

/** Wider windows than this aren't a phone's. */
const WIDEST = 600;

export const isPhone = () => self !== top || innerWidth <= WIDEST;

/** Opens this address on a phone in the middle of the window: a service measures the window that it stands in. */
export function showOnPhone(root: HTMLElement) {
  root.className = 'aside';
  root.replaceChildren();
  const phone = add(root, 'iframe');
  phone.title = document.title;
  phone.src = location.href;
  phone.onload = () => phone.contentWindow?.focus(); // for the back key
  const ofService = (name: string) => ({ get: () => Reflect.get(phone.contentWindow ?? {}, name) });
  Object.defineProperties(globalThis, { hostLog: ofService('hostLog'), hostEmit: ofService('hostEmit') });
}
