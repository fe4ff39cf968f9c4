import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps, View } from 'react-native';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface CutTextProps extends Omit<TextProps, 'onLayout'> {
  /** Called when lines are hidden, at times more than once: the owner can offer to show them. */
  onMutiCallBack?(): void;
}

/** A paragraph of at most some lines; 0 shows all of them. */
export function MutiRowText({ numberOfLines = 5, onMutiCallBack, style, children, ...rest }: CutTextProps) {
  // Only a text that was once laid out in full tells whether lines are hidden.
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
  /** How many are shown at first. */
  lines: number;
  /** The arrow stands behind the last line, not below it. */
  beside?: boolean;
  children: string;
}

/** A long text that opens; the arrow is there only when some of it is hidden. */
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
