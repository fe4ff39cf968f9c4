import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import {
  Dimensions,
  Platform,
  Pressable,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
} from 'react-native';
import { colors } from '../../trelliskit/views/theme';

const MIDDLE = 1;

interface PagerProps {
  /** Which of the pages is in the middle. */
  page: number;
  /** The user has swiped on or back; false when there is no other page. */
  turn(step: 1 | -1): boolean;
  fixed?: boolean;
  /** What shows beside the page while it is swiped. */
  before?: ReactNode;
  after?: ReactNode;
  children: ReactNode;
}

/** One page at a time: a swipe to either side brings another into the middle. */
export function Pager({ page, turn, fixed, before, after, children }: PagerProps) {
  const strip = useRef<ScrollViewInstance>(null);
  const [width, setWidth] = useState(Dimensions.get('window').width);
  const place = useRef<number>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another page is in the middle at once
  useLayoutEffect(() => {
    if (place.current === MIDDLE) return;
    strip.current?.scrollTo({ x: width, animated: false });
    place.current = MIDDLE;
  }, [page, width]);

  const measure = (measured: number) => {
    if (measured !== width) place.current = undefined;
    setWidth(measured);
  };
  const rest = (reached: number) => {
    place.current = reached;
    if (reached !== MIDDLE && !turn(reached > MIDDLE ? 1 : -1)) strip.current?.scrollTo({ x: width });
  };
  // A browser doesn't say when a swipe has ended, but it always ends on a page.
  const watch = (x: number) => {
    const reached = Math.round(x / width);
    if (Math.abs(x - reached * width) <= 1 && reached !== place.current) rest(reached);
  };

  const pages = (
    <ScrollView
      ref={strip}
      horizontal
      pagingEnabled
      scrollEnabled={!fixed}
      showsHorizontalScrollIndicator={false}
      contentOffset={{ x: width, y: 0 }}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => measure(nativeEvent.layout.width)}
      onMomentumScrollEnd={({ nativeEvent }) => rest(Math.round(nativeEvent.contentOffset.x / width))}
      onScroll={Platform.OS === 'web' ? ({ nativeEvent }) => watch(nativeEvent.contentOffset.x) : undefined}
      style={styles.fill}
    >
      {[before, children, after].map((content, side) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the three places never change
        <View key={side} style={[styles.fill, { width }]} aria-hidden={side !== MIDDLE}>
          {content}
        </View>
      ))}
    </ScrollView>
  );
  if (Platform.OS !== 'web') return pages;
  return (
    <View style={styles.fill}>
      {pages}
      {!!before && <Arrow icon={ChevronLeft} label="上一份报告" side="left" press={() => turn(-1)} />}
      {!!after && <Arrow icon={ChevronRight} label="下一份报告" side="right" press={() => turn(1)} />}
    </View>
  );
}

interface ArrowProps {
  icon: typeof ChevronLeft;
  label: string;
  side: 'left' | 'right';
  press(): void;
}

/** A mouse can't swipe. */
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
    bottom: 16,
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.85)',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)',
  },
});
