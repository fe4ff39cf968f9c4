import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Children, isValidElement, memo, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { Dimensions, Platform, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import type { Icon } from '.';
import { Pressable } from './pressable';
import { colors } from './theme';

interface PagerProps {
  page: number;
  onPageChange(page: number): void;
  /** Disables swiping, so that pages change only through the `page` prop (for example, from tabs). */
  disableSwipe?: boolean;
  /** The visible width of the neighbouring pages on each side of the current page. */
  peekWidth?: number;
  /** Called when the user tries to swipe backwards from the first page, or forwards from the last page. */
  onSwipePastEnd?(end: 'first' | 'last'): void;
  children: ReactNode;
}

/** A horizontal pager. Pages are rendered lazily, and a page that the user has visited stays mounted. */
export function Pager({
  page,
  onPageChange,
  disableSwipe,
  peekWidth = 0,
  onSwipePastEnd,
  children,
}: PagerProps) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const [containerWidth, setContainerWidth] = useState(Dimensions.get('window').width);
  const width = containerWidth - 2 * peekWidth;
  const [mountedPages, setMountedPages] = useState<readonly number[]>([]);
  const pages = Children.toArray(children);

  useLayoutEffect(() => {
    scrollView.current?.scrollTo({ x: page * width, animated: false });
    setMountedPages(previous => (previous.includes(page) ? previous : [...previous, page]));
  }, [page, width]);

  const onScroll = (x: number) => {
    const position = x / width;
    const nearestPage = Math.round(position);
    const newPages = [Math.floor(position), Math.ceil(position)].filter(
      index => !mountedPages.includes(index),
    );
    if (newPages.length) setMountedPages([...mountedPages, ...newPages]);
    if (Math.abs(x - nearestPage * width) <= 1 && nearestPage !== page) onPageChange(nearestPage);
  };
  const onDragEnd = (x: number) => {
    if (page === 0 && x <= 0) onSwipePastEnd?.('first');
    else if (page === pages.length - 1 && x >= page * width) onSwipePastEnd?.('last');
  };
  return (
    <View style={styles.fill} onLayout={({ nativeEvent }) => setContainerWidth(nativeEvent.layout.width)}>
      <ScrollView
        ref={scrollView}
        horizontal
        // `peekWidth` makes the pages narrower than the ScrollView. On iOS and Android, `pagingEnabled` can't snap to
        // such pages, so `snapToOffsets` is used instead. `snapToInterval` is not exact enough: Android rounds the
        // interval down to whole pixels, so the error grows with each page until `onScroll` no longer detects the page.
        pagingEnabled={!peekWidth || Platform.OS === 'web'}
        snapToOffsets={peekWidth ? pages.map((_, index) => index * width) : undefined}
        decelerationRate={peekWidth ? 'fast' : undefined}
        contentContainerStyle={{ paddingHorizontal: peekWidth }}
        scrollEnabled={!disableSwipe}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.x)}
        onScrollEndDrag={({ nativeEvent }) => onDragEnd(nativeEvent.contentOffset.x)}
        onMomentumScrollEnd={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.x)}
        style={[styles.fill, { scrollPaddingLeft: peekWidth } as object]}
      >
        {pages.map((content, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: pages are identified by their position
          <View key={index} style={{ width }} aria-hidden={index !== page}>
            {(Math.abs(index - page) <= (peekWidth ? 1 : 0) || mountedPages.includes(index)) && (
              <Page content={content} />
            )}
          </View>
        ))}
      </ScrollView>
      {Platform.OS === 'web' && !disableSwipe && page > 0 && (
        <Arrow icon={ChevronLeft} label="上一页" side="left" onPress={() => onPageChange(page - 1)} />
      )}
      {Platform.OS === 'web' && !disableSwipe && page < pages.length - 1 && (
        <Arrow icon={ChevronRight} label="下一页" side="right" onPress={() => onPageChange(page + 1)} />
      )}
    </View>
  );
}

/**
 * Renders one page's content. The component is memoised, so that switching pages doesn't re-render unchanged content.
 */
const Page = memo(
  ({ content }: { content: ReactNode }) => content,
  ({ content: previous }, { content: next }) =>
    isValidElement<object>(previous) &&
    isValidElement<object>(next) &&
    previous.type === next.type &&
    isShallowEqual(previous.props, next.props),
);

function isShallowEqual(previous: object, next: object) {
  const previousEntries = new Map(Object.entries(previous));
  const nextEntries = Object.entries(next);
  return (
    nextEntries.length === previousEntries.size &&
    nextEntries.every(([name, value]) => Object.is(value, previousEntries.get(name)))
  );
}

interface ArrowProps {
  icon: Icon;
  label: string;
  side: 'left' | 'right';
  onPress(): void;
}

/** A previous or next button for browsers, where a mouse can't swipe. */
const Arrow = ({ icon: Icon, label, side, onPress }: ArrowProps) => (
  <Pressable
    style={[styles.arrow, { [side]: 4 }]}
    hitSlop={8}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={label}
  >
    <Icon size={20} color={colors.tertiaryText} />
  </Pressable>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  arrow: {
    position: 'absolute',
    top: '50%',
    width: 30,
    height: 30,
    marginTop: -15,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.85)',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)',
  },
});
