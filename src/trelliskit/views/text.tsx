import CircleX from 'lucide-react-native/icons/circle-x';
import {
  Text as NativeText,
  TextInput as NativeTextInput,
  Platform,
  StyleSheet,
  type TextInputProps,
  type TextProps,
} from 'react-native';
import { limitAddedText } from '../rules/text';
import { Pressable } from './pressable';
import { colors } from './theme';

// The device's font scaling is disabled, because the hospitals' layouts work only at their designed text sizes.
export const Text = ({ style, ...props }: TextProps) => (
  <NativeText allowFontScaling={false} {...props} style={[styles.text, style]} />
);

export const TextInput = ({ style, ...props }: TextInputProps) => (
  <NativeTextInput
    allowFontScaling={false}
    placeholderTextColor={colors.hint}
    {...props}
    {...(Platform.OS === 'ios' && iosLimitProps(props))}
    style={[styles.input, props.multiline && autoGrowStyle, style]}
  />
);

/**
 * Replaces an input's `maxLength` on iOS, where `maxLength` also counts the letters typed for a Chinese word and can
 * stop the user from finishing it. An input with a `keyboardType`, such as a number pad, keeps its `maxLength`.
 */
const iosLimitProps = ({
  maxLength,
  keyboardType,
  value = '',
  onChangeText,
}: TextInputProps): TextInputProps | undefined =>
  maxLength === undefined || keyboardType
    ? undefined
    : {
        maxLength: undefined,
        onChangeText: text => onChangeText?.(limitAddedText(text, value, maxLength)),
      };

export const ClearButton = ({ onPress }: { onPress(): void }) => (
  <Pressable onPress={onPress} hitSlop={12} accessibilityRole="button" accessibilityLabel="清除">
    <CircleX size={20} color={colors.card} fill={colors.arrow} />
  </Pressable>
);

/** A style that makes a multiline input grow with its content, which browsers don't do by default. */
const autoGrowStyle: object = { fieldSizing: 'content' };

const styles = StyleSheet.create({
  text: { fontSize: 15, color: colors.text },
  input: { fontSize: 16, color: colors.text, padding: 0, outlineWidth: 0 },
});
