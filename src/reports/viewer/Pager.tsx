import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import {
  Dimensions,
  type GestureResponderEvent,
  Platform,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
} from 'react-native';
import { keyboardScrollProps } from '../../trelliskit/device/focus';

/** The scroll view has three slots: the previous page, the current page and the next page. */
const MIDDLE_SLOT_INDEX = 1;

interface PagerProps {
  /** The index of the current page, whose content is `children`. A new index is shown without animation. */
  pageIndex: number;
  /** Called when the user swipes forward (1) or back (-1). Returns false if there is no page in that direction. */
  onSwipe(step: 1 | -1): boolean;
  disableSwipe?: boolean;
  /** `previousPage` and `nextPage` appear to the left and right of the current page during a swipe. */
  previousPage?: ReactNode;
  nextPage?: ReactNode;
  children: ReactNode;
}

/** Shows one page at a time. The user swipes sideways to move to the previous or next page. */
export function Pager({ pageIndex, onSwipe, disableSwipe, previousPage, nextPage, children }: PagerProps) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const [width, setWidth] = useState(Dimensions.get('window').width);
  const slotIndex = useRef<number>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll back to the middle whenever `pageIndex` changes
  useLayoutEffect(() => {
    if (slotIndex.current === MIDDLE_SLOT_INDEX) return;
    scrollView.current?.scrollTo({ x: width, animated: false });
    slotIndex.current = MIDDLE_SLOT_INDEX;
  }, [pageIndex, width]);

  const updateWidth = (newWidth: number) => {
    if (newWidth !== width) slotIndex.current = undefined;
    setWidth(newWidth);
  };
  const finishSwipe = (newSlotIndex: number) => {
    slotIndex.current = newSlotIndex;
    if (newSlotIndex === MIDDLE_SLOT_INDEX) return;
    const hasMoved = onSwipe(newSlotIndex > MIDDLE_SLOT_INDEX ? 1 : -1);
    if (!hasMoved) scrollView.current?.scrollTo({ x: width });
  };
  // In a browser, `ScrollView` never calls `onMomentumScrollEnd`. A swipe therefore counts as finished there when the
  // scroll offset reaches a page boundary.
  const detectSwipeEnd = (x: number) => {
    const nearestSlotIndex = Math.round(x / width);
    if (Math.abs(x - nearestSlotIndex * width) <= 1 && nearestSlotIndex !== slotIndex.current)
      finishSwipe(nearestSlotIndex);
  };

  // On Android, the pager would take over a two-finger gesture that zooms the page. So disable swiping from the moment the
  // second finger touches the screen until all fingers are lifted.
  const [isPinching, setPinching] = useState(false);
  const detectPinch = ({ nativeEvent: { touches } }: GestureResponderEvent) =>
    setPinching(
      wasPinching => Platform.OS === 'android' && (touches.length > 1 || (wasPinching && touches.length > 0)),
    );

  return (
    <ScrollView
      {...keyboardScrollProps}
      ref={scrollView}
      horizontal
      pagingEnabled
      scrollEnabled={!disableSwipe && !isPinching}
      onTouchStart={detectPinch}
      onTouchEnd={detectPinch}
      onTouchCancel={() => setPinching(false)}
      showsHorizontalScrollIndicator={false}
      contentOffset={{ x: width, y: 0 }}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => updateWidth(nativeEvent.layout.width)}
      onMomentumScrollEnd={({ nativeEvent }) => finishSwipe(Math.round(nativeEvent.contentOffset.x / width))}
      onScroll={
        Platform.OS === 'web' ? ({ nativeEvent }) => detectSwipeEnd(nativeEvent.contentOffset.x) : undefined
      }
      style={styles.fill}
    >
      {[previousPage, children, nextPage].map((content, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the three slots never change
        <View key={index} style={[styles.fill, { width }]} aria-hidden={index !== MIDDLE_SLOT_INDEX}>
          {content}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
