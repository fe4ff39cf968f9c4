import Hospital from 'lucide-react-native/icons/hospital';
import { Image, StyleSheet, View } from 'react-native';
import { useService } from '../../trelliskit/service';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import { logoOf } from '../rules';

const LOGO_SIZE = 28;

export function HospitalLogo() {
  const logo = logoOf(useService());
  const { primary } = usePalette();
  if (!logo) return <Hospital size={LOGO_SIZE} color={primary} />;
  if (typeof logo !== 'string') return <Image source={logo} style={styles.logo} resizeMode="contain" />;
  return (
    <View style={[styles.logo, styles.round, { backgroundColor: primary }]}>
      <Text style={styles.letter}>{logo}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  logo: { width: LOGO_SIZE, height: LOGO_SIZE },
  round: { borderRadius: LOGO_SIZE / 2, alignItems: 'center', justifyContent: 'center' },
  letter: { fontSize: 16, fontWeight: '600', color: '#FFFFFF' },
});
