import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import X from 'lucide-react-native/icons/x';
import { createContext, useCallback, useContext, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { platform } from '../device/platform';
import { useBackKey } from '../overlay/backKey';
import { useService } from '../service';
import { fitStatusBar } from '../service/front';
import { useLatest, useSubmit } from '../service/hooks';
import type { Icon } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, textOn, themedStyles } from '../views/theme';
import { type Navigation, type ScreenName, useLeave } from './navigation';

export interface HeaderContent {
  title?: string;
  /** A second line below the title, such as the patient's name. */
  subtitle?: string;
  /** The button on the right. If it has an icon, the text is used only as the accessibility label. */
  right?: readonly [text: string, press: () => void, icon?: Icon];
  /** Makes the right button's text bold. Set it if the button completes the screen's task, as "确定" (OK) does. */
  ends?: boolean;
  back?(): void;
  /** Replaces the back arrow with a cancel button or a close icon, for screens where going back abandons a task. */
  backAs?: 'cancel' | 'close';
  /** The header's background colour. Defaults to white. */
  background?: string;
}

interface ScreenHeader extends HeaderContent {
  /** Hides the header, for screens that render their own controls. */
  hidden?: boolean;
  /** The confirmation question shown when the user goes back, such as `UNSAVED`. Set it while input is unsaved. */
  loses?: string | false;
}

export const UNSAVED = '离开后，已填写的内容不会保留，确定离开吗？';
const MAYBE_SENT = '已填写的内容可能已经提交成功。如果没有成功，离开后需要重新填写，确定离开吗？';

/**
 * Provides a function that closes the service. The header calls the function with the current screen's name when the
 * user goes back from the service's first screen.
 */
export const Closing = createContext<(screen: ScreenName) => void>(() => {});

/**
 * Each screen's header content, by route key. The content is not stored in navigator options, because changing an
 * option re-renders the whole navigator.
 */
const useContents = create<Record<string, HeaderContent>>(() => ({}));

/**
 * Sets a screen's header. If a `back` function is given, the header's back button and the Android back key call that
 * function, and the swipe-back gesture is disabled.
 */
export function useHeader({
  title,
  subtitle,
  background,
  right,
  ends,
  back: ownBack,
  backAs,
  hidden = false,
  loses,
}: ScreenHeader) {
  const navigation = useNavigation<Navigation>();
  const { key, name } = useRoute();
  const leave = useLeave();
  const close = useContext(Closing);
  const service = useService();
  const leaveWritten = useSubmit(async () => {
    const title = service.unconfirmedScreens.has(key) ? MAYBE_SENT : loses;
    if (title && (await service.ask({ title, buttons: ['取消', '确定'] })) !== 1) return;
    if (ownBack) ownBack();
    else if (!leave()) close(name as ScreenName);
  });
  const back = loses ? leaveWritten : ownBack;
  const [action, pressed, icon] = right ?? [];
  const press = useLatest(() => pressed?.());
  const goBack = useLatest(() => back?.());
  const hasBack = !!back;
  useLayoutEffect(() => {
    const content: HeaderContent = {
      title,
      subtitle,
      background,
      backAs,
      ends,
      right: action === undefined ? undefined : [action, press, icon],
      back: hasBack ? goBack : undefined,
    };
    useContents.setState({ [key]: content });
  }, [key, title, subtitle, background, backAs, ends, action, icon, hasBack, press, goBack]);
  useLayoutEffect(() => () => useContents.setState(({ [key]: _, ...others }) => others, true), [key]);
  const usual = useRef(true);
  useLayoutEffect(() => {
    if (usual.current && !hidden && !hasBack) return;
    usual.current = false;
    navigation.setOptions({ headerShown: !hidden, gestureEnabled: !hasBack });
  }, [navigation, hasBack, hidden]);
  // A screen stays mounted while another screen covers it, so handle the back key only if this screen has focus.
  useBackKey(back && (() => navigation.isFocused() && back()));
  const isDark = !!background && textOn(background) !== colors.text;
  useFocusEffect(
    useCallback(() => {
      Object.assign(service, { screen: key, isDark });
      fitStatusBar();
    }, [service, key, isDark]),
  );
}

export function NavigatorHeader({ route, back, navigation }: NativeStackHeaderProps) {
  const close = useContext(Closing);
  const content = useContents(contents => contents[route.key]);
  const leave = back ? navigation.goBack : () => close(route.name as ScreenName);
  return <Header {...content} back={content?.back ?? leave} />;
}

export function Header({ title, subtitle, right, ends, back, backAs, background }: HeaderContent) {
  const { top } = useSafeAreaInsets();
  const themed = useHeaderStyles();
  const ink = background ? { color: textOn(background) } : undefined;
  const [action, press, Icon] = right ?? [];
  const words = Icon ? 0 : (action?.length ?? 0);
  // Make the areas on both sides of the title just wide enough for the buttons, so the title fits on a narrow phone.
  const side = { width: words > 4 ? 112 : words > 2 ? 84 : words || backAs ? 64 : 56 };
  return (
    <View style={[themed.bar, { paddingTop: top }, !!background && { backgroundColor: background }]}>
      <View style={themed.row}>
        <View style={side}>
          {backAs ? (
            <Pressable
              style={themed.action}
              onPress={back}
              accessibilityRole="button"
              accessibilityLabel="取消"
            >
              {backAs === 'close' ? (
                <X size={22} color={colors.text} />
              ) : (
                <Text style={themed.cancel}>取消</Text>
              )}
            </Pressable>
          ) : (
            <LeftBack onPress={back} tintColor={ink?.color} />
          )}
        </View>
        <View style={themed.middle}>
          <Text style={[themed.title, ink]} numberOfLines={1} accessibilityRole="header">
            {title}
          </Text>
          {!!subtitle && (
            <Text style={[themed.subtitle, ink]} numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </View>
        <View style={[side, themed.right]}>
          {action && (
            <Pressable
              style={themed.action}
              onPress={press}
              accessibilityRole="button"
              accessibilityLabel={action}
            >
              {Icon ? (
                <Icon size={22} color={ink?.color ?? themed.actionText.color} />
              ) : (
                <Text style={[themed.actionText, ends && themed.ends, ink]} numberOfLines={1}>
                  {action}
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
  if (!customBack) return <View style={[styles.back, platform === 'android' && styles.flush]}>{arrow}</View>;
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
  flush: { marginLeft: 0 },
});

const useHeaderStyles = themedStyles(({ ink, title }) => ({
  bar: { backgroundColor: colors.card },
  row: { height: 48, flexDirection: 'row', alignItems: 'center' },
  right: { alignItems: 'flex-end' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 17, fontWeight: 'bold', color: title },
  subtitle: { fontSize: 13, color: colors.third, marginTop: 1 },
  action: { minHeight: 44, paddingHorizontal: 16, justifyContent: 'center' },
  actionText: { fontSize: 16, color: ink },
  ends: { fontWeight: '600' },
  cancel: { fontSize: 16, color: colors.second },
}));
