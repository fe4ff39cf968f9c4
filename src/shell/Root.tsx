import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewInstance } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from '../trelliskit/device/platform';
import { blockStrayClicks, shouldCaptureTouch } from '../trelliskit/device/taps';
import { hasOverlay } from '../trelliskit/overlay';
import { useUnhandledBackKey } from '../trelliskit/overlay/backKey';
import { OverlayLayer } from '../trelliskit/overlay/layer';
import { type Fields, isSameValue, numberOf } from '../trelliskit/rules/json';
import { ErrorBoundary } from '../trelliskit/screens/boundary';
import type { Service } from '../trelliskit/service';
import { ServiceContext } from '../trelliskit/service';
import {
  bringToFront,
  registerService,
  setServiceVisible,
  unregisterService,
} from '../trelliskit/service/front';
import { getModuleJs } from './getModuleJs';
import { LonePage } from './LonePage';
import { newService } from './startService';

interface Launch {
  parameters: Fields;
  service: Service;
  number: number;
}

const isSame = (a: Fields, b: Fields) =>
  Object.keys(a).length === Object.keys(b).length &&
  Object.keys(a).every(name => isSameValue(a[name], b[name]));

/** The root component that the host starts. A re-render with the same parameters keeps the running service. */
export function Root(parameters: Fields) {
  const launched = useRef<Launch>(undefined);
  if (!launched.current || !isSame(launched.current.parameters, parameters)) {
    const number = (launched.current?.number ?? 0) + 1;
    launched.current = { parameters, service: newService(parameters), number };
    if (__DEV__) import('./checkLaunch').then(({ checkLaunch }) => checkLaunch(parameters));
  }
  const { service, number } = launched.current;
  useOpening(service);
  useAccount(service);
  const ServiceRoot = getModuleJs(parameters.moduleName);
  return (
    <ServiceProvider service={service}>
      <ErrorBoundary key={number} renderFrame={message => <LonePage>{message}</LonePage>}>
        <ServiceRoot Parmas={parameters} />
      </ErrorBoundary>
    </ServiceProvider>
  );
}

/**
 * Records which account is signed in, and deletes leftover data from the phone, such as the previous account's data.
 */
function useAccount(service: Service) {
  useEffect(() => {
    const userId = service.launchText('userId');
    if (!userId) return;
    // Wait for idle time, so that this work does not delay the first screen. In a browser without
    // `requestIdleCallback`, the work starts immediately.
    const { requestIdleCallback: whenIdle = (work: () => unknown) => work() } = globalThis;
    whenIdle(async () => (await import('../trelliskit/storage/account')).prepareAccount(userId));
  }, [service]);
}

/**
 * Registers the service as open while `Root` is mounted. This happens in an effect, because React may discard a render.
 */
function useOpening(service: Service) {
  const open = useRef<Service>(undefined);
  useLayoutEffect(() => {
    registerService(service, open.current);
    open.current = service;
  }, [service]);
  useEffect(() => () => open.current && unregisterService(open.current), []);
}

/** Provides the service to its screens, and renders dialogs and toasts above them. */
export function ServiceProvider({ service, children }: { service: Service; children?: ReactNode }) {
  const root = useRef<ViewInstance>(null);
  useUnhandledBackKey(service);
  useEffect(() => (root.current ? blockStrayClicks(root.current) : undefined), []);
  const touched = (event: GestureResponderEvent) => {
    bringToFront(service);
    return shouldCaptureTouch(event);
  };
  return (
    <SafeAreaProviderCompat>
      <ServiceContext value={service}>
        <RoomForButtons height={service.launch.navBarHeight}>
          <View
            ref={root}
            style={styles.root}
            onLayout={({ nativeEvent }) => setServiceVisible(service, nativeEvent.layout.height > 0)}
            onStartShouldSetResponderCapture={touched}
            onClickCapture={() => bringToFront(service)}
          >
            {/* Block touches on the screen while a dialog or other overlay is open. Otherwise, the second tap of a
                double tap could reach the screen behind the overlay. A screen reader or a keyboard on Android sends a
                click without a touch, so block clicks too. */}
            <View
              style={styles.root}
              onStartShouldSetResponderCapture={() => hasOverlay(service)}
              onClickCapture={click => hasOverlay(service) && click.stopPropagation()}
            >
              {children}
            </View>
            <OverlayLayer service={service} />
          </View>
        </RoomForButtons>
      </ServiceContext>
    </SafeAreaProviderCompat>
  );
}

/**
 * Keeps content clear of Android's system navigation bar. Some phones leave that bar out of their safe area insets. The
 * host reports the bar's `height`, and this component raises the bottom inset to at least that value.
 */
function RoomForButtons({ height, children }: { height: unknown; children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const told = platform === 'android' ? (numberOf(height) ?? 0) : 0;
  const room = useMemo(() => ({ ...insets, bottom: Math.max(insets.bottom, told) }), [insets, told]);
  return <SafeAreaInsetsContext value={room}>{children}</SafeAreaInsetsContext>;
}

const styles = StyleSheet.create({ root: { flex: 1 } });
