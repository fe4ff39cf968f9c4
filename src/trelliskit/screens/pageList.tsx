import { memo, type ReactElement } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';
import { errorMessageOf } from '../request';
import { useLatestCallback, usePullToRefresh } from '../service/hooks';
import { Button, PaddedContext, useBottomInset } from '../views';
import { RefreshControl } from '../views/refresh';
import { Text } from '../views/text';
import { colors } from '../views/theme';
import type { Pages } from './load';
import { EmptyView, ErrorBanner, ErrorView, LoadingCanBack } from './states';

type RenderRow<R> = (row: R, index: number) => ReactElement;

interface PageListProps<R> {
  /**
   * The result of `usePages`. To group the rows, pass `{ ...pages, rows: groups }`. A group may be incomplete while
   * more pages follow. For the same reason, don't filter or sort the rows here: load all pages first.
   */
  pages: Pages<R>;
  /** Renders a row. For long lists, keep this function stable so that unchanged rows don't re-render. */
  renderRow: RenderRow<R>;
  /**
   * Puts all rows on one white background, with dividers between them. Without `surface`, gaps separate the rows.
   * - 'card': the background has rounded corners and side margins.
   * - 'fullWidth': the background fills the screen's width.
   */
  surface?: 'card' | 'fullWidth';
  /** A header that scrolls with the rows. It is also shown while the list is loading or empty, and after an error. */
  header?: ReactElement;
  /** An element below `header` that sticks to the top when `header` scrolls out of view. */
  stickyHeader?: ReactElement;
  emptyView?: ReactElement;
  /** Whether to show the end-of-list marker. By default, it is shown only if several pages were loaded. */
  showsEndMarker?: boolean;
}

/** The next page is requested when one of the last `PRELOAD_ROWS` rows becomes visible. */
const PRELOAD_ROWS = 3;

/** A paginated list for `usePages`, with pull-to-refresh. Loads the next page when the user scrolls near the end. */
export function PageList<R>({
  pages,
  renderRow,
  surface,
  header,
  stickyHeader,
  emptyView = <EmptyView />,
  showsEndMarker,
}: PageListProps<R>) {
  const { rows, requestedAt, failure, loading, isNextPageRequest, hasSeveralPages, loadMore, reload } = pages;
  const bottomInset = useBottomInset();
  const refreshProps = usePullToRefresh(reload);
  const lastIndex = (rows?.length ?? 0) - 1;
  const isReload = !!rows && !isNextPageRequest;
  // Whether a list with no rows shows `emptyView`. An out-of-date list may gain rows when it reloads, so it shows a loading
  // indicator until the reload succeeds or fails.
  const showsEmptyView = !!rows && (!pages.stale || !!failure);
  const loadingOrErrorView = failure ? <ErrorView failure={failure} onRetry={reload} /> : <LoadingCanBack />;
  const emptyContent = (
    <View style={styles.empty}>
      <PaddedContext value>{showsEmptyView ? emptyView : loadingOrErrorView}</PaddedContext>
    </View>
  );
  // `stickyHeader` is rendered as the first item, because `FlatList` makes items sticky by index.
  const entries: (R | typeof stickyHeader)[] = stickyHeader ? [stickyHeader, ...(rows ?? [])] : (rows ?? []);
  const indexOffset = stickyHeader ? 1 : 0;
  // Loads the next page when the last rows become visible. `onEndReached` isn't used, because it may not fire
  // after a page with few rows is loaded.
  const onVisibleRowsChange = useLatestCallback(
    ({ viewableItems }: { viewableItems: { index?: number | null }[] }) => {
      const lastVisibleIndex = viewableItems.at(-1)?.index ?? -1;
      if (!failure && rows && lastVisibleIndex - indexOffset > lastIndex - PRELOAD_ROWS) loadMore();
    },
  );
  return (
    <View style={styles.list}>
      {failure && isReload && (
        <ErrorBanner failure={failure} onRetry={reload} loading={loading} requestedAt={requestedAt} />
      )}
      <FlatList
        data={entries}
        keyExtractor={(_, index) => String(index)}
        stickyHeaderIndices={stickyHeader && [1]}
        renderItem={({ item, index: itemIndex }) => {
          const index = itemIndex - indexOffset;
          if (index < 0) return <>{stickyHeader}</>;
          return (
            <Row
              row={item}
              index={index}
              isLast={index === lastIndex}
              renderRow={renderRow as RenderRow<unknown>}
              surface={surface}
            />
          );
        }}
        contentContainerStyle={[styles.content, { paddingBottom: 12 + bottomInset }]}
        refreshControl={<RefreshControl {...refreshProps} />}
        ListHeaderComponent={
          <View style={header ? styles.header : surface !== 'fullWidth' && styles.topSpace}>{header}</View>
        }
        ListEmptyComponent={emptyContent}
        ListFooterComponent={
          lastIndex >= 0 ? (
            <ListFooter pages={pages} showsEndMarker={showsEndMarker ?? !!hasSeveralPages} />
          ) : (
            // `FlatList` counts the sticky header as an item, so it never shows `ListEmptyComponent`. The footer shows
            // the same content instead.
            stickyHeader && emptyContent
          )
        }
        // In a browser, `FlatList` doesn't allow this callback to change between renders, so `onVisibleRowsChange` uses
        // `useLatestCallback`.
        onViewableItemsChanged={onVisibleRowsChange}
      />
    </View>
  );
}

interface RowProps {
  row: unknown;
  index: number;
  isLast: boolean;
  renderRow: RenderRow<unknown>;
  surface: PageListProps<unknown>['surface'];
}

const Row = memo(({ row, index, isLast, renderRow, surface }: RowProps) => (
  <View
    style={[
      surface ? styles[surface] : styles.separateRow,
      surface === 'card' && index === 0 && styles.firstRow,
      surface === 'card' && isLast && styles.lastRow,
    ]}
  >
    <View style={!!surface && [styles.joinedRow, index > 0 && styles.divider]}>{renderRow(row, index)}</View>
  </View>
));

/**
 * The list footer. Shows a spinner while the next page loads. After the last page, shows the end marker if
 * `showsEndMarker` is true. If more pages follow, shows a "load more" or "retry" button.
 */
function ListFooter({ pages, showsEndMarker }: { pages: Pages<unknown>; showsEndMarker: boolean }) {
  const { failure, loading, isNextPageRequest, isComplete, loadMore } = pages;
  if (loading)
    return (
      isNextPageRequest && (
        <View style={styles.footer}>
          <ActivityIndicator size="small" color={colors.hint} accessibilityLabel="正在加载" />
          <Text style={styles.hint}>正在加载更多</Text>
        </View>
      )
    );
  if (isComplete)
    return (
      showsEndMarker && (
        <View style={styles.footer}>
          <View style={styles.dash} />
          <Text style={styles.hint}>没有更多数据了</Text>
          <View style={styles.dash} />
        </View>
      )
    );
  const nextPageFailure = isNextPageRequest && failure;
  return (
    <View style={styles.footer}>
      {nextPageFailure && (
        <Text style={styles.hint} accessibilityRole="alert">
          {errorMessageOf(nextPageFailure)}
        </Text>
      )}
      <Button text={nextPageFailure ? '重新加载' : '加载更多'} onPress={loadMore} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  empty: { flex: 1, paddingHorizontal: 16 },
  content: { flexGrow: 1 },
  topSpace: { height: 12 },
  header: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 12, gap: 12 },
  separateRow: { marginHorizontal: 16, marginBottom: 12 },
  card: { marginHorizontal: 16, paddingHorizontal: 16, backgroundColor: colors.card },
  fullWidth: { paddingHorizontal: 16, backgroundColor: colors.card },
  joinedRow: { paddingVertical: 14 },
  divider: { borderTopWidth: 1, borderColor: colors.line },
  firstRow: { borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  lastRow: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
  footer: {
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
