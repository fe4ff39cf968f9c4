import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Inbox from 'lucide-react-native/icons/inbox';
import Plus from 'lucide-react-native/icons/plus';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { Children, type ComponentType, type ReactElement, type ReactNode, useEffect, useState } from 'react';
import {
  ActivityIndicator,
  Pressable,
  ScrollView,
  type ScrollViewProps,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from '../device/platform';
import { type Failure, reasonOf } from '../request';
import type { Load } from '../screens/data';
import { variables } from '../session';
import { Text } from './text';
import { colors, palette, themedStyles } from './theme';

type Icon = ComponentType<{ size: number; color: string; strokeWidth?: number }>;

interface ButtonProps {
  text: string;
  press(): void;
  /** The next step of a screen is filled, at most one; a chosen road is outlined in the edition's colour. */
  kind?: 'main' | 'chosen' | 'plain';
  /** At the foot of a form. */
  wide?: boolean;
  /** Among four in a row. */
  tight?: boolean;
  disabled?: boolean;
}

export function Button({ text, press, kind = 'plain', wide, tight, disabled }: ButtonProps) {
  const look = buttonLook();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={wide ? 0 : 4}
      onPress={() => void press()}
      style={({ pressed }) => [
        look.button,
        wide && look.wide,
        tight && look.tight,
        look[kind],
        pressed && look.pressed,
        disabled && look.disabled,
      ]}
    >
      <Text style={[look.text, wide && look.wideText, look[`${kind}Text`]]} numberOfLines={1}>
        {text}
      </Text>
    </Pressable>
  );
}

/** Answers side by side, of one width. */
export const ButtonRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.buttonRow}>
    {Children.map(children, button => (
      <View style={styles.share}>{button}</View>
    ))}
  </View>
);

interface AddButtonProps {
  text: string;
  press(): void;
  icon?: Icon;
}

/** Offers to make something new, where a list ends. */
export function AddButton({ text, press, icon: Icon = Plus }: AddButtonProps) {
  const look = buttonLook();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={press}
      style={({ pressed }) => [look.add, pressed && look.pressed]}
    >
      <Icon size={20} color={palette().ink} />
      <Text style={look.addText}>{text}</Text>
    </Pressable>
  );
}

/** A screen of cards that scrolls, and ends above the device's own buttons. */
export function ScrollPage(props: ScrollViewProps) {
  const { bottom } = useSafeAreaInsets();
  const buttons = platform === 'android' ? Number(variables.navBarHeight) || 0 : 0;
  const paddingBottom = 24 + Math.max(bottom, buttons);
  return <ScrollView {...props} contentContainerStyle={[styles.scrollPage, { paddingBottom }]} />;
}

export const Card = ({ style, ...props }: ViewProps) => <View {...props} style={[styles.card, style]} />;

const tags = {
  blue: ['#E8F1FE', '#1D5FBF'],
  green: ['#E6F5EC', '#1B7F4B'],
  purple: ['#F1EAFE', '#6D3FC4'],
  grey: ['#EEF0F2', '#5B6470'],
  orange: ['#FEF3E6', '#B45309'],
  red: ['#FDECEC', '#C8201D'],
} as const;

export function Tag({ text, color = 'grey' }: { text: string; color?: keyof typeof tags | 'theme' }) {
  const { tint, ink } = palette();
  const [ground, words] = color === 'theme' ? [tint, ink] : tags[color];
  return (
    <View style={[styles.tag, { backgroundColor: ground }]}>
      <Text style={[styles.tagText, { color: words }]}>{text}</Text>
    </View>
  );
}

/** A tinted box that tells something worth knowing before the content. */
export function Notice({ children }: { children: ReactNode }) {
  const { tint } = palette();
  return (
    <View style={[styles.notice, { backgroundColor: tint }]}>
      {typeof children === 'string' ? <Text style={styles.noticeText}>{children}</Text> : children}
    </View>
  );
}

interface StateViewProps {
  icon: Icon;
  title: string;
  text?: string;
  action?: ReactElement;
}

/** Says in the middle of a screen why there is no content, and what to do next. */
export function StateView({ icon: Icon, title, text, action }: StateViewProps) {
  const { tint, ink } = palette();
  return (
    <View style={styles.state}>
      <View style={[styles.stateIcon, { backgroundColor: tint }]}>
        <Icon size={38} color={ink} strokeWidth={1.6} />
      </View>
      <Text style={styles.stateTitle}>{title}</Text>
      {!!text && <Text style={styles.stateText}>{text}</Text>}
      {action && <View style={styles.stateAction}>{action}</View>}
    </View>
  );
}

export const EmptyView = ({ title = '暂无数据', ...rest }: Partial<StateViewProps>) => (
  <StateView icon={Inbox} title={title} {...rest} />
);

export function FailedView({ failed, retry }: { failed: Failure; retry(): void }) {
  const answered = failed.code !== '';
  return (
    <StateView
      icon={answered ? CircleAlert : WifiOff}
      title={reasonOf(failed)}
      text={answered ? undefined : '请检查网络后再试一次'}
      action={<Button text="重新加载" kind="main" press={retry} />}
    />
  );
}

/**
 * A page that waits for its first data; the header stays, so the user can leave. What comes at once comes without
 * a flicker of the spinner.
 */
export function LoadingCanBack() {
  const [slow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setSlow, 200, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={styles.waiting} accessibilityLabel="正在加载">
      {slow && <ActivityIndicator color={colors.hint} />}
    </View>
  );
}

/** The states of a load in one place: waiting, failed with a way to retry, or its content, which a failure leaves. */
export function Loaded<T>({ load, children }: { load: Load<T>; children(data: T): ReactElement }) {
  const { data, failed, loading, reload } = load;
  if (data !== undefined)
    return (
      <>
        {failed && (
          <View style={styles.stale}>
            <Text style={styles.staleText} accessibilityRole="alert">
              {reasonOf(failed)}
            </Text>
            <Button text="重新加载" press={reload} disabled={loading} />
          </View>
        )}
        {children(data)}
      </>
    );
  if (loading) return <LoadingCanBack />;
  if (failed) return <FailedView failed={failed} retry={reload} />;
  return <EmptyView />;
}

const styles = StyleSheet.create({
  scrollPage: { flexGrow: 1, padding: 16, gap: 12 },
  card: { backgroundColor: colors.card, borderRadius: 12, padding: 16 },
  buttonRow: { flexDirection: 'row', gap: 12 },
  share: { flex: 1 },
  tag: { borderRadius: 4, paddingHorizontal: 7, paddingVertical: 2 },
  tagText: { fontSize: 12, lineHeight: 17 },
  notice: { borderRadius: 12, padding: 14 },
  noticeText: { fontSize: 13, lineHeight: 20, color: colors.second },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.page },
  stale: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: tags.orange[0],
  },
  staleText: { flex: 1, fontSize: 14, lineHeight: 20, color: tags.orange[1] },
  state: { alignItems: 'center', paddingHorizontal: 32, paddingVertical: 64 },
  stateIcon: { width: 88, height: 88, borderRadius: 44, alignItems: 'center', justifyContent: 'center' },
  stateTitle: { marginTop: 20, fontSize: 16, fontWeight: '600', textAlign: 'center', lineHeight: 24 },
  stateText: { marginTop: 6, fontSize: 14, lineHeight: 21, color: colors.third, textAlign: 'center' },
  stateAction: { marginTop: 24 },
});

const buttonLook = themedStyles(({ main, onMain, ink }) => ({
  button: {
    height: 36,
    minWidth: 64,
    paddingHorizontal: 15,
    borderRadius: 18,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  wide: { height: 48, borderRadius: 24, alignSelf: 'stretch' },
  tight: { minWidth: 48, paddingHorizontal: 9 },
  plain: { borderColor: colors.border, backgroundColor: colors.card },
  chosen: { borderColor: ink, backgroundColor: colors.card },
  main: { borderColor: main, backgroundColor: main },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
  text: { fontSize: 14 },
  wideText: { fontSize: 17, fontWeight: '600' },
  plainText: { color: colors.text },
  chosenText: { color: ink, fontWeight: '500' },
  mainText: { color: onMain, fontWeight: '600' },
  add: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ink,
    backgroundColor: colors.card,
  },
  addText: { fontSize: 16, fontWeight: '600', color: ink },
}));
