import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type NursingServiceItem, pricePerVisit } from '../service';

/** Shows the picture of a nursing service or category, or a default icon if the picture is missing or fails to load. */
export function ServicePicture({ source, size }: { source: string; size: number }) {
  const { primary, tint } = usePalette();
  const [broken, setBroken] = useState<string>();
  const frame = { width: size, height: size, borderRadius: 14 };
  if (source && source !== broken)
    return <Image source={{ uri: source }} style={frame} onError={() => setBroken(source)} />;
  return (
    <View style={[frame, styles.drawn, { backgroundColor: tint }]}>
      <HeartPulse size={size / 2} color={primary} strokeWidth={1.8} />
    </View>
  );
}

interface ServiceRowProps {
  care: NursingServiceItem;
  /** Whether to show the price. */
  priced?: boolean;
}

/** Shows a nursing service in a list. Tapping the row opens the description. */
export function ServiceRow({ care, priced }: ServiceRowProps) {
  const navigate = useNavigate();
  const { serviceName, serviceDesc, icon } = care;
  const price = priced && pricePerVisit(care);
  return (
    <Pressable
      style={styles.row}
      onPress={() => navigate('ServiceDescriptionPage', { listItem: care })}
      accessibilityRole="button"
    >
      <ServicePicture source={icon} size={72} />
      <View style={styles.words}>
        <Text style={styles.name}>{serviceName}</Text>
        <Text style={styles.text} numberOfLines={2}>
          {serviceDesc}
        </Text>
        {!!price && <Text style={styles.price}>{price}</Text>}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  drawn: { alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', gap: 12, paddingVertical: 10 },
  words: { flex: 1, gap: 2, justifyContent: 'center' },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  price: { fontSize: 15, lineHeight: 22, color: colors.warning },
});
