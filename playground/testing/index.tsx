import { randomUUID } from 'node:crypto';
import { act, configure, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';
import { NativeModules } from 'react-native';
import { Root, ServiceProvider } from '../../src/shell/Root';
import { startService } from '../../src/shell/startService';
import { deviceOS } from '../../src/trelliskit/device/platform';
import { hideToast } from '../../src/trelliskit/overlay';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import { defineService } from '../../src/trelliskit/screens/service';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import { frontService } from '../host/frontService';
import { hostLog } from '../host/modules';
import { parseLaunchUrl } from '../launch';
import { phoneFiles } from './phone';

// Generous timeouts, so that tests don't fail just because the machine is busy.
jest.setTimeout(30000);
configure({ asyncUtilTimeout: 10000 });

afterEach(hideToast);

// Turn off React's warnings about state updates outside act(). Such updates are normal in these tests, because
// responses arrive, images load and timers fire at any time.
beforeAll(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

const { setTimeout } = globalThis; // the real timer, which still works while a test uses fake timers
const wait = (time: number) => act(() => new Promise<void>(done => setTimeout(done, time)));

// Make every `fireEvent.press` wait one tick afterwards. If the press closes a dialog, this wait lets the dialog's
// promise resolve before the test continues. Tests must await every `fireEvent` call: otherwise the calls overlap, and
// the tests that follow may fail to open their service.
const pressElement = fireEvent.press;
fireEvent.press = async (...args) => {
  await pressElement(...args);
  await wait(0);
};

/** Waits long enough for a press to take effect. Use before asserting that a press did nothing. */
export const waitBriefly = () => wait(50);

let accountCount = 0;

function createLaunchParameters(fields: Record<string, string>) {
  hostLog.length = 0;
  const query = new URLSearchParams({ userId: `test-${++accountCount}`, platform: deviceOS, ...fields });
  return parseLaunchUrl(new URL(`http://host/?${query}`));
}

/**
 * Opens a service as a host does, with a fresh account: `await openService('bindCard', { app: 'VOMAR' })`. To test that
 * the platform has kept a change, unmount the service and open it again, both times with the same `userId`.
 */
export const openService = (moduleName: string, fields: Record<string, string> = {}) =>
  render(<Root {...createLaunchParameters({ moduleName, ...fields })} />);

/** Render options for components that need a service context: `await render(<Countdown />, inService)`. */
export const inService = {
  wrapper: function ServiceWrapper({ children }: { children: ReactNode }) {
    const [service] = useState(frontService);
    return <ServiceProvider service={service}>{children}</ServiceProvider>;
  },
};

/** Renders a running service without screens, for testing overlays such as dialogs and toasts. */
export const openEmptyService = (fields: Record<string, string> = {}) =>
  render(<ServiceProvider service={startService(createLaunchParameters(fields))} />);

declare module '../../src/trelliskit/screens/navigation' {
  interface Screens {
    /** A screen defined by a test, used to open the screens under test. */
    Tester: undefined;
  }
}

/**
 * Renders a service made of the given screens and opens the first:
 * `await openScreens({ Tester, ...reportRoutes }, [reportEndpoints])`.
 */
export function openScreens(
  routes: Routes,
  endpoints: readonly Endpoints[] = [],
  fields: Record<string, string> = {},
) {
  const Service = defineService({ routes, endpoints });
  const parameters = createLaunchParameters(fields);
  return render(
    <ServiceProvider service={startService(parameters)}>
      <Service Parmas={parameters} />
    </ServiceProvider>,
  );
}

const standInFetch = globalThis.fetch;

/** Restores the stand-in platform's normal responses. */
export const restoreResponses = () => {
  globalThis.fetch = standInFetch;
};
afterEach(restoreResponses);

/**
 * Overrides the response to every URL that ends in `urlEnd`, for the rest of the test:
 * `mockResponse('delpatient', { errCode: '58' })`. Without `response`, those requests fail with a network error.
 */
export function mockResponse(urlEnd: string, response?: object | (() => object)) {
  const previousFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    if (!String(url).endsWith(urlEnd)) return previousFetch(url, request);
    if (!response) throw new TypeError('Network request failed');
    return Response.json(typeof response === 'function' ? response() : response);
  };
}

/** Allows one more request to a URL that ends in `urlEnd`. Later requests to that URL fail with a network error. */
export function allowOneRequest(urlEnd: string) {
  let isAnswered = false;
  const previousFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    if (!String(url).endsWith(urlEnd)) return previousFetch(url, request);
    if (isAnswered) throw new TypeError('Network request failed');
    isAnswered = true;
    return previousFetch(url, request);
  };
}

/** Holds back requests to URLs ending in `urlEnd` until the returned function is called. */
export function holdBack(urlEnd: string) {
  const previousFetch = globalThis.fetch;
  let release = () => {};
  const whenReleased = new Promise<void>(done => {
    release = done;
  });
  globalThis.fetch = async (url, request) => {
    if (String(url).endsWith(urlEnd)) await whenReleased;
    return previousFetch(url, request);
  };
  return async () => {
    release();
    await waitBriefly();
  };
}

/**
 * Returns the arguments of every call of the host operation `op` since the test last opened a service, in order. An
 * object that was passed to `host.send` is returned as the host receives it, as JSON text.
 */
export const hostCallArguments = (op: string) => hostLog.filter(call => call.op === op).map(({ arg }) => arg);

/**
 * Returns the fields of the last platform request that contains `field`. The request is found in the host's call log,
 * because the host signs each request. Pass `op` to search the calls of another host operation, such as
 * "signParams_aes", which encrypts the request too.
 */
export const lastRequestWith = (field: string, op = 'signParams') =>
  hostCallArguments(op).findLast(fields => Object(fields)[field] !== undefined);

/**
 * Presses the element with this text. If several elements match, presses the last one, which is normally on the top
 * screen or dialog. While two dialogs are open, the testing library treats both as hidden, and this function finds
 * neither: use a query with `includeHiddenElements: true` instead.
 */
export async function press(text: string | RegExp) {
  await screen.findAllByText(text);
  await fireEvent.press(screen.getAllByText(text).at(-1) as never);
}

type Element = ReturnType<typeof screen.getByText>;

/**
 * Simulates a touch on `element`, and returns whether the element or one of its ancestors captures the touch. As in
 * React Native, the outermost view is asked first. Two touches whose `pageY` differs by less than 24 points count as a
 * double tap.
 */
export function isTouchCaptured(element: Element | null | undefined, pageY = 0): boolean {
  const event = { nativeEvent: { pageX: 0, pageY, timestamp: 0 } };
  return (
    !!element &&
    (isTouchCaptured(element.parent, pageY) || !!element.props.onStartShouldSetResponderCapture?.(event))
  );
}

/**
 * Clicks `button` as Android's screen reader does: the button receives a click event without a touch. As in React's
 * capture phase, the outermost view receives the event first and can stop it.
 */
export async function clickByScreenReader(button: Element) {
  const stopPropagation = jest.fn();
  const event = { nativeEvent: {}, stopPropagation };
  const isStopped = () => stopPropagation.mock.calls.length > 0;
  const path: Element[] = [];
  for (let view: Element | null = button; view; view = view.parent) path.unshift(view);
  await act(async () => {
    for (const { props } of path) if (!isStopped()) props.onClickCapture?.(event);
    if (!isStopped()) button.props.onClick(event);
  });
}

/**
 * Makes the camera and the album return one photo for each argument, and returns the photos' URIs. If called without
 * arguments, makes the camera and the album fail with a permission error.
 */
export function mockPhotos(...contents: string[]): string[] {
  const photos = contents.map(content => {
    const path = `/card/files/Pictures/${randomUUID()}.jpg`;
    phoneFiles.set(path, Buffer.from(content));
    return { path };
  });
  const permissionError = Object.assign(new Error('not permitted'), { code: 'E_NO_CAMERA_PERMISSION' });
  const returnPhotos = async () => (photos.length ? photos : Promise.reject(permissionError));
  Object.assign(NativeModules.RNCImageCropPicker, { openCamera: returnPhotos, openPicker: returnPhotos });
  return photos.map(({ path }) => `file://${path}`);
}

/** Returns the rendered native views of one type, such as "RNCWebView". */
export const nativeViews = (kind: string) => screen.root?.queryAll(({ type }) => type === kind) ?? [];

/** Triggers pull-to-refresh on the first rendered list that has a refresh control. */
export async function pullToRefresh() {
  const [list] = screen.container.queryAll(({ props }) => !!props.refreshControl);
  await act(async () => list?.props.refreshControl.props.onRefresh());
}
