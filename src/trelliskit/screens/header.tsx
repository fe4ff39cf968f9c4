import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from '../device/platform';
import { Text } from '../views/text';
import { colors, textOn, themedStyles } from '../views/theme';

export interface HeaderContent {
  title?: string;
  /** A second line, as whose report this is. */
  subtitle?: string;
  right?: readonly [text: string, press: () => void];
  back?(): void;
  /** The bar's colour, where the host has one of its own for it. */
  ground?: string;
}

export function Header({ title, subtitle, right, back, ground }: HeaderContent) {
  const { top } = useSafeAreaInsets();
  const look = headerLook();
  const ink = ground ? { color: textOn(ground) } : undefined;
  const side = !right ? look.narrowSide : right[0].length > 4 ? look.wideSide : look.side;
  return (
    <View style={[look.bar, { paddingTop: top }, !!ground && { backgroundColor: ground }]}>
      <View style={look.row}>
        <View style={side}>
          <LeftBack onPress={back} tintColor={ink?.color} />
        </View>
        <View style={look.middle}>
          <Text style={[look.title, ink]} numberOfLines={1} accessibilityRole="header">
            {title}
          </Text>
          {!!subtitle && (
            <Text style={[look.subtitle, ink]} numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </View>
        <View style={[side, look.right]}>
          {right && (
            <Pressable style={look.action} onPress={right[1]} accessibilityRole="button">
              <Text style={[look.actionText, ink]} numberOfLines={1}>
                {right[0]}
              </Text>
            </Pressable>
          )}
        </View>
      </View>
    </View>
  );
}

interface LeftBackProps {
  /** The arrow alone when false, where something around it is the button. */
  customBack?: boolean;
  onPress?(): void;
  tintColor?: string;
}

export function LeftBack({ customBack = true, onPress, tintColor = '#333333' }: LeftBackProps) {
  const arrow = <ChevronLeft size={26} color={tintColor} strokeWidth={2} />;
  if (!customBack) return <View style={[styles.back, platform === 'android' && styles.flush]}>{arrow}</View>;
  return (
    <Pressable
      style={styles.back}
      hitSlop={8}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel="返回"
    >
      {arrow}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  back: { width: 60, height: 30, marginLeft: 13, justifyContent: 'center' },
  flush: { marginLeft: 0 },
});

const headerLook = themedStyles(({ ink, title }) => ({
  bar: { backgroundColor: colors.card },
  row: { height: 48, flexDirection: 'row', alignItems: 'center' },
  side: { width: 84 },
  narrowSide: { width: 56 },
  wideSide: { width: 112 },
  right: { alignItems: 'flex-end' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 17, fontWeight: platform === 'ios' ? 'bold' : '200', color: title },
  subtitle: { fontSize: 12, color: colors.third, marginTop: 1 },
  action: { minHeight: 44, paddingHorizontal: 16, justifyContent: 'center' },
  actionText: { fontSize: 16, color: ink },
}));
