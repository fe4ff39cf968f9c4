import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps, View } from 'react-native';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface CutTextProps extends Omit<TextProps, 'onLayout'> {
  /**
   * Called when the text is truncated, so that the parent can offer to expand the text. May be called more than once.
   */
  onMutiCallBack?(): void;
}

/** A paragraph limited to `numberOfLines` lines; 0 means no limit. */
export function MutiRowText({ numberOfLines = 5, onMutiCallBack, style, children, ...rest }: CutTextProps) {
  // The text is first laid out in full, because its full height is needed to detect truncation.
  const [whole, setWhole] = useState<{ text: unknown; height: number }>();
  const full = whole && whole.text === children ? whole.height : 0;
  const limited = full > 0 && numberOfLines > 0;
  const laidOut = ({ nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    if (!limited) setWhole({ text: children, height });
    else if (full > height) onMutiCallBack?.();
  };
  return (
    <Text
      {...rest}
      style={[styles.text, style]}
      numberOfLines={limited ? numberOfLines : undefined}
      onLayout={laidOut}
    >
      {children}
    </Text>
  );
}

interface LongTextProps {
  /** The number of lines shown while the text is collapsed. */
  lines: number;
  /** Places the arrow beside the last line instead of below it. */
  beside?: boolean;
  children: string;
}

/** Text that is collapsed to `lines` lines. If the text is longer, an arrow lets the user expand it. */
export function LongText({ lines, beside, children }: LongTextProps) {
  const [cut, setCut] = useState(false);
  const [open, setOpen] = useState(false);
  const { ink } = usePalette();
  const Arrow = open ? ChevronUp : ChevronDown;
  return (
    <View style={beside && styles.beside}>
      <MutiRowText
        style={[styles.long, beside && styles.wide]}
        numberOfLines={open ? 0 : lines}
        onMutiCallBack={() => setCut(true)}
      >
        {children}
      </MutiRowText>
      {cut && (
        <Pressable
          style={[styles.arrow, beside && styles.corner]}
          onPress={() => setOpen(!open)}
          accessibilityRole="button"
          accessibilityLabel={open ? '收起' : '展开'}
        >
          <Arrow size={22} color={ink} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 10, fontSize: 12, lineHeight: 18, color: 'rgba(68, 68, 68,1)' },
  beside: { flexDirection: 'row', alignItems: 'flex-end' },
  long: { marginTop: 0, fontSize: 14, lineHeight: 22, color: colors.second },
  wide: { flex: 1 },
  arrow: { minHeight: 44, marginBottom: -12, alignItems: 'center', justifyContent: 'center' },
  corner: { width: 44, marginRight: -12, marginTop: -11, marginBottom: -11 },
});
