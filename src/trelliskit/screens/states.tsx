import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Inbox from 'lucide-react-native/icons/inbox';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { type ReactElement, type ReactNode, useContext } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { errorMessageOf, type Failure } from '../request';
import { dateTimeOf, dateTimeText } from '../rules/dates';
import { LONG_WAIT, useHasElapsed } from '../service/hooks';
import { Button, type Icon, PaddedContext, tagColors } from '../views';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import type { Load } from './load';

interface MessageViewProps {
  icon: Icon;
  title: string;
  text?: string;
  action?: ReactElement;
}

/** A centred message that explains why a screen has no content, with an optional action. */
export function MessageView({ icon: Icon, title, text, action }: MessageViewProps) {
  const { tint, primary } = usePalette();
  const isPadded = useContext(PaddedContext);
  return (
    <View style={[styles.message, !isPadded && styles.separateMessage]}>
      <View style={[styles.messageIcon, { backgroundColor: tint }]}>
        <Icon size={44} color={primary} strokeWidth={1.6} />
      </View>
      {/* An error message from the platform can be very long. The limit keeps the button below it on the screen. */}
      <Text style={styles.messageTitle} numberOfLines={8}>
        {title}
      </Text>
      {!!text && <Text style={styles.messageText}>{text}</Text>}
      {action && <View style={styles.messageAction}>{action}</View>}
    </View>
  );
}

export const EmptyView = ({ title = '暂无数据', ...rest }: Partial<MessageViewProps>) => (
  <MessageView icon={Inbox} title={title} {...rest} />
);

interface ErrorViewProps {
  failure: Failure;
  /** Retries the load. Omit it when a retry can't help. */
  onRetry?(): void;
  /** An extra button that offers an alternative to retrying. */
  extraAction?: ReactElement;
}

export function ErrorView({ failure, onRetry, extraAction }: ErrorViewProps) {
  const hasResponse = failure.code !== '';
  return (
    <MessageView
      icon={hasResponse ? CircleAlert : WifiOff}
      title={errorMessageOf(failure)}
      text={hasResponse ? undefined : '请检查网络后再试一次'}
      action={
        (onRetry || extraAction) && (
          <View style={styles.buttons}>
            {onRetry && <Button text="重新加载" kind="main" onPress={onRetry} />}
            {extraAction}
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
  const showsSpinner = useHasElapsed(200);
  const isSlow = useHasElapsed(LONG_WAIT);
  return (
    <View style={styles.loading}>
      <ActivityIndicator color={colors.hint} animating={showsSpinner} accessibilityLabel="正在加载" />
      {isSlow && (
        <Text style={styles.messageText} accessibilityLiveRegion="polite">
          网络较慢，请稍候
        </Text>
      )}
    </View>
  );
}

interface ErrorBannerProps {
  failure: Failure;
  onRetry(): void;
  loading?: boolean;
  /** When the displayed data was requested. */
  requestedAt?: Date;
}

/** An error banner with a retry button. Use it when a load has failed but the screen still has content to show. */
export function ErrorBanner({ failure, onRetry, loading, requestedAt }: ErrorBannerProps) {
  const isPadded = useContext(PaddedContext);
  return (
    <View style={[styles.banner, isPadded && styles.roundedBanner]}>
      <View style={styles.bannerTexts}>
        <Text style={styles.bannerText} accessibilityRole="alert" numberOfLines={4}>
          {errorMessageOf(failure)}
        </Text>
        {requestedAt && (
          <Text
            style={styles.bannerText}
          >{`以下内容更新于 ${dateTimeText(dateTimeOf(requestedAt)).slice(5)}`}</Text>
        )}
      </View>
      <Button text="重新加载" onPress={onRetry} disabled={loading} />
    </View>
  );
}

interface LoadedProps<T> {
  load: Load<T>;
  children(data: T): ReactNode;
  /** The element shown when the response has no data or an empty list. If omitted, `children` gets the empty list. */
  emptyView?: ReactElement;
  /** Content that doesn't need the data, shown below the error message if the platform refuses to return the data. */
  refusedContent?: ReactElement;
}

/**
 * Shows a spinner, an error with a retry button, an empty view or the content, depending on the state of `load`. If a
 * reload fails, the earlier content stays visible below an error banner.
 */
export function Loaded<T>({ load, children, emptyView, refusedContent }: LoadedProps<T>) {
  const { data, requestedAt, failure, loading, stale, reload } = load;
  // While an empty list is waiting to be reloaded, show the spinner instead of `emptyView`, because the reload may add
  // rows.
  const emptyContent = stale && !failure ? <LoadingCanBack /> : emptyView;
  if (data !== undefined)
    return (
      <>
        {failure && (
          <ErrorBanner failure={failure} onRetry={reload} loading={loading} requestedAt={requestedAt} />
        )}
        {emptyView && Array.isArray(data) && !data.length ? emptyContent : children(data)}
      </>
    );
  if (refusedContent && failure?.code)
    return (
      <>
        <ErrorBanner failure={failure} onRetry={reload} loading={loading} />
        {refusedContent}
      </>
    );
  if (loading) return <LoadingCanBack />;
  if (failure) return <ErrorView failure={failure} onRetry={reload} />;
  return emptyView ?? <EmptyView />;
}

const styles = StyleSheet.create({
  loading: {
    flex: 1,
    minHeight: 120,
    gap: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: tagColors.orange[0],
  },
  roundedBanner: { borderRadius: 12 },
  bannerTexts: { flex: 1 },
  bannerText: { fontSize: 14, lineHeight: 20, color: tagColors.orange[1] },
  message: {
    alignItems: 'center',
    paddingHorizontal: 24,
    paddingVertical: 44,
    borderRadius: 12,
    backgroundColor: colors.card,
  },
  separateMessage: { marginTop: 12, marginHorizontal: 16 },
  messageIcon: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  // `maxWidth` makes a long word wrap instead of overflowing the card.
  messageTitle: {
    maxWidth: '100%',
    marginTop: 16,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    lineHeight: 24,
  },
  messageText: {
    maxWidth: '100%',
    marginTop: 2,
    fontSize: 14,
    lineHeight: 21,
    color: colors.tertiaryText,
    textAlign: 'center',
  },
  messageAction: { marginTop: 24 },
  buttons: { gap: 12 },
});
