import { BackHandler } from 'react-native';

type Handler = Parameters<typeof BackHandler.addEventListener>[1];
const handlers: Handler[] = [];
const pressed = new Event('hardwareBackPress') as unknown as Parameters<Handler>[0];

/** The Android back key: whoever came last may take it; otherwise it does what the header's arrow does. */
function pressBackKey() {
  if (handlers.toReversed().some(handler => handler(pressed))) return;
  const arrows = [...document.querySelectorAll<HTMLElement>('[aria-label="返回"], [aria-label="取消"]')];
  arrows.findLast(arrow => arrow.checkVisibility())?.click();
}

// A browser has no such key, so Escape stands in for it.
export function bringBackKey() {
  BackHandler.addEventListener = (_, handler) => {
    handlers.push(handler);
    return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) };
  };
  addEventListener('keydown', ({ key }) => key === 'Escape' && pressBackKey());
}
