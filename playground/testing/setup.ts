import './phone';
import { reply } from '../platform';
import { keepSlotsOpen } from '../platform/days';

keepSlotsOpen();

/**
 * Silences React Navigation's warning about functions in route parameters. Such functions are safe as long as the
 * navigation state isn't persisted.
 */
const { warn } = console;
console.warn = (...args) => {
  if (!String(args[0]).startsWith('Non-serializable values')) warn(...args);
};

/** Replaces `fetch` so that requests go straight to the playground's stand-in platform, without using the network. */
globalThis.fetch = (async (url: string, { headers, body }: RequestInit = {}) => {
  const { pathname, search } = new URL(url);
  const responseText = await reply({
    path: pathname.replace('/platform', '') + search,
    version: (headers as Record<string, string> | undefined)?.['api-version'],
    body: typeof body === 'string' ? JSON.parse(body) : undefined,
  });
  if (responseText === undefined) throw new TypeError('Network request failed');
  return { json: async () => JSON.parse(responseText) };
}) as unknown as typeof fetch;

/**
 * Mocks the native web view. Some HTML pages report their height to the app in a "setHeight" message. The mock doesn't
 * run scripts, so it sends this message for such pages, with a height of 300.
 */
jest.mock('react-native-webview/src/RNCWebViewNativeComponent', () => {
  const { createElement, useEffect } = jest.requireActual('react');
  const { default: WebView, ...otherExports } = jest.requireActual(
    'react-native-webview/src/RNCWebViewNativeComponent',
  );
  function MockWebView(props: { newSource?: { html?: string }; onMessage(event: object): void }) {
    const { newSource, onMessage } = props;
    const sendsHeight = newSource?.html?.includes('setHeight');
    useEffect(() => {
      const data = JSON.stringify({ type: 'setHeight', height: 300 });
      if (sendsHeight) onMessage({ nativeEvent: { data, url: 'about:blank' } });
    }, [sendsHeight, onMessage]);
    return createElement(WebView, props);
  }
  return { ...otherExports, __esModule: true, default: MockWebView };
});
