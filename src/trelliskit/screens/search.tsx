import Search from 'lucide-react-native/icons/search';
import { useState } from 'react';
import { Keyboard, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hasEmoji } from '../rules/text';
import { useService } from '../service';
import { Pressable } from '../views/pressable';
import { ClearButton, Text, TextInput } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { LeftBack, useHeader } from './header';
import { useCloseScreen } from './navigation';

interface SearchButtonProps {
  placeholder: string;
  onPress(): void;
  /** Set this prop when the button is on a white card instead of the page background. */
  isOnCard?: boolean;
}

/** A button that looks like a search field and opens the search screen. */
export const SearchButton = ({ placeholder, onPress, isOnCard }: SearchButtonProps) => (
  <Pressable
    style={[styles.field, isOnCard ? styles.fieldOnCard : styles.fieldOnPage]}
    onPress={onPress}
    accessibilityRole="button"
  >
    <Search size={18} color={colors.hint} />
    <Text style={styles.placeholder} numberOfLines={1}>
      {placeholder}
    </Text>
  </Pressable>
);

interface SearchFieldProps {
  placeholder: string;
  value: string;
  onChange(text: string): void;
  /** Called when the keyboard's search key is pressed. */
  onSearch?(): void;
  autoFocus?: boolean;
  /** Called when the clear button is pressed. Without this prop, the field has no clear button. */
  onClear?(): void;
  /** Set this prop when the field is on a white card instead of the page background. */
  isOnCard?: boolean;
  /** The toast shown when the user types an emoji, which the field then rejects. Pass "" to accept emoji. */
  emojiMessage?: string;
}

export function SearchField({
  placeholder,
  value,
  onChange,
  onSearch,
  autoFocus,
  onClear,
  isOnCard,
  emojiMessage = '搜索内容不能包含表情符',
}: SearchFieldProps) {
  const { toast } = useService();
  const isNarrow = useWindowDimensions().width < 360;
  return (
    <View style={[styles.field, isOnCard && styles.fieldOnCard]}>
      <Search size={18} color={colors.hint} />
      <TextInput
        // The font must not depend on `value`: on iOS, a change while the user types would end the input of a Chinese word.
        style={[styles.input, isNarrow && placeholder.length > 10 && styles.smallInput]}
        value={value}
        onChangeText={text => (emojiMessage && hasEmoji(text.trim()) ? toast(emojiMessage) : onChange(text))}
        onSubmitEditing={onSearch}
        autoFocus={autoFocus}
        autoCorrect={false}
        returnKeyType={onSearch ? 'search' : 'done'}
        placeholder={placeholder}
        accessibilityLabel={placeholder}
      />
      {!!onClear && !!value && <ClearButton onPress={onClear} />}
    </View>
  );
}

interface SearchHeaderProps extends Pick<SearchFieldProps, 'placeholder' | 'emojiMessage'> {
  /** Called with the untrimmed text when the user submits the search. */
  onSearch?(text: string): void;
  /** If true, only the search button submits the search. The keyboard's return key just closes the keyboard. */
  ignoresReturnKey?: boolean;
  /** Called whenever the text changes. Use it for searches that need no submit button. */
  onChange?(text: string): void;
  /** Called after the clear button empties the field. The button is available if `onClear` or `onChange` is set. */
  onClear?(): void;
}

/** A search bar that replaces the header of a search screen. */
export function SearchHeader({
  placeholder,
  emojiMessage,
  onSearch,
  ignoresReturnKey,
  onChange,
  onClear = onChange && (() => {}),
}: SearchHeaderProps) {
  const { top } = useSafeAreaInsets();
  const { primary } = usePalette();
  const closeScreen = useCloseScreen();
  const [text, setText] = useState('');
  useHeader({ hidden: true });
  const submit = () => {
    Keyboard.dismiss();
    onSearch?.(text);
  };
  const changeText = (newText: string) => {
    setText(newText);
    onChange?.(newText);
  };
  const clear = () => {
    changeText('');
    onClear?.();
  };
  return (
    <View style={[styles.header, { paddingTop: top }]}>
      <View style={styles.backButton}>
        <LeftBack onPress={() => closeScreen()} />
      </View>
      <View style={styles.fieldArea}>
        <SearchField
          placeholder={placeholder}
          emojiMessage={emojiMessage}
          value={text}
          onChange={changeText}
          onSearch={ignoresReturnKey ? undefined : submit}
          autoFocus={!!onSearch}
          onClear={onClear && clear}
        />
      </View>
      {onSearch ? (
        <Pressable style={styles.submit} onPress={submit} accessibilityRole="button">
          <Text style={[styles.submitText, { color: primary }]}>搜索</Text>
        </Pressable>
      ) : (
        <View style={styles.rightSpace} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  fieldOnPage: { borderColor: colors.card },
  fieldOnCard: { borderColor: colors.page, backgroundColor: colors.page },
  placeholder: { flex: 1, fontSize: 15, color: colors.hint },
  input: { flex: 1, minWidth: 0, height: 38, fontSize: 15 },
  smallInput: { fontSize: 13, letterSpacing: -0.5 }, // fits a 12-character placeholder on a narrow phone
  header: { flexDirection: 'row', alignItems: 'center', backgroundColor: colors.page },
  backButton: { width: 40 },
  fieldArea: { flex: 1 },
  submit: { height: 52, paddingHorizontal: 16, justifyContent: 'center' },
  rightSpace: { width: 16, height: 52 },
  submitText: { fontSize: 16, fontWeight: '600' },
});
