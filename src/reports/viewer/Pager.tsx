import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { Dimensions, Platform, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { keyboardScrollProps } from '../../trelliskit/device/focus';

const MIDDLE = 1;

interface PagerProps {
  /** The index of the current page, whose content is `children`. A new index is shown without animation. */
  page: number;
  /** Called when the user swipes forward (1) or back (-1). Returns false if there is no page in that direction. */
  turn(step: 1 | -1): boolean;
  fixed?: boolean;
  /** `before` and `after` appear to the left and right of the current page during a swipe. */
  before?: ReactNode;
  after?: ReactNode;
  children: ReactNode;
}

/** Shows one page at a time. The user swipes sideways to move to the previous or next page. */
export function Pager({ page, turn, fixed, before, after, children }: PagerProps) {
  const strip = useRef<ScrollViewInstance>(null);
  const [width, setWidth] = useState(Dimensions.get('window').width);
  const place = useRef<number>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll back to the middle whenever `page` changes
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
  // Browsers don't fire `onMomentumScrollEnd`. In a browser, a swipe therefore counts as finished when the scroll
  // offset reaches a page boundary.
  const watch = (x: number) => {
    const reached = Math.round(x / width);
    if (Math.abs(x - reached * width) <= 1 && reached !== place.current) rest(reached);
  };

  return (
    <ScrollView
      {...keyboardScrollProps}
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
        // biome-ignore lint/suspicious/noArrayIndexKey: the three positions never change
        <View key={side} style={[styles.fill, { width }]} aria-hidden={side !== MIDDLE}>
          {content}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
