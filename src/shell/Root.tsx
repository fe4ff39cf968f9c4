import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewInstance } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from '../trelliskit/device/platform';
import { takesTouch, watchClicks } from '../trelliskit/device/taps';
import { isCovered } from '../trelliskit/overlay';
import { useLastBackKey } from '../trelliskit/overlay/backKey';
import { OverlayLayer } from '../trelliskit/overlay/layer';
import { type Fields, isSameValue, numberOf } from '../trelliskit/rules/json';
import { Boundary } from '../trelliskit/screens/boundary';
import {
  bringToFront,
  closeSession,
  type Session,
  SessionContext,
  startSession,
} from '../trelliskit/session';
import { getModuleJs } from './getModuleJs';
import { LonePage } from './LonePage';

interface Launch {
  parameters: Fields;
  session: Session;
  number: number;
}

const isSame = (a: Fields, b: Fields) =>
  Object.keys(a).length === Object.keys(b).length &&
  Object.keys(a).every(name => isSameValue(a[name], b[name]));

/** What the host starts. A redraw with the same parameters goes on with the running service. */
export function Root(parameters: Fields) {
  const launched = useRef<Launch>(undefined);
  if (!launched.current || !isSame(launched.current.parameters, parameters)) {
    const number = (launched.current?.number ?? 0) + 1;
    launched.current = { parameters, session: startSession(parameters), number };
    if (__DEV__) import('./checkLaunch').then(({ checkLaunch }) => checkLaunch(parameters));
  }
  const { session, number } = launched.current;
  useEffect(() => () => closeSession(session), [session]);
  const Service = getModuleJs(parameters.moduleName);
  return (
    <Stage session={session}>
      <Boundary key={number} frame={message => <LonePage>{message}</LonePage>}>
        <Service Parmas={parameters} />
      </Boundary>
    </Stage>
  );
}

/** Where a service's screens stand: they know their session, and dialogs and messages show above them. */
export function Stage({ session, children }: { session: Session; children?: ReactNode }) {
  const root = useRef<ViewInstance>(null);
  useLastBackKey(session);
  useEffect(() => (root.current ? watchClicks(root.current) : undefined), []);
  // The host may have a second root open above this one, or hide one without closing it.
  const touched = (event: GestureResponderEvent) => {
    bringToFront(session);
    return takesTouch(event);
  };
  return (
    <SafeAreaProviderCompat>
      <SessionContext value={session}>
        <RoomForButtons height={session.variables.navBarHeight}>
          <View ref={root} style={styles.root} onStartShouldSetResponderCapture={touched}>
            {/* On a slow phone the second of two taps still goes to the button below the dialog that the first opened. */}
            <View style={styles.root} onStartShouldSetResponderCapture={() => isCovered(session)}>
              {children}
            </View>
            <OverlayLayer of={session} />
          </View>
        </RoomForButtons>
      </SessionContext>
    </SafeAreaProviderCompat>
  );
}

/** Android hosts tell how high the device's own buttons are, which not every phone says itself. */
function RoomForButtons({ height, children }: { height: unknown; children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const told = platform === 'android' ? (numberOf(height) ?? 0) : 0;
  const room = useMemo(() => ({ ...insets, bottom: Math.max(insets.bottom, told) }), [insets, told]);
  return <SafeAreaInsetsContext value={room}>{children}</SafeAreaInsetsContext>;
}

const styles = StyleSheet.create({ root: { flex: 1 } });
