import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps, View } from 'react-native';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface TruncatedTextProps extends Omit<TextProps, 'onLayout'> {
  /**
   * Called when the text is truncated, so that the parent can offer to expand the text. May be called more than once.
   */
  onMutiCallBack?(): void;
}

/** A paragraph limited to `numberOfLines` lines; 0 means no limit. */
export function MutiRowText({
  numberOfLines = 5,
  onMutiCallBack,
  style,
  children,
  ...rest
}: TruncatedTextProps) {
  // The text is first laid out in full, because its full height is needed to detect truncation.
  const [measuredText, setMeasuredText] = useState<{ text: unknown; height: number }>();
  const fullHeight = measuredText && measuredText.text === children ? measuredText.height : 0;
  const isLimited = fullHeight > 0 && numberOfLines > 0;
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    if (!isLimited) setMeasuredText({ text: children, height });
    else if (fullHeight > height) onMutiCallBack?.();
  };
  return (
    <Text
      {...rest}
      style={[styles.text, style]}
      numberOfLines={isLimited ? numberOfLines : undefined}
      onLayout={onLayout}
    >
      {children}
    </Text>
  );
}

interface ExpandableTextProps {
  /** The number of lines shown while the text is collapsed. */
  maxLines: number;
  /** Places the arrow beside the last line instead of below it. */
  hasInlineArrow?: boolean;
  children: string;
}

/** Text that is collapsed to `maxLines` lines. If the text is longer, an arrow lets the user expand it. */
export function ExpandableText({ maxLines, hasInlineArrow, children }: ExpandableTextProps) {
  const [isTruncated, setTruncated] = useState(false);
  const [isExpanded, setExpanded] = useState(false);
  const { primary } = usePalette();
  const Arrow = isExpanded ? ChevronUp : ChevronDown;
  return (
    <View style={hasInlineArrow && styles.textWithArrow}>
      <MutiRowText
        style={[styles.expandableText, hasInlineArrow && styles.fillRow]}
        numberOfLines={isExpanded ? 0 : maxLines}
        onMutiCallBack={() => setTruncated(true)}
      >
        {children}
      </MutiRowText>
      {isTruncated && (
        <Pressable
          style={[styles.arrow, hasInlineArrow && styles.arrowBeside]}
          onPress={() => setExpanded(!isExpanded)}
          accessibilityRole="button"
          accessibilityLabel={isExpanded ? '收起' : '展开'}
        >
          <Arrow size={22} color={primary} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 10, fontSize: 12, lineHeight: 18, color: 'rgba(68, 68, 68,1)' },
  textWithArrow: { flexDirection: 'row', alignItems: 'flex-end' },
  expandableText: { marginTop: 0, fontSize: 14, lineHeight: 22, color: colors.secondaryText },
  fillRow: { flex: 1 },
  arrow: { minHeight: 44, marginBottom: -12, alignItems: 'center', justifyContent: 'center' },
  arrowBeside: { width: 44, marginRight: -12, marginTop: -11, marginBottom: -11 },
});
