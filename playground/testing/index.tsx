import { randomUUID } from 'node:crypto';
import { act, configure, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';
import { NativeModules } from 'react-native';
import { Root, ServiceProvider } from '../../src/shell/Root';
import { startService } from '../../src/shell/startService';
import { platform } from '../../src/trelliskit/device/platform';
import { hideToast } from '../../src/trelliskit/overlay';
import type { Routes } from '../../src/trelliskit/screens/navigation';
import { defineService } from '../../src/trelliskit/screens/service';
import type { Endpoints } from '../../src/trelliskit/service/endpoints';
import { front } from '../host/front';
import { hostLog } from '../host/modules';
import { launchParameters } from '../launch';
import { phoneFiles } from './phone';

// A busy machine is slow, not wrong.
jest.setTimeout(30000);
configure({ asyncUtilTimeout: 10000 });

afterEach(hideToast);

// Answers, pictures and timers come when they come, as on a phone: React needn't warn of what no test has caused.
beforeAll(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

const { setTimeout } = globalThis; // also while a test has time pass by itself
const wait = (time: number) => act(() => new Promise<void>(done => setTimeout(done, time)));

// A question that a press has closed is answered a moment later. No finger is quicker, so no test is.
const pressElement = fireEvent.press;
fireEvent.press = async (...given) => {
  await pressElement(...given);
  await wait(0);
};

/** Time in which what a press has begun would show: for tests that expect nothing of it. */
export const aMoment = () => wait(50);

let accounts = 0;

function launch(fields: Record<string, string>) {
  hostLog.length = 0;
  const query = new URLSearchParams({ userId: `test-${++accounts}`, platform, ...fields });
  return launchParameters(new URL(`http://host/?${query}`));
}

/** Opens a service as a host does, for an account of its own: `await openService('bindCard', { app: 'VOMAR' })`. */
export const openService = (moduleName: string, fields: Record<string, string> = {}) =>
  render(<Root {...launch({ moduleName, ...fields })} />);

/** For what only stands in a service: `await render(<Countdown />, inService)`. */
export const inService = {
  wrapper: function Running({ children }: { children: ReactNode }) {
    const [service] = useState(front);
    return <ServiceProvider service={service}>{children}</ServiceProvider>;
  },
};

/** A running service without screens, for what shows above them. */
export const openStage = (fields: Record<string, string> = {}) =>
  render(<ServiceProvider service={startService(launch(fields))} />);

declare module '../../src/trelliskit/screens/navigation' {
  interface Screens {
    /** A test's own screen, from which others are opened. */
    Tester: undefined;
  }
}

/** A service of some screens, the first of which opens: `await openScreens({ Tester, ...reportRoutes }, [reportEndpoints])`. */
export function openScreens(
  routes: Routes,
  endpoints: readonly Endpoints[] = [],
  fields: Record<string, string> = {},
) {
  const Service = defineService({ routes, endpoints });
  const parameters = launch(fields);
  return render(
    <ServiceProvider service={startService(parameters)}>
      <Service Parmas={parameters} />
    </ServiceProvider>,
  );
}

const answeringPlatform = globalThis.fetch;

/** Has the platform answer as it always does. */
export const answerAsAlways = () => {
  globalThis.fetch = answeringPlatform;
};
afterEach(answerAsAlways);

/**
 * Has the platform answer otherwise at addresses that end so, until the test ends: `answerWith('delpatient', { errCode:
 * '58' })`. Without an answer it can't be reached.
 */
export function answerWith(end: string, answer?: object | (() => object)) {
  const others = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    if (!String(url).endsWith(end)) return others(url, request);
    if (!answer) throw new TypeError('Network request failed');
    return Response.json(typeof answer === 'function' ? answer() : answer);
  };
}

/** Has the platform answer once more at addresses that end so, and then not be reached. */
export function answerOnce(end: string) {
  let answered = false;
  const others = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    if (!String(url).endsWith(end)) return others(url, request);
    if (answered) throw new TypeError('Network request failed');
    answered = true;
    return others(url, request);
  };
}

/** Has the answers at addresses that end so wait until the function that it answers is called. */
export function holdBack(end: string) {
  const others = globalThis.fetch;
  let release = () => {};
  const released = new Promise<void>(done => {
    release = done;
  });
  globalThis.fetch = async (url, request) => {
    if (String(url).endsWith(end)) await released;
    return others(url, request);
  };
  return async () => {
    release();
    await aMoment();
  };
}

/** What the host was asked under one name, in order. */
export const askedOfHost = (op: string) => hostLog.filter(call => call.op === op).map(({ arg }) => arg);

/** The last request with a field of this name, as the host was asked to sign it. */
export const asked = (field: string, op = 'signParams') =>
  askedOfHost(op).findLast(fields => Object(fields)[field] !== undefined);

/** Presses what says this; of several, the one that stands in front. */
export async function press(text: string | RegExp) {
  await screen.findAllByText(text);
  await fireEvent.press(screen.getAllByText(text).at(-1) as never);
}

type Element = ReturnType<typeof screen.getByText>;

/** Touches something. As on a phone, the views around it hear of that first; whether one of them takes the touch. */
export function isTaken(touched: Element | null | undefined, pageY = 0): boolean {
  const event = { nativeEvent: { pageX: 0, pageY, timestamp: 0 } };
  return (
    !!touched && (isTaken(touched.parent, pageY) || !!touched.props.onStartShouldSetResponderCapture?.(event))
  );
}

/** What the phone's camera and album give from now on; nothing at all when the app may not use them. */
export function givePhotos(...contents: string[]): string[] {
  const photos = contents.map(content => {
    const path = `/card/files/Pictures/${randomUUID()}.jpg`;
    phoneFiles.set(path, Buffer.from(content));
    return { path };
  });
  const refusal = Object.assign(new Error('not permitted'), { code: 'E_NO_CAMERA_PERMISSION' });
  const give = async () => (photos.length ? photos : Promise.reject(refusal));
  Object.assign(NativeModules.RNCImageCropPicker, { openCamera: give, openPicker: give });
  return photos.map(({ path }) => `file://${path}`);
}

/** The phone's own views of one kind on screen, as "RNCWebView". */
export const nativeViews = (kind: string) => screen.root?.queryAll(({ type }) => type === kind) ?? [];

/** Pulls the list on the screen down, so that it loads anew. */
export async function pullDown() {
  const [list] = screen.container.queryAll(({ props }) => !!props.refreshControl);
  await act(async () => list?.props.refreshControl.props.onRefresh());
}
