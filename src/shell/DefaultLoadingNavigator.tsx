import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { StandalonePage } from './StandalonePage';

/** The fallback page for a `moduleName` that matches no service. */
export const DefaultLoadingNavigator = () => (
  <StandalonePage>
    <View style={styles.middle}>
      <ActivityIndicator style={styles.spinner} accessibilityLabel="正在加载" />
    </View>
  </StandalonePage>
);

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  spinner: { width: 80, height: 80 },
});
