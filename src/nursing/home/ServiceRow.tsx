import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type NursingServiceItem, pricePerVisitText } from '../service';

/** Shows the picture of a nursing service or category, or a default icon if the picture is missing or fails to load. */
export function ServicePicture({ source, size }: { source: string; size: number }) {
  const { primary, tint } = usePalette();
  const [brokenSource, setBrokenSource] = useState<string>();
  const frame = { width: size, height: size, borderRadius: 14 };
  if (source && source !== brokenSource)
    return <Image source={{ uri: source }} style={frame} onError={() => setBrokenSource(source)} />;
  return (
    <View style={[frame, styles.placeholder, { backgroundColor: tint }]}>
      <HeartPulse size={size / 2} color={primary} strokeWidth={1.8} />
    </View>
  );
}

interface ServiceRowProps {
  nursingService: NursingServiceItem;
  showsPrice?: boolean;
}

/** Shows a nursing service in a list. Tapping the row opens the description. */
export function ServiceRow({ nursingService, showsPrice }: ServiceRowProps) {
  const navigate = useNavigate();
  const { serviceName, serviceDesc, icon } = nursingService;
  const price = showsPrice && pricePerVisitText(nursingService);
  return (
    <Pressable
      style={styles.row}
      onPress={() => navigate('ServiceDescriptionPage', { listItem: nursingService })}
      accessibilityRole="button"
    >
      <ServicePicture source={icon} size={72} />
      <View style={styles.texts}>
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
  placeholder: { alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', gap: 12, paddingVertical: 10 },
  texts: { flex: 1, gap: 2, justifyContent: 'center' },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  price: { fontSize: 15, lineHeight: 22, color: colors.warning },
});
