import { memo, type ReactElement } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';
import { reasonOf } from '../request';
import { useLatest, usePullToRefresh } from '../service/hooks';
import { Button, PaddedContext, useBottomInset } from '../views';
import { RefreshControl } from '../views/refresh';
import { Text } from '../views/text';
import { colors } from '../views/theme';
import type { Pages } from './load';
import { EmptyView, FailedView, LoadingCanBack, StaleNote } from './states';

type DrawRow<R> = (row: R, index: number) => ReactElement;

interface PageListProps<R> {
  pages: Pages<R>;
  /** Renders a row. For long lists, keep this function stable so that unchanged rows don't re-render. */
  row: DrawRow<R>;
  /**
   * Puts all rows on one white background, with dividers between them. Without `ground`, gaps separate the rows.
   * - 'card': the background has rounded corners and side margins.
   * - 'sheet': the background fills the screen's width.
   */
  ground?: 'card' | 'sheet';
  /** A header that scrolls with the rows. It is also shown while the list is loading or empty, and after an error. */
  head?: ReactElement;
  /** An element below `head` that sticks to the top when `head` scrolls out of view. */
  pinned?: ReactElement;
  /** The element shown when the list has no rows. */
  empty?: ReactElement;
  /** Whether to show the end-of-list marker. By default, it is shown only if several pages were loaded. */
  end?: boolean;
}

/** The next page is requested when one of the last `AHEAD` rows becomes visible. */
const AHEAD = 3;

/** A paginated list for `usePages`, with pull-to-refresh. Loads the next page when the user scrolls near the end. */
export function PageList<R>({
  pages,
  row,
  ground,
  head,
  pinned,
  empty = <EmptyView />,
  end,
}: PageListProps<R>) {
  const { rows, came, failed, loading, further, isLong, more, reload } = pages;
  const room = useBottomInset();
  const pull = usePullToRefresh(reload);
  const last = (rows?.length ?? 0) - 1;
  const stale = !!rows && !further;
  // Whether a list with no rows shows `empty`. An out-of-date list may gain rows when it reloads, so it shows a loading
  // indicator until the reload succeeds or fails.
  const isEmpty = !!rows && (!pages.stale || !!failed);
  const none = (
    <View style={styles.none}>
      <PaddedContext value>
        {isEmpty ? empty : failed ? <FailedView failed={failed} retry={reload} /> : <LoadingCanBack />}
      </PaddedContext>
    </View>
  );
  // `pinned` is rendered as the first item, because `FlatList` makes items sticky by index.
  const entries: (R | typeof pinned)[] = pinned ? [pinned, ...(rows ?? [])] : (rows ?? []);
  const shift = pinned ? 1 : 0;
  // Loads the next page when the last rows become visible. `onEndReached` isn't used, because it doesn't fire after a
  // page with few rows is loaded.
  const watch = useLatest(({ viewableItems }: { viewableItems: { index?: number | null }[] }) => {
    const seen = viewableItems.at(-1)?.index ?? -1;
    if (!failed && rows && seen - shift > last - AHEAD) more();
  });
  return (
    <View style={styles.list}>
      {failed && stale && <StaleNote failed={failed} retry={reload} loading={loading} came={came} />}
      <FlatList
        data={entries}
        keyExtractor={(_, index) => String(index)}
        stickyHeaderIndices={pinned && [1]}
        renderItem={({ item, index: place }) => {
          const index = place - shift;
          if (index < 0) return <>{pinned}</>;
          return (
            <Row
              item={item}
              index={index}
              isLast={index === last}
              draw={row as DrawRow<unknown>}
              ground={ground}
            />
          );
        }}
        contentContainerStyle={[styles.content, { paddingBottom: 12 + room }]}
        refreshControl={<RefreshControl {...pull} />}
        ListHeaderComponent={
          <View style={head ? styles.head : ground !== 'sheet' && styles.above}>{head}</View>
        }
        ListEmptyComponent={none}
        ListFooterComponent={
          last >= 0 ? <Foot pages={pages} told={end ?? !!isLong} /> : pinned ? none : undefined
        }
        // `FlatList` doesn't allow this callback to change between renders, so `watch` uses `useLatest`.
        onViewableItemsChanged={watch}
      />
    </View>
  );
}

interface RowProps {
  item: unknown;
  index: number;
  isLast: boolean;
  draw: DrawRow<unknown>;
  ground: PageListProps<unknown>['ground'];
}

const Row = memo(({ item, index, isLast, draw, ground }: RowProps) => (
  <View
    style={[
      ground ? styles[ground] : styles.apart,
      ground === 'card' && index === 0 && styles.top,
      ground === 'card' && isLast && styles.bottom,
    ]}
  >
    <View style={!!ground && [styles.joined, index > 0 && styles.next]}>{draw(item, index)}</View>
  </View>
));

/**
 * The list footer. Shows a spinner while the next page loads. After the last page, shows the end marker if `told` is
 * true. Between pages, shows a "load more" or "retry" button.
 */
function Foot({ pages, told }: { pages: Pages<unknown>; told: boolean }) {
  const { failed, loading, further, ended, more } = pages;
  if (loading)
    return (
      further && (
        <View style={styles.foot}>
          <ActivityIndicator size="small" color={colors.hint} accessibilityLabel="正在加载" />
          <Text style={styles.hint}>正在加载更多</Text>
        </View>
      )
    );
  if (ended)
    return (
      told && (
        <View style={styles.foot}>
          <View style={styles.dash} />
          <Text style={styles.hint}>没有更多数据了</Text>
          <View style={styles.dash} />
        </View>
      )
    );
  const broken = further && failed;
  return (
    <View style={styles.foot}>
      {broken && (
        <Text style={styles.hint} accessibilityRole="alert">
          {reasonOf(broken)}
        </Text>
      )}
      <Button text={broken ? '重新加载' : '加载更多'} press={more} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  none: { flex: 1, paddingHorizontal: 16 },
  content: { flexGrow: 1 },
  above: { height: 12 },
  head: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 12, gap: 12 },
  apart: { marginHorizontal: 16, marginBottom: 12 },
  card: { marginHorizontal: 16, paddingHorizontal: 16, backgroundColor: colors.card },
  sheet: { paddingHorizontal: 16, backgroundColor: colors.card },
  joined: { paddingVertical: 14 },
  next: { borderTopWidth: 1, borderColor: colors.line },
  top: { borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  bottom: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
  foot: {
    minHeight: 52,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  hint: { fontSize: 14, lineHeight: 20, color: colors.hint },
  dash: { width: 24, height: 1, backgroundColor: colors.border },
});
