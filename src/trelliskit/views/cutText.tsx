import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, type TextProps } from 'react-native';
import { Text } from './text';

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

const styles = StyleSheet.create({
  text: { marginTop: 10, fontSize: 12, lineHeight: 18, color: 'rgba(68, 68, 68,1)' },
});
