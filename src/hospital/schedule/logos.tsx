import Hospital from 'lucide-react-native/icons/hospital';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { variables } from '../../trelliskit/session';
import { type Edition, editionOf } from '../../trelliskit/session/editions';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';

/** A hospital's own logo; its letter until it has supplied the picture: `QUNOR: require('./qunor.png')`. */
const logos: { [E in Edition]?: ImageSourcePropType | string } = {
  QUNOR: 'Q',
  SAVIK: 'S',
  LOPAN: 'L',
  PELOV: 'P',
  RUVEM: 'R',
  VEKOR: 'V',
};

const SIZE = 28;

export function HospitalLogo() {
  const { ink } = usePalette();
  const edition = editionOf(variables.app);
  const logo = edition && logos[edition];
  if (!logo) return <Hospital size={SIZE} color={ink} />;
  if (typeof logo !== 'string') return <Image source={logo} style={styles.logo} resizeMode="contain" />;
  return (
    <View style={[styles.logo, styles.round, { backgroundColor: ink }]}>
      <Text style={styles.letter}>{logo}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  logo: { width: SIZE, height: SIZE },
  round: { borderRadius: SIZE / 2, alignItems: 'center', justifyContent: 'center' },
  letter: { fontSize: 16, fontWeight: '600', color: '#FFFFFF' },
});
