import type { ReactNode } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { keyboardScrollProps } from '../device/focus';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';

export interface DialogProps {
  title?: string;
  text?: ReactNode;
  buttons?: readonly string[];
  titleColor?: string;
  textColor?: string;
  /** The colours of the button labels, by button index. */
  captionColors?: readonly string[];
  onPress(index: number): void;
}

export function Dialog({ title, text, buttons = ['取消', '确定'], onPress, ...textColors }: DialogProps) {
  const { titleColor, textColor, captionColors } = textColors;
  const themed = useDialogStyles();
  const { height } = useWindowDimensions();
  const isStacked = buttons.length > 2 || buttons.some(caption => caption.length > 7);
  return (
    <View style={themed.card} accessibilityRole="alert">
      <ScrollView
        {...keyboardScrollProps}
        style={[themed.scrollView, { maxHeight: height * 0.6 }]}
        contentContainerStyle={themed.content}
      >
        {!!title && <Text style={[themed.title, !!titleColor && { color: titleColor }]}>{title}</Text>}
        {typeof text === 'string' ? (
          <Text
            style={[themed.text, text.length > 60 && themed.longText, !!textColor && { color: textColor }]}
          >
            {text}
          </Text>
        ) : (
          text
        )}
      </ScrollView>
      <View style={[themed.buttons, isStacked && themed.stackedButtons]}>
        {buttons.map((caption, index) => (
          <Pressable
            key={caption}
            accessibilityRole="button"
            style={[
              isStacked ? themed.stackedButton : themed.button,
              index > 0 && (isStacked ? themed.dividerBelow : themed.dividerLeft),
            ]}
            onPress={() => onPress(index)}
          >
            <Text
              style={[
                themed.caption,
                index === buttons.length - 1 && themed.primaryCaption,
                !!captionColors?.[index] && { color: captionColors[index] },
              ]}
            >
              {caption}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const useDialogStyles = themedStyles(({ primary }) => ({
  card: { width: 295, borderRadius: 14, backgroundColor: colors.card, overflow: 'hidden' },
  scrollView: { flexGrow: 0 },
  content: { padding: 24, paddingBottom: 20, gap: 10 },
  title: { fontSize: 18, fontWeight: '600', textAlign: 'center' },
  text: { lineHeight: 23, color: colors.secondaryText, textAlign: 'center' },
  longText: { textAlign: 'left' },
  buttons: { flexDirection: 'row', borderTopWidth: 1, borderColor: colors.line },
  button: { flex: 1, minHeight: 48, padding: 8, alignItems: 'center', justifyContent: 'center' },
  // Stacked buttons are shown in reverse order, so that the first button (usually cancel) is at the bottom.
  stackedButtons: { flexDirection: 'column-reverse' },
  stackedButton: { minHeight: 48, padding: 8, alignItems: 'center', justifyContent: 'center' },
  dividerBelow: { borderBottomWidth: 1, borderColor: colors.line },
  dividerLeft: { borderLeftWidth: 1, borderColor: colors.line },
  caption: { fontSize: 17 },
  primaryCaption: { fontWeight: '600', color: primary },
}));
