import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { isCovered, OverlayLayer } from '../trelliskit/overlay';
import { SessionContext } from '../trelliskit/screens/data';
import { type LaunchRecord, resumeSession, type Session, startSession } from '../trelliskit/session';
import { getModuleJs } from './getModuleJs';

interface Launch {
  parameters: LaunchRecord;
  session: Session;
  number: number;
}

const isSame = (a: LaunchRecord, b: LaunchRecord) =>
  Object.keys(a).length === Object.keys(b).length &&
  Object.keys(a).every(name => Object.is(a[name], b[name]));

/** What the host starts. A redraw with the same parameters goes on with the running service. */
export function Root(parameters: LaunchRecord) {
  const launched = useRef<Launch>(undefined);
  if (!launched.current || !isSame(launched.current.parameters, parameters)) {
    const number = (launched.current?.number ?? 0) + 1;
    launched.current = { parameters, session: startSession(parameters), number };
  }
  const { session, number } = launched.current;
  const Service = getModuleJs(parameters.moduleName);
  return (
    <Stage session={session}>
      <Service key={number} Parmas={parameters} />
    </Stage>
  );
}

/** Where a service's screens stand: they know their session, and dialogs and messages show above them. */
export function Stage({ session, children }: { session: Session; children?: ReactNode }) {
  // The host may have a second root open above this one; the one that is touched is the one that runs.
  const touched = () => {
    resumeSession(session);
    return false;
  };
  return (
    <SafeAreaProviderCompat>
      <SessionContext value={session}>
        <View style={styles.root} onStartShouldSetResponderCapture={touched}>
          {/* On a slow phone the second of two taps still goes to the button below the dialog that the first opened. */}
          <View style={styles.root} onStartShouldSetResponderCapture={() => isCovered(session)}>
            {children}
          </View>
          <OverlayLayer of={session} />
        </View>
      </SessionContext>
    </SafeAreaProviderCompat>
  );
}

const styles = StyleSheet.create({ root: { flex: 1 } });
