import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '.';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface LinkRowProps {
  icon: Icon;
  name: string;
  /** A note below the name, such as a date. */
  note?: string;
  /** Gives the icon a round background. Use this style when several rows share one card. */
  hasRoundIcon?: boolean;
}

/**
 * Renders an icon, a name and an arrow as the content of a pressable card or row. Example:
 * `<Card onPress={...}><LinkRow icon={Pill} name={drugName} /></Card>`
 */
export function LinkRow({ icon: Icon, name, note, hasRoundIcon }: LinkRowProps) {
  const { primary, tint } = usePalette();
  return (
    <View style={styles.row}>
      <View style={[styles.icon, hasRoundIcon && styles.roundIcon, { backgroundColor: tint }]}>
        <Icon size={22} color={primary} strokeWidth={1.8} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {!!note && <Text style={styles.note}>{note}</Text>}
      </View>
      <ChevronRight size={18} color={colors.arrow} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  icon: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  roundIcon: { borderRadius: 20 },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: 16, lineHeight: 23 },
  note: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
