import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { LonePage } from './LonePage';

/** The fallback page for a `moduleName` that matches no service. */
export const DefaultLoadingNavigator = () => (
  <LonePage>
    <View style={styles.middle}>
      <ActivityIndicator style={styles.spinner} accessibilityLabel="正在加载" />
    </View>
  </LonePage>
);

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  spinner: { width: 80, height: 80 },
});
