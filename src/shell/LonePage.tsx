import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { closeService } from '../trelliskit/screens/closeService';
import { Header } from '../trelliskit/screens/header';
import { LoadingCanBack } from '../trelliskit/screens/states';
import { useService } from '../trelliskit/service';
import { colors } from '../trelliskit/views/theme';

/** What stands in a service's place, with the way back to the host. */
export function LonePage({ children }: { children: ReactNode }) {
  const service = useService();
  return (
    <View style={styles.page}>
      <Header back={() => closeService(service, 'popView')} />
      {children}
    </View>
  );
}

/** While a service's code comes. */
export const ServiceLoading = () => (
  <LonePage>
    <LoadingCanBack />
  </LonePage>
);

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.page } });
