import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, View, type ViewInstance } from 'react-native';
import { colors } from './theme';

/** The pull distance, in pixels, needed to trigger a refresh. The pull distance is half the pointer's movement. */
const TRIGGER_DISTANCE = 64;

/** Pull-to-refresh for the web, where the standard `RefreshControl` does nothing. Supports touch and mouse drags. */
export function RefreshControl({ refreshing, onRefresh }: RefreshControlProps) {
  const container = useRef<ViewInstance>(null);
  const [pullDistance, setPullDistance] = useState(0);
  const reload = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    const scrollElement = (container.current as unknown as HTMLElement | null)?.parentElement;
    if (!scrollElement) return;
    let startY: number | undefined;
    let distance = 0;
    const startPull = (y: number) => {
      startY = scrollElement.scrollTop <= 0 ? y : undefined;
      distance = 0;
    };
    const movePull = (y: number) => {
      if (startY === undefined) return;
      distance = scrollElement.scrollTop <= 0 ? Math.max(0, (y - startY) / 2) : 0;
      if (distance) getSelection()?.removeAllRanges();
      setPullDistance(Math.min(distance, TRIGGER_DISTANCE));
    };
    const endPull = () => {
      startY = undefined;
      setPullDistance(0);
      if (distance >= TRIGGER_DISTANCE) reload();
    };
    const controller = new AbortController();
    const listen = <K extends keyof HTMLElementEventMap>(
      event: K,
      listener: (event: HTMLElementEventMap[K]) => void,
      capture = false,
    ) =>
      scrollElement.addEventListener(event, listener, { signal: controller.signal, passive: true, capture });
    listen('touchstart', ({ touches }) => startPull(touches[0]?.pageY ?? 0));
    listen('touchmove', ({ touches }) => movePull(touches[0]?.pageY ?? 0));
    listen('touchend', endPull);
    listen('mousedown', ({ pageY }) => startPull(pageY));
    listen('mousemove', ({ buttons, pageY }) => buttons && movePull(pageY));
    listen('mouseup', endPull);
    // Releasing the mouse after a pull must not count as a click.
    listen('click', clickEvent => distance > 4 && clickEvent.stopPropagation(), true);
    return () => controller.abort();
  }, []);

  return (
    <View
      ref={container}
      style={{ height: refreshing ? TRIGGER_DISTANCE : pullDistance, justifyContent: 'center' }}
    >
      {(refreshing || pullDistance > 0) && (
        <ActivityIndicator
          color={colors.hint}
          animating={!!refreshing}
          hidesWhenStopped={false}
          accessibilityLabel={refreshing ? '正在刷新' : '松开后刷新'}
        />
      )}
    </View>
  );
}
