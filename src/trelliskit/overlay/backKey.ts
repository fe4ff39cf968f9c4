import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { BackHandler } from 'react-native';
import { type Service, useService } from '../service';
import { hasBackKey, markServiceClosing } from '../service/front';

/**
 * Calls `pressed` when the user presses the Android back key while the component is mounted. `pressed` can return false
 * to pass the key to the next handler. If no handler in the topmost service consumes the key, the host receives it.
 */
export function useBackKey(pressed?: () => unknown) {
  const service = useService();
  const isTaken = !!pressed;
  const take = useEffectEvent(() => hasBackKey(service) && pressed?.() !== false);
  // The most recent subscriber gets the key first. The effect therefore must not resubscribe on a re-render, or this
  // handler would take the key away from an open dialog.
  useEffect(() => {
    if (!isTaken) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => take());
    return () => subscription.remove();
  }, [isTaken]);
}

/**
 * Marks the service as closing when none of its handlers consumes the back key, because the host then closes the
 * service.
 */
export function useLastBackKey(service: Service) {
  // This handler must run last, and the oldest subscriber gets the key last. A layout effect is used because it
  // subscribes before the screens do. The timeout delays the marking until the key press is over. Without the delay,
  // the service underneath would also react to the key press.
  useLayoutEffect(() => {
    const hear = () => {
      if (hasBackKey(service)) setTimeout(markServiceClosing, 0, service);
      return false;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', hear);
    return () => subscription.remove();
  }, [service]);
}
