import { addElement } from './elements';

/** The largest window width, in pixels, at which the playground treats the window as a phone screen. */
const MAX_PHONE_WIDTH = 600;

export const isPhone = () => self !== top || innerWidth <= MAX_PHONE_WIDTH;

/**
 * Opens the current URL in a centred, phone-sized iframe. The iframe is needed because a service's layout depends on
 * the window size.
 */
export function showInPhoneFrame(root: HTMLElement) {
  root.className = 'aside';
  root.replaceChildren();
  const phoneFrame = addElement(root, 'iframe');
  phoneFrame.title = document.title;
  phoneFrame.src = location.href;
  // Focus the iframe so that it receives the Escape key, which simulates the phone's back key.
  phoneFrame.onload = () => phoneFrame.contentWindow?.focus();
  exposeFrameGlobals(() => phoneFrame);
}

/** Makes `hostLog`, `hostEmit` and `elsewhere` of the service in the iframe available in the outer page's console. */
export function exposeFrameGlobals(getFrame: () => HTMLIFrameElement | null) {
  for (const name of ['hostLog', 'hostEmit', 'elsewhere']) {
    const get = () => Reflect.get(getFrame()?.contentWindow ?? {}, name);
    Object.defineProperty(globalThis, name, { get, configurable: true });
  }
}
