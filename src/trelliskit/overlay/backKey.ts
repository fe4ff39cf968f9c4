import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { BackHandler } from 'react-native';
import { type Service, useService } from '../service';
import { hasBackKey, markServiceClosing } from '../service/front';

/**
 * Takes the Android back key while it is on screen; `pressed` can hand it on by answering false. What nobody takes in
 * the service in front goes to the host.
 */
export function useBackKey(pressed?: () => unknown) {
  const service = useService();
  const isTaken = !!pressed;
  const take = useEffectEvent(() => hasBackKey(service) && pressed?.() !== false);
  // The key goes to who asked for it last, so a redraw mustn't ask again: a dialog may have come above.
  useEffect(() => {
    if (!isTaken) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => take());
    return () => subscription.remove();
  }, [isTaken]);
}

/** What nobody in a service takes goes to the host, which closes the service. */
export function useLastBackKey(service: Service) {
  // Asked for before the screens do, so that it hears the key after them; those below may have only the next one.
  useLayoutEffect(() => {
    const hear = () => {
      if (hasBackKey(service)) setTimeout(markServiceClosing, 0, service);
      return false;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', hear);
    return () => subscription.remove();
  }, [service]);
}
