import { act, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { Linking } from 'react-native';
import { frontService } from '../../../playground/host/frontService';
import { inService, openEmptyService, press } from '../../../playground/testing';
import { detectStrayTap } from '../device/doubleTap';
import { deviceOS } from '../device/platform';
import { hasOverlay } from '../overlay';
import { Text } from '../views/text';
import { HtmlView, type WebPageHandle } from './htmlView';
import { showNotice } from './notice';
import { hostNameOf } from './policy';

const mockInjectJavaScript = jest.fn();
jest.mock('react-native-webview', () => {
  const { createElement, useImperativeHandle } = jest.requireActual('react');
  return {
    WebView({ ref, ...props }: { ref: never }) {
      useImperativeHandle(ref, () => ({ injectJavaScript: mockInjectJavaScript }));
      return createElement('WebView', props);
    },
  };
});

const getWebViewProps = () => screen.root?.queryAll(({ type }) => type === 'WebView')[0]?.props ?? {};
const sendMessage = (data: string, url = 'about:blank') =>
  act(async () => getWebViewProps().onMessage({ nativeEvent: { data, url } }));

test('hides the previous page until the next page is rendered', async () => {
  const createPage = (html?: string) => (
    <HtmlView html={html} javaScriptEnabled placeholder={<Text>请稍候</Text>} />
  );
  const { rerender } = await render(createPage('<p>A</p>'), inService);
  await sendMessage('drawn 1');
  expect(screen.queryByText('请稍候')).toBeNull();
  await rerender(createPage());
  expect(screen.getByText('请稍候')).toBeTruthy();
  await rerender(createPage('<p>B</p>'));
  // Pages are numbered in order: A is 1, the empty page is 2 and B is 3. A late "drawn" message from the empty page
  // must not hide the loading text.
  await sendMessage('drawn 2');
  expect(screen.getByText('请稍候')).toBeTruthy();
  await sendMessage('drawn 3');
  expect(screen.queryByText('请稍候')).toBeNull();
});

test('shows the consent buttons only once the text is rendered, and lets the user zoom the text', async () => {
  await openEmptyService();
  jest.useFakeTimers();
  const onAnswer = jest.fn();
  await act(
    async () =>
      void showNotice(frontService(), { html: '<p>须知</p>', buttons: ['离开', '同意'] }).then(onAnswer),
  );
  // The notice opens after 100 ms. Until then, touches are blocked.
  expect(hasOverlay(frontService())).toBe(true);
  expect(getWebViewProps().source).toBeUndefined();
  await act(async () => jest.advanceTimersByTime(100));
  jest.useRealTimers();
  expect(screen.queryByText('同意')).toBeNull();
  expect(getWebViewProps().source.html).not.toMatch(/maximum-scale|user-scalable/);
  // The page's script must run in old web views, or the buttons never appear. Those web views lack `?.` and `??`.
  expect(getWebViewProps().source.html).not.toMatch(/\?\.|\?\?/);
  const sendZoom = (zoom: number) => sendMessage(JSON.stringify({ type: 'setHeight', height: 90, zoom }));
  const isStrayAt = (time: number) => detectStrayTap({ x: 0, y: 0, time });
  expect(isStrayAt(0)).toBe(false);
  await sendZoom(1);
  // The second tap of a double tap must be ignored, because it could hit a consent button that has just appeared.
  expect(isStrayAt(100)).toBe(true);
  expect(getWebViewProps().scrollEnabled).toBe(false);
  await sendZoom(2);
  expect(getWebViewProps().scrollEnabled).toBe(true);
  await press('同意');
  expect(onAnswer).toHaveBeenCalledWith(true);
});

test('blocks navigation from a page given as HTML, and allows it from a page given as a URL', async () => {
  const { rerender } = await render(<HtmlView html="<a href='https://elsewhere.example'>" />, inService);
  const isAllowed = (url: string) => getWebViewProps().onShouldStartLoadWithRequest({ url });
  expect(['about:blank#2', 'https://elsewhere.example', 'tel:110'].map(isAllowed)).toEqual([
    true,
    false,
    false,
  ]);
  // iOS must not turn numbers into links, which would be blocked.
  expect(getWebViewProps().dataDetectorTypes).toBe(deviceOS === 'ios' ? 'none' : undefined);
  // `originWhitelist` must match every URL, because the web view hands any unmatched URL to another app.
  expect(getWebViewProps().originWhitelist).toEqual(['*']);
  expect(getWebViewProps().javaScriptEnabled).toBe(false);
  await rerender(<HtmlView url="https://platform.example/film" />);
  expect(isAllowed('https://elsewhere.example')).toBe(true);
});

test('opens a URL that contains Chinese characters, and keeps its "#" and "%"', async () => {
  const url = 'https://film.example/#/view?name=张三|1😀\uD83D&no=%2B1';
  await render(<HtmlView url={url} />, inService);
  const encodedUrl = 'https://film.example/#/view?name=%E5%BC%A0%E4%B8%89%7C1%F0%9F%98%80\uD83D&no=%2B1';
  expect(getWebViewProps().source.uri).toBe(deviceOS === 'ios' ? encodedUrl : url); // Android encodes the URL itself
});

test('lets a page open another app only after the user confirms, and configures the web view to deny location and camera', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined as never);
  // A link must open its app even if `canOpenURL` returns false. `canOpenURL` does so for every URL scheme that the
  // host hasn't declared.
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(false);
  await render(<HtmlView url="https://anybody.example" javaScriptEnabled />, inService);
  const requestOtherApp = (url = 'pay://now') =>
    act(async () => getWebViewProps().onShouldStartLoadWithRequest({ url }));
  await requestOtherApp('blob:https://anybody.example/1');
  expect(screen.queryByText('允许')).toBeNull();
  await requestOtherApp();
  await requestOtherApp();
  await press('取消');
  expect(openURL).not.toHaveBeenCalled();
  await requestOtherApp(); // Just after a refusal, the page must not be able to ask again.
  expect(screen.queryByText('允许')).toBeNull();
  const laterTime = Date.now() + 6000;
  const dateNowSpy = jest.spyOn(Date, 'now').mockReturnValue(laterTime);
  await requestOtherApp();
  await press('允许');
  expect(openURL.mock.calls).toEqual([['pay://now']]);
  openURL.mockRejectedValue(new Error('no such app'));
  await requestOtherApp();
  await press('允许');
  await screen.findByText('没有可以打开该链接的应用');
  dateNowSpy.mockRestore();
  const permissionProps = { geolocationEnabled: false, mediaCapturePermissionGrantType: 'deny' };
  // Multiple windows must be disabled. Otherwise Android would pass the URL of a new window to another app.
  expect(getWebViewProps()).toMatchObject({ ...permissionProps, setSupportMultipleWindows: false });
});

test('keeps other origins out of the web view on Android, where they could use the camera', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined as never);
  openURL.mockClear();
  await render(<HtmlView url="https://hospital.example/film" javaScriptEnabled />, inService);
  const isAllowed = (url: string) => getWebViewProps().onShouldStartLoadWithRequest({ url });
  // Simulate a redirect to another origin before the first page has loaded. The web view must follow this redirect.
  expect(isAllowed('https://films.example/7')).toBe(true);
  await act(async () => getWebViewProps().onLoad({ nativeEvent: { url: 'https://films.example/7' } }));
  expect(['https://films.example/8', 'https://hospital.example', 'about:blank'].every(isAllowed)).toBe(true);
  await act(async () => expect(isAllowed('https://elsewhere.example')).toBe(deviceOS === 'ios'));
  if (deviceOS === 'ios') return;
  await press('允许');
  expect(openURL.mock.calls).toEqual([['https://elsewhere.example']]);
});

test.each([
  ['https://Hospital.example:8443/a?b#c', 'Hospital.example:8443'],
  ['https://hospital.example@elsewhere.example/', 'elsewhere.example'],
  ['https://elsewhere.example\\@hospital.example/', 'elsewhere.example'],
  [`https://hospital.example.${'a'.repeat(40)}.elsewhere.example`, '…aaaaaaaaaaaa.elsewhere.example'],
  ['http', ''],
])('extracts the site from %s as %s', (url, hostName) => {
  expect(hostNameOf(url)).toBe(hostName);
});

test('exchanges messages only with the origin of the page that the screen opened', async () => {
  const onMessage = jest.fn();
  const page = createRef<WebPageHandle>();
  await render(
    <HtmlView url="http://Platform.example:80/ask?to=1" javaScriptEnabled onMessage={onMessage} ref={page} />,
    inService,
  );
  await sendMessage('{"type":"done"}', 'http://platform.example/next');
  await sendMessage('backBeforePage', 'https://platform.example');
  await sendMessage('noAgree', 'https://platform.example.elsewhere.example/');
  await sendMessage('noAgree', 'about:blank');
  expect(onMessage.mock.calls).toEqual([[{ type: 'done' }], ['backBeforePage']]);

  const message = { name: '林知夏', text: `"'\n</script>\u2028` };
  const load = (url: string) => act(async () => getWebViewProps().onLoad({ nativeEvent: { url } }));
  await load('https://elsewhere.example/');
  page.current?.send(message);
  expect(mockInjectJavaScript).not.toHaveBeenCalled();
  await load('https://platform.example/ask?to=1');
  page.current?.send(message);
  const deliverTo = (origin: string, ...listeningTargets: ('document' | 'window')[]) => {
    const received: unknown[] = [];
    const targets = { document: new EventTarget(), window: new EventTarget() };
    for (const target of listeningTargets)
      targets[target].addEventListener('message', event =>
        received.push(JSON.parse((event as MessageEvent).data)),
      );
    const runInjectedScript = new Function(
      'location',
      'document',
      'window',
      mockInjectJavaScript.mock.calls[0][0],
    );
    runInjectedScript({ origin }, targets.document, targets.window);
    return received;
  };
  expect(deliverTo('https://platform.example', 'window')).toEqual([message]);
  expect(deliverTo('https://platform.example', 'document')).toEqual([message]);
  // A page that works on both platforms may listen at both places. It must not handle the message twice.
  expect(deliverTo('https://platform.example', 'document', 'window')).toEqual([message]);
  const includesSpy = jest.spyOn(Array.prototype, 'includes').mockReturnValue(true);
  const received = deliverTo('https://elsewhere.example', 'document', 'window');
  includesSpy.mockRestore();
  expect(received).toEqual([]);
});
