import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Inbox from 'lucide-react-native/icons/inbox';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { type ReactElement, type ReactNode, useContext } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { type Failure, reasonOf } from '../request';
import { momentOf, momentText } from '../rules/dates';
import { LONG_WAIT, useWaited } from '../service/hooks';
import { Button, type Icon, PaddedContext, tagColors } from '../views';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import type { Load } from './load';

interface StateViewProps {
  icon: Icon;
  title: string;
  text?: string;
  action?: ReactElement;
}

/** A centred message that explains why a screen has no content, with an optional action. */
export function StateView({ icon: Icon, title, text, action }: StateViewProps) {
  const { tint, ink } = usePalette();
  const isRoomy = useContext(PaddedContext);
  return (
    <View style={[styles.state, !isRoomy && styles.apart]}>
      <View style={[styles.stateIcon, { backgroundColor: tint }]}>
        <Icon size={44} color={ink} strokeWidth={1.6} />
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

interface FailedViewProps {
  failed: Failure;
  /** Retries the load. Omit it when a retry can't help. */
  retry?(): void;
  /** An extra button that offers an alternative to retrying. */
  other?: ReactElement;
}

export function FailedView({ failed, retry, other }: FailedViewProps) {
  const answered = failed.code !== '';
  return (
    <StateView
      icon={answered ? CircleAlert : WifiOff}
      title={reasonOf(failed)}
      text={answered ? undefined : '请检查网络后再试一次'}
      action={
        (retry || other) && (
          <View style={styles.ways}>
            {retry && <Button text="重新加载" kind="main" press={retry} />}
            {other}
          </View>
        )
      }
    />
  );
}

/**
 * Shows that content is loading. The view doesn't cover the header, so the user can still go back. The spinner is
 * delayed to avoid flicker on fast responses. A "slow network" message appears after a long wait.
 */
export function LoadingCanBack() {
  const slow = useWaited(200);
  const long = useWaited(LONG_WAIT);
  return (
    <View style={styles.waiting}>
      <ActivityIndicator color={colors.hint} animating={slow} accessibilityLabel="正在加载" />
      {long && (
        <Text style={styles.stateText} accessibilityLiveRegion="polite">
          网络较慢，请稍候
        </Text>
      )}
    </View>
  );
}

interface StaleNoteProps {
  failed: Failure;
  retry(): void;
  loading?: boolean;
  /** When the displayed data was received. */
  came?: Date;
}

/** An error banner with a retry button. Use it when a load has failed but the screen still has content to show. */
export function StaleNote({ failed, retry, loading, came }: StaleNoteProps) {
  const isRoomy = useContext(PaddedContext);
  return (
    <View style={[styles.stale, isRoomy && styles.round]}>
      <View style={styles.staleWords}>
        <Text style={styles.staleText} accessibilityRole="alert">
          {reasonOf(failed)}
        </Text>
        {came && (
          <Text style={styles.staleText}>{`以下内容更新于 ${momentText(momentOf(came)).slice(5)}`}</Text>
        )}
      </View>
      <Button text="重新加载" press={retry} disabled={loading} />
    </View>
  );
}

interface LoadedProps<T> {
  load: Load<T>;
  children(data: T): ReactNode;
  /** The element shown when the response has no data or an empty list. */
  empty?: ReactElement;
  /** What the user can do without the data, shown below the error message if the platform refuses to return it. */
  refused?: ReactElement;
}

/**
 * Shows a spinner, an error with a retry button, an empty view or the content, depending on the state of `load`. If a
 * reload fails, the earlier content stays visible below an error banner.
 */
export function Loaded<T>({ load, children, empty, refused }: LoadedProps<T>) {
  const { data, came, failed, loading, stale, reload } = load;
  // While an empty list is waiting to be reloaded, show the spinner instead of `empty`, because the reload may add
  // rows.
  const none = stale && !failed ? <LoadingCanBack /> : empty;
  if (data !== undefined)
    return (
      <>
        {failed && <StaleNote failed={failed} retry={reload} loading={loading} came={came} />}
        {empty && Array.isArray(data) && !data.length ? none : children(data)}
      </>
    );
  if (refused && failed?.code)
    return (
      <>
        <StaleNote failed={failed} retry={reload} loading={loading} />
        {refused}
      </>
    );
  if (loading) return <LoadingCanBack />;
  if (failed) return <FailedView failed={failed} retry={reload} />;
  return empty ?? <EmptyView />;
}

const styles = StyleSheet.create({
  waiting: {
    flex: 1,
    minHeight: 120,
    gap: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  stale: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: tagColors.orange[0],
  },
  round: { borderRadius: 12 },
  staleWords: { flex: 1 },
  staleText: { fontSize: 14, lineHeight: 20, color: tagColors.orange[1] },
  state: {
    alignItems: 'center',
    paddingHorizontal: 24,
    paddingVertical: 44,
    borderRadius: 12,
    backgroundColor: colors.card,
  },
  apart: { marginTop: 12, marginHorizontal: 16 },
  stateIcon: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  // `maxWidth` makes a long word wrap instead of overflowing the card.
  stateTitle: {
    maxWidth: '100%',
    marginTop: 16,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    lineHeight: 24,
  },
  stateText: {
    maxWidth: '100%',
    marginTop: 2,
    fontSize: 14,
    lineHeight: 21,
    color: colors.third,
    textAlign: 'center',
  },
  stateAction: { marginTop: 24 },
  ways: { gap: 12 },
});
