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
  // React Native calls the newest back key handler first. Don't resubscribe on a re-render, because this handler would
  // become the newest and take the key away from an open dialog.
  useEffect(() => {
    if (!isTaken) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => take());
    return () => subscription.remove();
  }, [isTaken]);
}

/**
 * Marks the service as closing if no handler in the service consumes a back key press. The host closes the service
 * after such a press.
 */
export function useLastBackKey(service: Service) {
  // This handler must run last, and React Native calls the oldest handler last. A layout effect is used because it
  // subscribes before the screens' effects do.
  // The timeout delays `markServiceClosing` until the key press is over. Without the delay, the service underneath
  // would handle the same press.
  useLayoutEffect(() => {
    const hear = () => {
      if (hasBackKey(service)) setTimeout(markServiceClosing, 0, service);
      return false;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', hear);
    return () => subscription.remove();
  }, [service]);
}
