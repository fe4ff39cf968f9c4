import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { host } from '../trelliskit/host';
import { Header } from '../trelliskit/screens/header';

const close = () => host.send('popView', 'popView');

export const DefaultLoadingNavigator = () => (
  <View style={styles.page}>
    <Header back={close} />
    <View style={styles.middle}>
      <ActivityIndicator style={styles.spinner} accessibilityLabel="正在加载" />
    </View>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#F5FCFF' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  spinner: { width: 80, height: 80 },
});
