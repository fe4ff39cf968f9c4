import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Children, isValidElement, memo, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { Dimensions, Platform, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import type { Icon } from '.';
import { Pressable } from './pressable';
import { colors } from './theme';

interface PagerProps {
  page: number;
  turn(page: number): void;
  /** Disables swiping, so that pages change only through the `page` prop (for example, from tabs). */
  fixed?: boolean;
  /** The visible width of the neighbouring pages on each side of the current page. */
  peek?: number;
  /** Called when the user tries to swipe backwards from the first page, or forwards from the last page. */
  pastEnd?(end: 'first' | 'last'): void;
  children: ReactNode;
}

/** A horizontal pager. Pages are rendered lazily, and a page that the user has visited stays mounted. */
export function Pager({ page, turn, fixed, peek = 0, pastEnd, children }: PagerProps) {
  const strip = useRef<ScrollViewInstance>(null);
  const [room, setRoom] = useState(Dimensions.get('window').width);
  const width = room - 2 * peek;
  const [seen, setSeen] = useState<readonly number[]>([]);
  const pages = Children.toArray(children);

  useLayoutEffect(() => {
    strip.current?.scrollTo({ x: page * width, animated: false });
    setSeen(known => (known.includes(page) ? known : [...known, page]));
  }, [page, width]);

  const move = (x: number) => {
    const place = x / width;
    const rest = Math.round(place);
    const fresh = [Math.floor(place), Math.ceil(place)].filter(index => !seen.includes(index));
    if (fresh.length) setSeen([...seen, ...fresh]);
    if (Math.abs(x - rest * width) <= 1 && rest !== page) turn(rest);
  };
  const release = (x: number) => {
    if (page === 0 && x <= 0) pastEnd?.('first');
    else if (page === pages.length - 1 && x >= page * width) pastEnd?.('last');
  };
  return (
    <View style={styles.fill} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
      <ScrollView
        ref={strip}
        horizontal
        // `peek` makes the pages narrower than the ScrollView. On iOS and Android, `pagingEnabled` can't snap to such
        // pages, so `snapToInterval` is used instead.
        pagingEnabled={!peek || Platform.OS === 'web'}
        snapToInterval={peek ? width : undefined}
        decelerationRate={peek ? 'fast' : undefined}
        contentContainerStyle={{ paddingHorizontal: peek }}
        scrollEnabled={!fixed}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => move(nativeEvent.contentOffset.x)}
        onScrollEndDrag={({ nativeEvent }) => release(nativeEvent.contentOffset.x)}
        onMomentumScrollEnd={({ nativeEvent }) => move(nativeEvent.contentOffset.x)}
        style={[styles.fill, { scrollPaddingLeft: peek } as object]}
      >
        {pages.map((content, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: pages are identified by their position
          <View key={index} style={{ width }} aria-hidden={index !== page}>
            {(Math.abs(index - page) <= (peek ? 1 : 0) || seen.includes(index)) && <Page content={content} />}
          </View>
        ))}
      </ScrollView>
      {Platform.OS === 'web' && !fixed && page > 0 && (
        <Arrow icon={ChevronLeft} label="上一页" side="left" press={() => turn(page - 1)} />
      )}
      {Platform.OS === 'web' && !fixed && page < pages.length - 1 && (
        <Arrow icon={ChevronRight} label="下一页" side="right" press={() => turn(page + 1)} />
      )}
    </View>
  );
}

/**
 * Renders one page's content. The component is memoised, so that switching pages doesn't re-render unchanged content.
 */
const Page = memo(
  ({ content }: { content: ReactNode }) => content,
  ({ content: before }, { content: now }) =>
    isValidElement<object>(before) &&
    isValidElement<object>(now) &&
    before.type === now.type &&
    isSameOnTop(before.props, now.props),
);

function isSameOnTop(before: object, now: object) {
  const known = new Map(Object.entries(before));
  const given = Object.entries(now);
  return given.length === known.size && given.every(([name, value]) => Object.is(value, known.get(name)));
}

interface ArrowProps {
  icon: Icon;
  label: string;
  side: 'left' | 'right';
  press(): void;
}

/** A previous or next button for browsers, where a mouse can't swipe. */
const Arrow = ({ icon: Icon, label, side, press }: ArrowProps) => (
  <Pressable
    style={[styles.arrow, { [side]: 4 }]}
    hitSlop={8}
    onPress={press}
    accessibilityRole="button"
    accessibilityLabel={label}
  >
    <Icon size={20} color={colors.third} />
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
