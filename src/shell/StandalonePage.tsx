import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { closeService } from '../trelliskit/screens/closeService';
import { Header } from '../trelliskit/screens/header';
import { LoadingCanBack } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { colors } from '../trelliskit/views/theme';

/** A page shown in place of a service, with a back button that returns to the host. */
export function StandalonePage({ children }: { children: ReactNode }) {
  const service = useService();
  return (
    <View style={styles.page}>
      <Header onBack={() => closeService(service, 'popView')} />
      {children}
    </View>
  );
}

/** The page shown while a service's code is loading. */
export const ServiceLoading = () => (
  <StandalonePage>
    <LoadingCanBack />
  </StandalonePage>
);

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.page } });
