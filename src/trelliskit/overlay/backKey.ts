import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { BackHandler } from 'react-native';
import { type Service, useService } from '../service';
import { markServiceClosing, receivesBackKey } from '../service/serviceStack';

/**
 * Calls `onPress` when the user presses the Android back key while the component is mounted. `onPress` can return false
 * to pass the key to the next handler. If no handler in the topmost service consumes the key, the host receives it.
 */
export function useBackKey(onPress?: () => unknown) {
  const service = useService();
  const hasHandler = !!onPress;
  const handlePress = useEffectEvent(() => receivesBackKey(service) && onPress?.() !== false);
  // Don't resubscribe on a re-render. React Native calls the newest back key handler first, so a resubscribed handler
  // would take the key away from an open dialog.
  useEffect(() => {
    if (!hasHandler) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => handlePress());
    return () => subscription.remove();
  }, [hasHandler]);
}

/**
 * Detects a back key press that no handler in the service consumes. The host closes the service after such a press, so
 * this hook marks the service as closing.
 */
export function useMarkClosingOnBackKey(service: Service) {
  // `onBackKey` must run after the service's other handlers. React Native calls the oldest handler last, so a layout
  // effect registers `onBackKey` before the screens register their handlers.
  useLayoutEffect(() => {
    const onBackKey = () => {
      // `setTimeout` delays `markServiceClosing` until this press has been dispatched. Without the delay, the service
      // behind this one would also handle the press.
      if (receivesBackKey(service)) setTimeout(markServiceClosing, 0, service);
      return false;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', onBackKey);
    return () => subscription.remove();
  }, [service]);
}
