import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, View, type ViewInstance } from 'react-native';
import { colors } from './theme';

/** The pull distance, in pixels, needed to trigger a refresh. The pull distance is half the pointer's movement. */
const ENOUGH = 64;

/** Pull-to-refresh for the web, where the standard `RefreshControl` does nothing. Supports touch and mouse drags. */
export function RefreshControl({ refreshing, onRefresh }: RefreshControlProps) {
  const place = useRef<ViewInstance>(null);
  const [pulled, setPulled] = useState(0);
  const reload = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    const list = (place.current as unknown as HTMLElement | null)?.parentElement;
    if (!list) return;
    let from: number | undefined;
    let way = 0;
    const start = (y: number) => {
      from = list.scrollTop <= 0 ? y : undefined;
      way = 0;
    };
    const move = (y: number) => {
      if (from === undefined) return;
      way = list.scrollTop <= 0 ? Math.max(0, (y - from) / 2) : 0;
      if (way) getSelection()?.removeAllRanges();
      setPulled(Math.min(way, ENOUGH));
    };
    const end = () => {
      from = undefined;
      setPulled(0);
      if (way >= ENOUGH) reload();
    };
    const watch = new AbortController();
    const hear = <K extends keyof HTMLElementEventMap>(
      event: K,
      listener: (event: HTMLElementEventMap[K]) => void,
      capture = false,
    ) => list.addEventListener(event, listener, { signal: watch.signal, passive: true, capture });
    hear('touchstart', ({ touches }) => start(touches[0]?.pageY ?? 0));
    hear('touchmove', ({ touches }) => move(touches[0]?.pageY ?? 0));
    hear('touchend', end);
    hear('mousedown', ({ pageY }) => start(pageY));
    hear('mousemove', ({ buttons, pageY }) => buttons && move(pageY));
    hear('mouseup', end);
    // Releasing the mouse after a pull must not count as a click.
    hear('click', click => way > 4 && click.stopPropagation(), true);
    return () => watch.abort();
  }, []);

  return (
    <View ref={place} style={{ height: refreshing ? ENOUGH : pulled, justifyContent: 'center' }}>
      {(refreshing || pulled > 0) && (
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
