import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { BackHandler } from 'react-native';
import { type Service, useService } from '../service';
import { hasBackKey, markServiceClosing } from '../service/front';

/**
 * Handles the Android back key while the component is mounted; `pressed` can return false to pass the key on. If no
 * handler in the front service consumes the key, it goes to the host.
 */
export function useBackKey(pressed?: () => unknown) {
  const service = useService();
  const isTaken = !!pressed;
  const take = useEffectEvent(() => hasBackKey(service) && pressed?.() !== false);
  // The most recent subscriber gets the key first. Don't resubscribe on a re-render: this handler would move ahead of
  // an open dialog's handler.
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
  // A layout effect subscribes before the screens do. The newest subscriber gets the key first, so this handler runs
  // last. The service is marked as closing in a timeout; otherwise the service below it would also react to this key
  // press.
  useLayoutEffect(() => {
    const hear = () => {
      if (hasBackKey(service)) setTimeout(markServiceClosing, 0, service);
      return false;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', hear);
    return () => subscription.remove();
  }, [service]);
}
