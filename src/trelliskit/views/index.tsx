import Info from 'lucide-react-native/icons/info';
import { createContext, type ReactNode } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { keyboardScrollProps } from '../device/focus';
import { usePullToRefresh } from '../service/hooks';
import { Pressable } from './pressable';
import { RefreshControl } from './refresh';
import { Text } from './text';
import { colors, usePalette } from './theme';

export { AddButton, Button, ButtonRow } from './buttons';

export type { Icon } from './icon';

/** True inside a container that already pads its content, such as `ScrollPage`. */
export const PaddedContext = createContext(false);

interface ScrollPageProps extends ScrollViewProps {
  /** The data to reload on pull-to-refresh. */
  load?: { reload(): Promise<unknown> };
  /**
   * The colour of a background strip at the top of the page, behind the first card. Pass the header's colour to make
   * the header appear to extend downwards.
   */
  bandColor?: string;
}

/** A scrolling screen of cards, padded at the bottom to clear the safe area inset. */
export function ScrollPage({ load, bandColor, children, ...props }: ScrollPageProps) {
  const bottomInset = useBottomInset();
  const refreshProps = usePullToRefresh(load?.reload);
  return (
    <ScrollView
      {...keyboardScrollProps}
      {...props}
      contentContainerStyle={[
        styles.scrollPage,
        !!bandColor && styles.overBand,
        { paddingBottom: 24 + bottomInset },
      ]}
      refreshControl={load && <RefreshControl {...refreshProps} />}
    >
      {!!bandColor && <View style={[styles.band, { backgroundColor: bandColor }]} />}
      <PaddedContext value>{children}</PaddedContext>
    </ScrollView>
  );
}

/** A fixed footer below a scrolling screen, for the main action or a note. */
export const Footer = ({ children }: { children: ReactNode }) => (
  <View style={[styles.footer, { paddingBottom: 12 + useBottomInset() }]}>{children}</View>
);

/** A note in a fixed footer: `<FooterNote>此费用数据仅供参考</FooterNote>`. */
export const FooterNote = ({ children }: { children: string }) => (
  <Footer>
    <View style={styles.note}>
      <Info size={16} color={colors.tertiaryText} />
      <Text style={styles.noteText}>{children}</Text>
    </View>
  </Footer>
);

export const useBottomInset = (): number => useSafeAreaInsets().bottom;

interface CardProps extends ViewProps {
  /** Makes the whole card pressable. Such a card must not contain buttons, as screen readers treat it as one button. */
  onPress?(): void;
}

export function Card({ style, onPress, ...props }: CardProps) {
  if (!onPress) return <View {...props} style={[styles.card, style]} />;
  return (
    <Pressable
      accessibilityRole="button"
      {...props}
      onPress={() => void onPress()}
      style={[styles.card, style]}
    />
  );
}

interface PressableCardProps {
  onPress(): void;
  children: ReactNode;
  /** The card's buttons. The caller wraps them in a `CardFooter`. */
  footer?: ReactNode;
}

/** A pressable card that also has its own buttons. */
export const PressableCard = ({ onPress, children, footer }: PressableCardProps) => (
  <View style={[styles.card, styles.withoutPadding]}>
    <Pressable style={styles.cardContent} onPress={onPress} accessibilityRole="button">
      {children}
    </Pressable>
    {footer}
  </View>
);

/** The row of buttons at the bottom of a card, below a divider. */
export const CardFooter = ({ children }: { children: ReactNode }) => (
  <View style={styles.cardFooter}>{children}</View>
);

export const tagColors = {
  blue: ['#E8F1FE', '#1D5FBF'],
  green: ['#E6F5EC', colors.success],
  teal: ['#DFF4F1', '#0F6B62'],
  purple: ['#F1EAFE', '#6D3FC4'],
  pink: ['#F8E9FB', '#8B3A9E'],
  grey: ['#EEF0F2', colors.tertiaryText],
  orange: ['#FEF3E6', colors.warning],
  red: ['#FDECEC', colors.error],
} as const;

export type TagColor = keyof typeof tagColors | 'theme';

export function useTagColors(color: TagColor): readonly [background: string, text: string] {
  const { tint, primary } = usePalette();
  return color === 'theme' ? [tint, primary] : tagColors[color];
}

export function Tag({ text, color = 'grey' }: { text: string; color?: TagColor }) {
  const [background, textColor] = useTagColors(color);
  return (
    <View style={[styles.tag, { backgroundColor: background }]}>
      <Text style={[styles.tagText, { color: textColor }]}>{text}</Text>
    </View>
  );
}

/** A tinted box that highlights a hint or a status message. */
export function Notice({ children }: { children: ReactNode }) {
  const { tint } = usePalette();
  return (
    <View style={[styles.notice, { backgroundColor: tint }]}>
      {typeof children === 'string' ? <Text style={styles.noticeText}>{children}</Text> : children}
    </View>
  );
}

const styles = StyleSheet.create({
  scrollPage: { flexGrow: 1, paddingTop: 12, paddingHorizontal: 16, gap: 12 },
  overBand: { paddingTop: 4 },
  // The coloured background behind the top of the page. It extends far upwards, so that no gap appears when the page is
  // pulled down.
  band: {
    position: 'absolute',
    top: -600,
    left: 0,
    right: 0,
    height: 652,
    borderBottomLeftRadius: 14,
    borderBottomRightRadius: 14,
  },
  footer: {
    paddingTop: 8,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, paddingTop: 4 },
  noteText: { flexShrink: 1, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  card: { backgroundColor: colors.card, borderRadius: 12, padding: 16 },
  withoutPadding: { padding: 0 },
  cardContent: { padding: 16 },
  cardFooter: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 10,
    marginHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  tag: { borderRadius: 4, paddingHorizontal: 7, paddingVertical: 2 },
  tagText: { fontSize: 13, lineHeight: 18 },
  notice: { borderRadius: 12, padding: 14 },
  noticeText: { fontSize: 13, lineHeight: 20, color: colors.secondaryText },
});
