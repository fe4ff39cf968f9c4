import {
  Pressable as NativePressable,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

interface Props extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
}

/** A `Pressable` that dims while pressed. The dimming shows that the press was received, so users don't press again. */
export const Pressable = ({ style, ...props }: Props) => (
  <NativePressable {...props} style={({ pressed }) => [style, pressed && pressedStyle]} />
);

/**
 * A pressable that does not dim while pressed. Use it for surfaces that aren't buttons, such as a panel or backdrop.
 */
export const TouchCatcher = NativePressable;

const pressedStyle = { opacity: 0.6 };
