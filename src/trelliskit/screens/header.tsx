import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import X from 'lucide-react-native/icons/x';
import { createContext, useCallback, useContext, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { deviceOS } from '../device/platform';
import { useBackKey } from '../overlay/backKey';
import { useService } from '../service';
import { useLatestCallback, useSubmit } from '../service/hooks';
import { updateStatusBar } from '../service/serviceStack';
import type { Icon } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, textColorOn, themedStyles } from '../views/theme';
import { type Navigation, type ScreenName, useCloseScreen } from './navigation';

export interface HeaderContent {
  title?: string;
  /** A second line below the title, such as the patient's name. */
  subtitle?: string;
  /** The button on the right. If it has an icon, the text is used only as the accessibility label. */
  rightButton?: readonly [text: string, onPress: () => void, icon?: Icon];
  /** Makes the right button's text bold. Set it if the button completes the screen's task, as "确定" (OK) does. */
  isRightButtonBold?: boolean;
  onBack?(): void;
  /** Replaces the back arrow with a cancel button or a close icon, for screens where going back abandons a task. */
  backStyle?: 'cancel' | 'close';
  /** The header's background colour. Defaults to white. */
  background?: string;
}

interface HeaderOptions extends HeaderContent {
  /** Hides the header, for screens that render their own controls. */
  hidden?: boolean;
  /**
   * The confirmation question shown when the user goes back, such as `UNSAVED_WARNING`. Set it while input is unsaved.
   */
  leaveWarning?: string | false;
}

export const UNSAVED_WARNING = '离开后，已填写的内容不会保留，确定离开吗？';
const MAYBE_SAVED_WARNING = '已填写的内容可能已经提交成功。如果没有成功，离开后需要重新填写，确定离开吗？';

/**
 * Provides a function that closes the service. The header calls the function with the current screen's name when the
 * user goes back from the service's first screen.
 */
export const CloseServiceContext = createContext<(screen: ScreenName) => void>(() => {});

/**
 * Each screen's header content, by route key. The content is not stored in navigator options, because changing an
 * option re-renders the whole navigator.
 */
const useHeaderStore = create<Record<string, HeaderContent>>(() => ({}));

/**
 * Sets a screen's header. If `onBack` is given, the header's back button and the Android back key call that function,
 * and the swipe-back gesture is disabled.
 */
export function useHeader({
  title,
  subtitle,
  background,
  rightButton,
  isRightButtonBold,
  onBack: customBackHandler,
  backStyle,
  hidden = false,
  leaveWarning,
}: HeaderOptions) {
  const navigation = useNavigation<Navigation>();
  const { key, name } = useRoute();
  const closeScreen = useCloseScreen();
  const closeService = useContext(CloseServiceContext);
  const service = useService();
  const confirmAndLeave = useSubmit(async () => {
    const question = service.unconfirmedRouteKeys.has(key) ? MAYBE_SAVED_WARNING : leaveWarning;
    if (question && (await service.showDialog({ title: question, buttons: ['取消', '确定'] })) !== 1) return;
    if (customBackHandler) customBackHandler();
    else if (!closeScreen()) closeService(name as ScreenName);
  });
  const handleBack = leaveWarning ? confirmAndLeave : customBackHandler;
  const [buttonText, onPressButton, icon] = rightButton ?? [];
  const pressButton = useLatestCallback(() => onPressButton?.());
  const runBack = useLatestCallback(() => handleBack?.());
  const hasBackHandler = !!handleBack;
  useLayoutEffect(() => {
    const content: HeaderContent = {
      title,
      subtitle,
      background,
      backStyle,
      isRightButtonBold,
      rightButton: buttonText === undefined ? undefined : [buttonText, pressButton, icon],
      onBack: hasBackHandler ? runBack : undefined,
    };
    useHeaderStore.setState({ [key]: content });
  }, [
    key,
    title,
    subtitle,
    background,
    backStyle,
    isRightButtonBold,
    buttonText,
    icon,
    hasBackHandler,
    pressButton,
    runBack,
  ]);
  useLayoutEffect(
    () => () => {
      useHeaderStore.setState(({ [key]: _, ...others }) => others, true);
      // `send` sets `onLoadSuccess` when it opens a list in which the user can check whether a submission was saved.
      // This screen may be that list. Once the list is closed, a load on another screen must not count as a check.
      service.onLoadSuccess = undefined;
    },
    [service, key],
  );
  const hasDefaultOptions = useRef(true);
  useLayoutEffect(() => {
    if (hasDefaultOptions.current && !hidden && !hasBackHandler) return;
    hasDefaultOptions.current = false;
    navigation.setOptions({ headerShown: !hidden, gestureEnabled: !hasBackHandler });
  }, [navigation, hasBackHandler, hidden]);
  // A screen stays mounted while another screen covers it, so handle the back key only if this screen has focus.
  useBackKey(handleBack && (() => navigation.isFocused() && handleBack()));
  const hasDarkHeader = !!background && textColorOn(background) !== colors.text;
  useFocusEffect(
    useCallback(() => {
      Object.assign(service, { focusedRouteKey: key, hasDarkHeader });
      updateStatusBar();
    }, [service, key, hasDarkHeader]),
  );
}

export function NavigatorHeader({ route, back, navigation }: NativeStackHeaderProps) {
  const closeService = useContext(CloseServiceContext);
  const content = useHeaderStore(contents => contents[route.key]);
  const goBack = back ? navigation.goBack : () => closeService(route.name as ScreenName);
  return <Header {...content} onBack={content?.onBack ?? goBack} />;
}

/**
 * Returns the width of the areas on both sides of the title. They are just wide enough for the buttons, so that the
 * title fits on a narrow phone.
 */
function sideWidthFor(textLength: number, hasBackStyle: boolean): number {
  if (textLength > 4) return 112;
  if (textLength > 2) return 84;
  return textLength || hasBackStyle ? 64 : 56;
}

export function Header({
  title,
  subtitle,
  rightButton,
  isRightButtonBold,
  onBack,
  backStyle,
  background,
}: HeaderContent) {
  const { top } = useSafeAreaInsets();
  const themed = useHeaderStyles();
  const textColorStyle = background ? { color: textColorOn(background) } : undefined;
  const [buttonText, onPressButton, Icon] = rightButton ?? [];
  const textLength = Icon ? 0 : (buttonText?.length ?? 0);
  const sideStyle = { width: sideWidthFor(textLength, !!backStyle) };
  return (
    <View style={[themed.bar, { paddingTop: top }, !!background && { backgroundColor: background }]}>
      <View style={themed.row}>
        <View style={sideStyle}>
          {backStyle ? (
            <Pressable
              style={themed.button}
              onPress={onBack}
              accessibilityRole="button"
              accessibilityLabel="取消"
            >
              {backStyle === 'close' ? (
                <X size={22} color={colors.text} />
              ) : (
                <Text style={themed.cancelText}>取消</Text>
              )}
            </Pressable>
          ) : (
            <LeftBack onPress={onBack} tintColor={textColorStyle?.color} />
          )}
        </View>
        <View style={themed.titleArea}>
          <Text style={[themed.title, textColorStyle]} numberOfLines={1} accessibilityRole="header">
            {title}
          </Text>
          {!!subtitle && (
            <Text style={[themed.subtitle, textColorStyle]} numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </View>
        <View style={[sideStyle, themed.rightSide]}>
          {buttonText && (
            <Pressable
              style={themed.button}
              onPress={onPressButton}
              accessibilityRole="button"
              accessibilityLabel={buttonText}
            >
              {Icon ? (
                <Icon size={22} color={textColorStyle?.color ?? themed.buttonText.color} />
              ) : (
                <Text
                  style={[themed.buttonText, isRightButtonBold && themed.boldText, textColorStyle]}
                  numberOfLines={1}
                >
                  {buttonText}
                </Text>
              )}
            </Pressable>
          )}
        </View>
      </View>
    </View>
  );
}

interface LeftBackProps {
  /** Set this prop to false if the parent is already a button. The arrow is then not pressable itself. */
  customBack?: boolean;
  onPress?(): void;
  tintColor?: string;
}

export function LeftBack({ customBack = true, onPress, tintColor = '#333333' }: LeftBackProps) {
  const arrow = <ChevronLeft size={26} color={tintColor} strokeWidth={2} />;
  if (!customBack)
    return <View style={[styles.back, deviceOS === 'android' && styles.withoutMargin]}>{arrow}</View>;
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
  withoutMargin: { marginLeft: 0 },
});

const useHeaderStyles = themedStyles(({ primary, headerTitleColor }) => ({
  bar: { backgroundColor: colors.card },
  row: { height: 48, flexDirection: 'row', alignItems: 'center' },
  rightSide: { alignItems: 'flex-end' },
  titleArea: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 17, fontWeight: 'bold', color: headerTitleColor },
  subtitle: { fontSize: 13, color: colors.tertiaryText, marginTop: 1 },
  button: { minHeight: 44, paddingHorizontal: 16, justifyContent: 'center' },
  buttonText: { fontSize: 16, color: primary },
  boldText: { fontWeight: '600' },
  cancelText: { fontSize: 16, color: colors.secondaryText },
}));
