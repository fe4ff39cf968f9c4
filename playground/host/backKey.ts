import { BackHandler } from 'react-native';

type Handler = Parameters<typeof BackHandler.addEventListener>[1];
const handlers: Handler[] = [];
const pressEvent = new Event('hardwareBackPress') as unknown as Parameters<Handler>[0];

/**
 * Simulates the Android back key: calls the handlers, newest first. If no handler consumes the key press, clicks the
 * last visible back or cancel button.
 */
function pressBackKey() {
  if (handlers.toReversed().some(handler => handler(pressEvent))) return;
  const backButtons = [...document.querySelectorAll<HTMLElement>('[aria-label="返回"], [aria-label="取消"]')];
  backButtons.findLast(button => button.checkVisibility())?.click();
}

// Makes Escape act as the Android back key, which browsers don't have.
export function simulateBackKey() {
  BackHandler.addEventListener = (_, handler) => {
    handlers.push(handler);
    return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) };
  };
  addEventListener('keydown', ({ key }) => key === 'Escape' && pressBackKey());
}
