import { StyleSheet, View } from 'react-native';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';

/** Shows an HTML notice from the hospital on a tinted background. */
export const HospitalText = ({ html, quiet }: { html: string; quiet?: boolean }) => (
  <View style={[styles.ground, quiet && styles.quiet]}>
    <AutoHeightHtmlView htmlString={html} />
  </View>
);

const styles = StyleSheet.create({
  ground: { alignSelf: 'stretch', padding: 12, borderRadius: 8, backgroundColor: '#FDF4E7' },
  quiet: { borderRadius: 12, padding: 14, backgroundColor: '#E9EDF0' },
});
