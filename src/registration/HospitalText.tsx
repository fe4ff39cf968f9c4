import { StyleSheet, View } from 'react-native';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';

/** Shows an HTML notice from the hospital on a tinted background. */
export const HospitalText = ({ html, muted }: { html: string; muted?: boolean }) => (
  <View style={[styles.container, muted && styles.muted]}>
    <AutoHeightHtmlView htmlString={html} />
  </View>
);

const styles = StyleSheet.create({
  container: { alignSelf: 'stretch', padding: 12, borderRadius: 8, backgroundColor: '#FDF4E7' },
  muted: { borderRadius: 12, padding: 14, backgroundColor: '#E9EDF0' },
});
