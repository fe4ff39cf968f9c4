import { useEffect, useEffectEvent } from 'react';
import { type Service, useService } from '../service';
import { findTopmost } from '../service/serviceStack';
import { type Events, host } from '.';

/** The active subscriptions: one entry for each `useHostEvent` call, with its event and service. */
const subscriptions = new Set<{ event: keyof Events; service: Service }>();

const findTopmostListeningService = (event: keyof Events) =>
  findTopmost(service =>
    [...subscriptions].some(subscription => subscription.event === event && subscription.service === service),
  );

/**
 * Calls `listener` when this service receives `event`, while the component is mounted. A host event goes only to the
 * topmost listening service, except `changeUnreadMsgCount`, which goes to all listening services.
 */
export function useHostEvent<K extends keyof Events>(event: K, listener: (payload: Events[K]) => void) {
  const service = useService();
  const onEvent = useEffectEvent(listener);
  useEffect(() => {
    const subscription = { event, service };
    subscriptions.add(subscription);
    const unsubscribe = host.on(event, (payload, receiver = findTopmostListeningService(event)) => {
      if (receiver === service || event === 'changeUnreadMsgCount') onEvent(payload);
    });
    return () => {
      subscriptions.delete(subscription);
      unsubscribe();
    };
  }, [event, service]);
}
