import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewInstance } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { deviceOS } from '../trelliskit/device/platform';
import { blockStrayClicks, shouldCaptureTouch } from '../trelliskit/device/taps';
import { hasOverlay, useOverlayStore } from '../trelliskit/overlay';
import { useMarkClosingOnBackKey } from '../trelliskit/overlay/backKey';
import { OverlayLayer } from '../trelliskit/overlay/layer';
import { type Fields, isSameValue, numberOf } from '../trelliskit/rules/json';
import { ErrorBoundary } from '../trelliskit/screens/boundary';
import type { Service } from '../trelliskit/service';
import { ServiceContext } from '../trelliskit/service';
import { useMount } from '../trelliskit/service/hooks';
import {
  bringToFront,
  registerService,
  setServiceVisible,
  unregisterService,
} from '../trelliskit/service/serviceStack';
import { getModuleJs } from './getModuleJs';
import { StandalonePage } from './StandalonePage';
import { createService } from './startService';

interface Launch {
  parameters: Fields;
  service: Service;
  launchNumber: number;
}

const hasSameParameters = (a: Fields, b: Fields) =>
  Object.keys(a).length === Object.keys(b).length &&
  Object.keys(a).every(name => isSameValue(a[name], b[name]));

/** The root component that the host starts. A re-render with the same parameters keeps the running service. */
export function Root(parameters: Fields) {
  const currentLaunch = useRef<Launch>(undefined);
  if (!currentLaunch.current || !hasSameParameters(currentLaunch.current.parameters, parameters)) {
    const launchNumber = (currentLaunch.current?.launchNumber ?? 0) + 1;
    currentLaunch.current = { parameters, service: createService(parameters), launchNumber };
    if (__DEV__) import('./checkLaunch').then(({ checkLaunch }) => checkLaunch(parameters));
  }
  const { service, launchNumber } = currentLaunch.current;
  useServiceRegistration(service);
  usePrepareAccount(service);
  const ServiceRoot = getModuleJs(parameters.moduleName);
  return (
    <ServiceProvider service={service}>
      <ErrorBoundary key={launchNumber} renderFrame={message => <StandalonePage>{message}</StandalonePage>}>
        <ServiceRoot Parmas={parameters} />
      </ErrorBoundary>
    </ServiceProvider>
  );
}

/**
 * Records which account is signed in, and deletes leftover data from the phone, such as the previous account's data.
 */
function usePrepareAccount(service: Service) {
  useEffect(() => {
    const userId = service.launchText('userId');
    if (!userId) return;
    // Wait for idle time, so that this work does not delay the first screen. In a browser without
    // `requestIdleCallback`, the work starts immediately.
    const { requestIdleCallback: whenIdle = (callback: () => unknown) => callback() } = globalThis;
    whenIdle(async () => (await import('../trelliskit/storage/account')).prepareAccount(userId));
  }, [service]);
}

/**
 * Registers the service as open while `Root` is mounted. This happens in an effect, because React may discard a render.
 */
function useServiceRegistration(service: Service) {
  const registeredService = useRef<Service>(undefined);
  useLayoutEffect(() => {
    registerService(service, registeredService.current);
    registeredService.current = service;
  }, [service]);
  useMount(() => () => {
    if (registeredService.current) unregisterService(registeredService.current);
  });
}

/** Provides the service to its screens, and renders dialogs and toasts above them. */
export function ServiceProvider({ service, children }: { service: Service; children?: ReactNode }) {
  const rootView = useRef<ViewInstance>(null);
  useMarkClosingOnBackKey(service);
  useEffect(() => {
    if (rootView.current) return blockStrayClicks(rootView.current);
  }, []);
  const hasModal = useOverlayStore(({ modals }) => modals.some(modal => modal.service === service));
  const handleTouch = (event: GestureResponderEvent) => {
    bringToFront(service);
    return shouldCaptureTouch(event);
  };
  return (
    <SafeAreaProviderCompat>
      <ServiceContext value={service}>
        <NavigationBarInset height={service.launch.navBarHeight}>
          <View
            ref={rootView}
            style={styles.root}
            onLayout={({ nativeEvent }) => setServiceVisible(service, nativeEvent.layout.height > 0)}
            onStartShouldSetResponderCapture={handleTouch}
            onClickCapture={() => bringToFront(service)}
          >
            {/* Block touches on the screen while a dialog or other overlay is open. Otherwise, the second tap of a
                double tap could reach the screen behind the overlay. A screen reader or a keyboard on Android sends a
                click without a touch, so block clicks too. */}
            <View
              style={styles.root}
              // Android's screen reader would otherwise also read the screen behind a dialog. `collapsable={false}` keeps
              // the native view, so that the screen isn't moved to another view whenever a dialog opens or closes.
              importantForAccessibility={
                deviceOS === 'android' && hasModal ? 'no-hide-descendants' : undefined
              }
              collapsable={false}
              onStartShouldSetResponderCapture={() => hasOverlay(service)}
              onClickCapture={click => {
                if (hasOverlay(service)) click.stopPropagation();
              }}
            >
              {children}
            </View>
            <OverlayLayer service={service} />
          </View>
        </NavigationBarInset>
      </ServiceContext>
    </SafeAreaProviderCompat>
  );
}

/**
 * Keeps content clear of Android's system navigation bar. Some phones leave that bar out of their safe area insets. The
 * host reports the bar's `height`, and this component raises the bottom inset to at least that value.
 */
function NavigationBarInset({ height, children }: { height: unknown; children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const navigationBarHeight = deviceOS === 'android' ? (numberOf(height) ?? 0) : 0;
  const adjustedInsets = useMemo(
    () => ({ ...insets, bottom: Math.max(insets.bottom, navigationBarHeight) }),
    [insets, navigationBarHeight],
  );
  return <SafeAreaInsetsContext value={adjustedInsets}>{children}</SafeAreaInsetsContext>;
}

const styles = StyleSheet.create({ root: { flex: 1 } });
